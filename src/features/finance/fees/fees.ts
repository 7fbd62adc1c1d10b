import type { Unit } from '@/api/records';
import { readNumber } from '@/i18n/format';

/** A unit's area and fee as texts. */
export interface Typed {
  area: string;
  fee: string;
}
/** What somebody has typed, by the id of its unit. What they left alone follows the server. */
export type Edits = Readonly<Record<string, Partial<Typed> | undefined>>;

/** A stored 0 means that nothing was entered. */
const toValue = (stored?: number) => String(stored || '');

export const valuesOf = ({ area, maintenanceFee }: Unit, edit?: Partial<Typed>): Typed => ({
  area: toValue(area),
  fee: toValue(maintenanceFee),
  ...edit,
});

export function isDirty(unit: Unit, edit?: Partial<Typed>): boolean {
  const [now, stored] = [valuesOf(unit, edit), valuesOf(unit)];
  return now.area !== stored.area || now.fee !== stored.fee;
}

/** Keeps of a typed text digits and one point, which a comma stands for as well: areas have no thousands. */
export function sanitizeDecimal(text: string): string {
  const [whole, ...decimals] = text
    .replace(',', '.')
    .replace(/[^\d.]/g, '')
    .split('.');
  return decimals.length ? `${whole}.${decimals.join('')}` : whole;
}

/** As it is sent. A fee may have thousands: "1,250" is 1250. */
export const numbersOf = ({ area, fee }: Typed) => ({
  area: Number(area) || 0,
  maintenanceFee: readNumber(fee) ?? 0,
});
