import type { UserRole } from '@/api/enums';
import type { Unit, UserRef } from '@/api/records';

export const MONTHS = 'enero febrero marzo abril mayo junio julio agosto septiembre octubre noviembre diciembre'.split(
  ' ',
);

/** Begins a sentence, or stands by itself. */
export const capital = (words: string) => words.charAt(0).toUpperCase() + words.slice(1);

export const fullName = ({ firstName, lastName }: { firstName: string; lastName: string }) =>
  `${firstName} ${lastName}`.trim();

/** Without capitals and accents, to look for words: "Bíceps" is "biceps". */
export const plain = (words: string) =>
  // Accents written apart go first: `normalize` is slow to put a long row of them in order.
  words.replace(/\p{M}/gu, '').normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

/** A unit's name where the server writes it: "Torre A · Piso 5 · 5B". */
export const unitLabel = (unit: Unit | undefined): string =>
  unit
    ? [unit.tower && `Torre ${unit.tower}`, unit.floor && `Piso ${unit.floor}`, unit.number].filter(Boolean).join(' · ')
    : '';

/** What others see of a person. */
export const personRef = (person: { _id: string; firstName: string; lastName: string; role: UserRole }) =>
  ({ _id: person._id, firstName: person.firstName, lastName: person.lastName, role: person.role }) satisfies UserRef;

/** What others see of a unit: not how large it is, nor what it pays. */
export const doorOf = ({ area, maintenanceFee, ...door }: Unit): Unit => door;

/** An amount where the server writes it, as the app shows it: "USD 1,250.00". */
export const money = (amount: number, currency = 'USD') =>
  new Intl.NumberFormat('es-PA', { style: 'currency', currency }).format(amount);
