import 'intl-pluralrules'; // the phone's JavaScript engine has none, and the texts need it before they are set up
import { getLocales } from 'expo-localization';

/** The language the device prefers, as a code or tag. */
export const deviceLanguage = (): string | null | undefined => getLocales()[0]?.languageCode;

/** Tells a browser the page's language: it reads the page aloud in that, and offers to translate it. */
export const setPageLanguage = (_language: string) => undefined;
