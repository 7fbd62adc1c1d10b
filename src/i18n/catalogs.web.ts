/*
 * Keeps a browser's start small by bundling a few texts of both languages and leaving the rest to
 * a later import. Only a type comes from the phone's catalogs, so their texts aren't pulled in.
 */
import type * as phone from './catalogs';
import enAuth from './en/auth.json';
import enCommon from './en/common.json';
import enComponents from './en/components.json';
import enLabels from './en/labels.json';
import esAuth from './es/auth.json';
import esCommon from './es/common.json';
import esComponents from './es/components.json';
import esLabels from './es/labels.json';

/** In a browser, only the texts that are needed before the sign-in. */
export const resources = {
  es: { common: esCommon, labels: esLabels, auth: esAuth, components: esComponents },
  en: { common: enCommon, labels: enLabels, auth: enAuth, components: enComponents },
};

/**
 * Each language has an import of its own, so only the requested one is loaded.
 */
export const loadRest: typeof phone.loadRest = (language) => (language === 'en' ? import('./en') : import('./es'));
