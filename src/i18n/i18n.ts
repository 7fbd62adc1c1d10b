import 'intl-pluralrules'; // the phone's JavaScript engine has none, and i18next needs it before it starts
import i18next from 'i18next';
import { initReactI18next } from 'react-i18next';
import { deviceLanguage, setPageLanguage } from '../platform/deviceLanguage';
import * as en from './en';
import * as es from './es';

export const SUPPORTED = ['es', 'en'] as const;
export type Language = (typeof SUPPORTED)[number];
export const DEFAULT_LANG: Language = 'es';
export const resources = { es, en };

/** "en-US" → "en"; whatever we don't speak becomes Spanish. */
export function normalizeLang(tag?: string | null): Language {
  const code = (tag ?? '').toLowerCase().split('-')[0];
  return SUPPORTED.find((language) => language === code) ?? DEFAULT_LANG;
}

export function detectDeviceLang(): Language {
  try {
    return normalizeLang(deviceLanguage());
  } catch {
    return DEFAULT_LANG;
  }
}

/** Sets the engine up once; later calls change nothing, whatever language they pass. */
export function initI18n(language?: Language) {
  if (!i18next.isInitialized) {
    i18next.on('languageChanged', setPageLanguage);
    i18next.use(initReactI18next).init({
      resources,
      lng: language ?? detectDeviceLang(),
      fallbackLng: DEFAULT_LANG,
      ns: Object.keys(es),
      defaultNS: 'common',
      interpolation: { escapeValue: false },
      returnNull: false,
      initAsync: false, // the texts are in memory: the first screen already needs them
    });
  }
  return i18next;
}

export default i18next;
