import type { RentalOption } from '@/api/spaces';

const cents = (amount: number | null | undefined) => Math.round((amount ?? 0) * 100) / 100;

/** What a booking stores of its rental package. The price of extra hours doesn't depend on how many there are. */
export function rentalTerms(option: RentalOption, people: number, extraHours: number) {
  const extraHoursAmount = extraHours > 0 ? cents(option.extraHoursPrice) : 0;
  const cost = cents(option.price + extraHoursAmount);
  const deposit = cents(option.deposit);
  return {
    rentalOption: { _id: option._id, name: option.name },
    people,
    extraHours,
    extraHoursAmount,
    cost,
    deposit,
    totalAmount: cents(cost + deposit),
  };
}

/** How many slots in a row a rental package takes; 0 for a full day, which takes them all. */
export const rentalSlots = (option: RentalOption, extraHours: number, slotMinutes: number) =>
  option.fullDay ? 0 : Math.round(((option.durationMinutes ?? 0) + extraHours * 60) / slotMinutes);
