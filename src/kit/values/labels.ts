import i18n, { type Language } from '@/i18n/i18n';

/** A text that may be asked for before the catalogs are set up, or that none of them may hold. */
export const textOr = (key: string, fallback: string, language?: Language): string =>
  (i18n.isInitialized && i18n.t(key, { defaultValue: fallback, lng: language })) || fallback;

/** A text of the `labels` catalog whose key is made of what the server sent. */
export const labelOf = (key: string, fallback: string, language?: Language) =>
  textOr(`labels:${key}`, fallback, language);
