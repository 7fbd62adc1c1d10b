import i18n, { type Language } from '@/i18n/i18n';

/** A translation, or `fallback` if there is none, or if the translations aren't loaded yet. */
export const textOr = (key: string, fallback: string, language?: Language): string =>
  (i18n.isInitialized && i18n.t(key, { defaultValue: fallback, lng: language })) || fallback;

/** A translation from the `labels` catalog, for keys that contain a code from the server. */
export const labelOf = (key: string, fallback: string, language?: Language) =>
  textOr(`labels:${key}`, fallback, language);
