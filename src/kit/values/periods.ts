import { capital } from '@/i18n/format';

/** Months as statements and yearly reports name them: in Spanish whatever the app's language. */
export const MONTHS_LONG_ES = [
  'enero',
  'febrero',
  'marzo',
  'abril',
  'mayo',
  'junio',
  'julio',
  'agosto',
  'septiembre',
  'octubre',
  'noviembre',
  'diciembre',
];
export const MONTHS_SHORT_ES = ['Ene', 'Feb', 'Mar', 'Abr', 'May', 'Jun', 'Jul', 'Ago', 'Sep', 'Oct', 'Nov', 'Dic'];

/** Months count from 1; 0 is the December before, 13 the January after. */
const monthOf = (names: string[], month: number) => names[(month - 1 + 12) % 12] ?? '';

/** "Marzo 2026" */
export const periodLabel = (month: number, year: number) => capital(`${monthOf(MONTHS_LONG_ES, month)} ${year}`);

/** "Mar 2026" */
export const periodLabelShort = (month: number, year: number) => `${monthOf(MONTHS_SHORT_ES, month)} ${year}`;
