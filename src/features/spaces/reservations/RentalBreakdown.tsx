/*
 * Turns the amounts of a rental into labelled rows. The component draws them on their own, and a
 * screen with more facts can call the function and spread the rows into its own list.
 */
import type { Reservation } from '@/api/reservations';
import { COLORS } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { text } from '@/i18n/text';
import { Facts, type Fact } from '@/kit/Facts';

type Rented = Pick<
  Reservation,
  'rentalOption' | 'people' | 'cost' | 'extraHours' | 'extraHoursAmount' | 'deposit' | 'totalAmount'
>;

/** What the amount of a rental is made of; empty for an ordinary booking. */
export function rentalFacts(reservation: Rented): Fact[] {
  const { rentalOption, people, cost = 0, extraHours = 0, extraHoursAmount = 0, deposit = 0 } = reservation;
  if (!rentalOption) return [];
  // `cost` already holds the extra hours, so they are taken off to show the rent alone: cost 120,
  // extra hours 20, deposit 50 and total 170 give the rows 100, 20, 50 and 170. An extra or
  // deposit of 0 gets `false` as its value, not a formatted zero.
  return [
    { label: text('reservations:rental.option'), value: rentalOption.name },
    { label: text('reservations:rental.people'), value: people || null },
    { label: text('reservations:rental.payRent'), value: formatCurrency(cost - extraHoursAmount) },
    {
      label: text('reservations:rental.payExtra', { count: extraHours }),
      value: extraHoursAmount > 0 && formatCurrency(extraHoursAmount),
    },
    { label: text('reservations:rental.payDeposit'), value: deposit > 0 && formatCurrency(deposit) },
    {
      label: text('reservations:rental.payTotal'),
      value: formatCurrency(reservation.totalAmount ?? cost),
      color: COLORS.accent,
    },
  ];
}

export const RentalBreakdown = ({ reservation }: { reservation: Rented }) => <Facts facts={rentalFacts(reservation)} />;
