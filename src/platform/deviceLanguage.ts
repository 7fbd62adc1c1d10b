import { getLocales } from 'expo-localization';

/** The language the device prefers, as a code or tag. */
export const deviceLanguage = (): string | null | undefined => getLocales()[0]?.languageCode;
