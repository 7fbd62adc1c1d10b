import type { UserRole } from '@/api/enums';
import type { Unit, UserRef } from '@/api/records';

export const MONTHS = 'enero febrero marzo abril mayo junio julio agosto septiembre octubre noviembre diciembre'.split(
  ' ',
);

/** With a capital first letter. */
export const capital = (words: string) => words.charAt(0).toUpperCase() + words.slice(1);

export const fullName = ({ firstName, lastName }: { firstName: string; lastName: string }) =>
  `${firstName} ${lastName}`.trim();

/** In small letters and without accents, for searching: "Bíceps" → "biceps". */
export const plain = (words: string) =>
  // Loose accents are removed first: `normalize` takes seconds to sort a long row of them.
  words.replace(/\p{M}/gu, '').normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/** A unit's name for texts that the server writes: "Torre A · Piso 5 · 5B". */
export const unitLabel = (unit: Unit | undefined): string =>
  unit
    ? [unit.tower && `Torre ${unit.tower}`, unit.floor && `Piso ${unit.floor}`, unit.number].filter(Boolean).join(' · ')
    : '';

/** What others see of a person. */
export const personRef = (person: { _id: string; firstName: string; lastName: string; role: UserRole }) =>
  ({ _id: person._id, firstName: person.firstName, lastName: person.lastName, role: person.role }) satisfies UserRef;

/** What neighbors may see of a unit: not its size, nor its maintenance fee. */
export const doorOf = ({ area, maintenanceFee, ...door }: Unit): Unit => door;

/** An amount for texts that the server writes: "USD 1,250.00". */
export const money = (amount: number, currency = 'USD') =>
  new Intl.NumberFormat('es-PA', { style: 'currency', currency }).format(amount);
