import type { Language } from './i18n';
import * as en from './en';
import * as es from './es';

/** The texts that are in memory from the start: on a phone, all of them. */
export const resources = { es, en };

/** Loads the other texts of a language. */
export const loadRest = async (_language: Language): Promise<object> => ({});
