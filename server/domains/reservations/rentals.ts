import type { RentalOption } from '@/api/spaces';

const cents = (amount: number | null | undefined) => Math.round((amount ?? 0) * 100) / 100;

/** What a rental package costs. The price of extra hours doesn't depend on how many there are. */
export function rentalAmounts(option: RentalOption, extraHours = 0) {
  const extra = extraHours > 0 ? cents(option.extraHoursPrice) : 0;
  const rent = cents(option.price + extra);
  const deposit = cents(option.deposit);
  return { extra, rent, deposit, total: cents(rent + deposit) };
}

/** How many slots in a row a rental package takes; 0 for a full day, which takes them all. */
export const rentalSlots = (option: RentalOption, extraHours: number, slotMinutes: number) =>
  option.fullDay ? 0 : Math.round(((option.durationMinutes ?? 0) + extraHours * 60) / slotMinutes);
