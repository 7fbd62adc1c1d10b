import i18n from '../i18n/i18n';

/** A text of the `labels` catalog whose key is made of what the server sent; the fallback when there is none. */
export const labelOf = (key: string, fallback: string): string =>
  (i18n.isInitialized && i18n.t(`labels:${key}`, { defaultValue: fallback })) || fallback;
