import type { Language } from './i18n';
import * as en from './en';
import * as es from './es';

/** What is in memory from the start: on a phone, everything. */
export const atStart = { es, en };

/** Brings what is still missing of a language. */
export const loadRest = async (_language: Language): Promise<object> => ({});
