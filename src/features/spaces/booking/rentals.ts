import type { RentalOption, Space } from '@/api/spaces';

const cents = (amount: number | null | undefined) => Math.round((amount ?? 0) * 100) / 100;

/** What a package costs. The charge for extra hours is the same for one or several. */
export function rentalAmounts(option: RentalOption, extraHours = 0) {
  const price = option.price ?? 0;
  const extra = extraHours > 0 ? cents(option.extraHoursPrice) : 0;
  const rent = cents(price + extra);
  const deposit = cents(option.deposit);
  return { price, extra, rent, deposit, total: cents(rent + deposit) };
}

export const activeOptions = (space: Space | null) =>
  (space?.rentalOptions ?? []).filter(({ isActive }) => isActive !== false);

/** Anything fits until it is known how many people come. */
export const optionFits = ({ maxPeople }: RentalOption, people: number | null) => !people || (maxPeople ?? 0) >= people;

/** The cheapest package for so many people, of two that cost the same the first. */
export const cheapestFor = (options: RentalOption[], people: number): RentalOption | undefined =>
  options
    .filter((option) => optionFits(option, people))
    .sort((one, other) => rentalAmounts(one).total - rentalAmounts(other).total)[0];

/** The lowest price of a space, which its row in the list shows. */
export function priceOf(space: Space): { amount: number; isFrom: boolean } {
  const totals = activeOptions(space).map((option) => rentalAmounts(option).total);
  return totals.length
    ? { amount: Math.min(...totals), isFrom: true }
    : { amount: Number(space.cost) || 0, isFrom: false };
}

/** How many slots in a row a package takes; 0 for a full day, which takes them all. */
export const rentalSlots = (option: RentalOption, extraHours: number, slotMinutes: number) =>
  option.fullDay ? 0 : Math.round(((option.durationMinutes ?? 0) + extraHours * 60) / slotMinutes);
