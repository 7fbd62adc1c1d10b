import { formatPeriod } from '../../../../i18n/format';

/** "Marzo de 2026", where it stands by itself. */
export function periodTitle(period?: string): string {
  const words = formatPeriod(period);
  return words.charAt(0).toUpperCase() + words.slice(1);
}
