import type { Unit } from '@/api/records';
import { amountText, readAmount } from '@/i18n/format';

/** A unit's area and fee as texts. */
export interface Typed {
  area: string;
  fee: string;
}
/** What has been typed, by unit id. A number that nobody has touched is missing: the server's one is shown. */
export type Edits = Readonly<Record<string, Partial<Typed> | undefined>>;

/** A stored 0 means that nothing was entered. */
export const valuesOf = ({ area, maintenanceFee }: Unit, edit?: Partial<Typed>): Typed => ({
  area: area ? String(area) : '',
  fee: maintenanceFee ? amountText(maintenanceFee) : '',
  ...edit,
});

export function isDirty(unit: Unit, edit?: Partial<Typed>): boolean {
  const [now, stored] = [valuesOf(unit, edit), valuesOf(unit)];
  return now.area !== stored.area || now.fee !== stored.fee;
}

/** Keeps the digits and one decimal point of what is typed. A comma is the point, too: no area reaches thousands. */
export function sanitizeDecimal(text: string): string {
  const [whole, ...decimals] = text
    .replace(',', '.')
    .replace(/[^\d.]/g, '')
    .split('.');
  return decimals.length ? `${whole}.${decimals.join('')}` : whole;
}

/** A unit's numbers as they are sent: the typed ones, else those that are stored. */
export const numbersOf = (unit: Unit, edit: Partial<Typed> = {}) => ({
  area: Number(edit.area ?? unit.area) || 0,
  maintenanceFee: (edit.fee === undefined ? unit.maintenanceFee : readAmount(edit.fee)) || 0,
});
