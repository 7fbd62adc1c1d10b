import i18next from 'i18next';
import { initReactI18next } from 'react-i18next';
import { deviceLanguage, setPageLanguage } from '@/platform/deviceLanguage';
import { loadRest, resources } from './catalogs';

export const SUPPORTED = ['es', 'en'] as const;
export type Language = (typeof SUPPORTED)[number];
export const DEFAULT_LANG: Language = 'es';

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
      ns: Object.keys(resources.es),
      defaultNS: 'common',
      interpolation: { escapeValue: false },
      returnNull: false,
      initAsync: false, // the texts are in memory: the first screen already needs them
    });
  }
  return i18next;
}

let needsAll = false;

/** Loads the texts of the screens behind the sign-in; from now on, also whenever another language is chosen. */
export async function loadAllTexts(language = i18next.language as Language) {
  needsAll = true;
  const catalogs = await loadRest(language);
  for (const [namespace, texts] of Object.entries(catalogs)) i18next.addResourceBundle(language, namespace, texts);
}

export async function changeLanguage(language: Language) {
  if (needsAll) await loadAllTexts(language);
  await i18next.changeLanguage(language);
}

export default i18next;
