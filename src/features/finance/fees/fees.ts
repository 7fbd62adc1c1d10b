import type { Unit } from '../../../api/records';
import { readNumber } from '../../../i18n/format';

/** A unit's area and fee as they are typed. */
export interface Typed {
  area: string;
  fee: string;
}
/** By the id of their unit: those that somebody has typed into. */
export type Edits = Readonly<Record<string, Typed | undefined>>;

/** Nobody has entered a 0 yet. */
const toValue = (stored?: number) => String(stored || '');

const storedOf = ({ area, maintenanceFee }: Unit): Typed => ({ area: toValue(area), fee: toValue(maintenanceFee) });

export const valuesOf = (unit: Unit, edit?: Typed): Typed => edit ?? storedOf(unit);

export function isDirty(unit: Unit, edit?: Typed): boolean {
  const { area, fee } = storedOf(unit);
  return !!edit && (edit.area !== area || edit.fee !== fee);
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
