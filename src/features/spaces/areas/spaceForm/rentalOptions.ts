/*
 * Turns an area's packages into drafts for editing and back, and checks the drafts in between.
 * `validateDrafts` has to pass before `optionsFromDrafts` runs, because the latter turns missing
 * numbers into 0: a price nobody typed would go out as a free package.
 */
import type { RentalOption } from '@/api/spaces';
import type { Translate } from '@/i18n/text';

export const MAX_RENTAL_OPTIONS = 10;

/** A package as it is edited. A number that isn't typed is null. */
export interface RentalDraft {
  /**
   * Missing on a new draft. A stored package keeps its id through editing, so it is sent under the
   * same one.
   */
  _id?: string;
  name: string;
  description: string;
  maxPeople: number | null;
  /** Kept while the package is for a full day, but not sent. */
  hours: number | null;
  fullDay: boolean;
  /**
   * 0 is a valid price; only null is refused.
   */
  price: number | null;
  deposit: number | null;
  extraHoursPrice: number | null;
  maxExtraHours: number | null;
  isActive: boolean;
}

export const newDraft = (): RentalDraft => ({
  name: '',
  description: '',
  maxPeople: null,
  hours: null,
  fullDay: false,
  price: null,
  deposit: null,
  extraHoursPrice: null,
  maxExtraHours: null,
  isActive: true,
});

export const draftsFromOptions = (options: readonly RentalOption[] = []): RentalDraft[] =>
  options.map((option) => ({
    _id: option._id,
    name: option.name ?? '',
    description: option.description ?? '',
    maxPeople: option.maxPeople ?? null,
    hours: option.fullDay || !option.durationMinutes ? null : hoursOf(option.durationMinutes),
    fullDay: option.fullDay === true,
    price: option.price ?? null,
    deposit: option.deposit || null,
    extraHoursPrice: option.extraHoursPrice || null,
    maxExtraHours: option.maxExtraHours || null,
    isActive: option.isActive !== false,
  }));

/** Hours with two decimals, as they are typed: 20 minutes are 0.33 hours, which are read as 20 minutes again. */
const hoursOf = (minutes: number) => Math.round((minutes / 60) * 100) / 100;
/**
 * Undoes `hoursOf`. Two decimals are off by at most 0.005 hours, or 0.3 minutes, so rounding
 * restores whole minutes: 50 become 0.83, then 49.8, then 50.
 */
const minutesOf = ({ hours }: RentalDraft) => Math.round((hours ?? 0) * 60);

export const optionsFromDrafts = (drafts: readonly RentalDraft[]): RentalOption[] =>
  drafts.map(({ hours, ...draft }) => {
    // Extra hours need a price and a package that isn't for a full day; otherwise both of their
    // fields go out as null.
    const hasExtraHours = !draft.fullDay && draft.extraHoursPrice !== null;
    return {
      ...draft,
      name: draft.name.trim(),
      description: draft.description.trim(),
      maxPeople: draft.maxPeople ?? 0,
      durationMinutes: draft.fullDay ? null : minutesOf({ ...draft, hours }),
      price: draft.price ?? 0,
      deposit: draft.deposit ?? 0,
      extraHoursPrice: hasExtraHours ? draft.extraHoursPrice : null,
      maxExtraHours: hasExtraHours ? (draft.maxExtraHours ?? 0) : null,
    };
  });

/** The text for the first error in the packages. Each has to fill whole slots of the area. */
export function validateDrafts(
  drafts: readonly RentalDraft[],
  slot: number | null,
  t: Translate<'adminUsers'>,
): string | null {
  const slotMinutes = slot || 60;
  // Packages that are switched off are checked as well.
  for (const [at, draft] of drafts.entries()) {
    const { maxPeople, fullDay, price, extraHoursPrice, maxExtraHours } = draft;
    const name = draft.name.trim();
    if (!name) return t('spaceForm.rental.errors.name', { n: at + 1 });
    if (!maxPeople) return t('spaceForm.rental.errors.people', { name });
    const minutes = minutesOf(draft);
    // 1.5 hours are 90 minutes: fine for slots of 30, refused for slots of 60, where 30 are left
    // over.
    if (!fullDay && (!minutes || minutes % slotMinutes)) {
      return t('spaceForm.rental.errors.hours', { name, slot: slotMinutes });
    }
    if (price === null) return t('spaceForm.rental.errors.price', { name });
    if (!fullDay && extraHoursPrice !== null && !(maxExtraHours && maxExtraHours <= 12)) {
      return t('spaceForm.rental.errors.maxExtra', { name });
    }
  }
  return null;
}
