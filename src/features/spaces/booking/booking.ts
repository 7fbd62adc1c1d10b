/*
 * Turns a draft into what is sent to the server, in two steps. `check` goes first and gives an
 * error or a falsy value for each field; `bookingOf` then builds the request and relies on the
 * draft having passed. Both take the typed choices from the draft and what follows from them, such
 * as the cost or the places, from the reading, so the two must belong together. The booker decides
 * whose booking it is and which limits apply.
 */
import type { User } from '@/api/records';
import { idOf } from '@/api/refs';
import type { Booking, EventFields } from '@/api/reservations';
import type { Translate } from '@/i18n/text';
import type { FormErrors } from '@/kit/forms/useForm';
import type { Choices, Draft, Reading } from './draft';
import { parseCount } from './numbers';

interface Booker {
  /** Books for units and for the administration itself. */
  isAdmin: boolean;
  /**
   * May be null: the booking then carries no unit of its own.
   */
  user: User | null;
}

/** The errors that keep a draft from being sent. */
export function check(draft: Draft, reading: Reading, { isAdmin }: Booker, t: Translate<'reservations'>) {
  const wrong = (key: 'spotsInvalid' | 'numberInvalid') => t(`create.validation.${key}`);
  const { isRental, option, asksSpots, spotsMax, selection, cost, isOpenEvent, places } = reading;
  // `parseCount` gives null for an empty text and NaN for anything but a whole number, so `!spots`
  // covers both as well as 0.
  const spots = parseCount(draft.spots);
  const needsPeople = isRental && !parseCount(draft.people);
  // The number of people is asked for before the package: the error about a missing package waits
  // until there is a valid number. The proof is needed only once a slot is chosen and there is
  // something to pay.
  const errors: FormErrors<Choices> = {
    unit: isAdmin && !draft.forAdministration && !draft.unit && t('create.validation.unitRequired'),
    people: needsPeople && t('rental.errors.people'),
    rentalOption: isRental && !needsPeople && !option && t('rental.errors.option'),
    spots:
      asksSpots &&
      (!spots
        ? wrong('spotsInvalid')
        : spotsMax !== undefined && spots > spotsMax && t('create.validation.spotsMax', { n: spotsMax })),
    proof: !!selection && cost > 0 && !draft.proof.length && t('create.validation.proofRequired'),
  };
  // A missing selection isn't an error here, yet `bookingOf` can't do without one, so callers have
  // to make sure of it themselves.
  if (!selection || !isOpenEvent) return errors;

  const max = parseCount(draft.maxCapacity);
  const min = parseCount(draft.minCapacity) ?? 0;
  // An empty or invalid maximum falls back to the places there are. With 8 places, no maximum and
  // a minimum of 30, the minimum is refused as larger than 8.
  const most = max || places;
  // An empty maximum is fine, while 0 isn't. Only the administration may go beyond the places. An
  // empty minimum or cutoff counts as 0, but the participants of the own unit have to be stated:
  // an empty text becomes NaN there, for which `>= 0` is false, whereas a typed 0 passes.
  return {
    ...errors,
    description: !draft.description.trim() && t('create.validation.descRequired'),
    cost: draft.costType !== 'NONE' && !draft.cost && t('create.validation.costRequired'),
    maxCapacity:
      max !== null &&
      (!max
        ? wrong('spotsInvalid')
        : !isAdmin && !!places && max > places && t('create.validation.spotsMax', { n: places })),
    minCapacity: Number.isNaN(min)
      ? wrong('numberInvalid')
      : most !== undefined && min > most && t('create.validation.minOverMax'),
    registrationCutoffHours: Number.isNaN(parseCount(draft.registrationCutoffHours)) && wrong('numberInvalid'),
    ownUnitParticipants: !(Number(parseCount(draft.ownUnitParticipants) ?? NaN) >= 0) && wrong('numberInvalid'),
  };
}

/**
 * Drops what the other choices make meaningless: a fee typed before switching to `NONE` is sent as
 * 0, and the script title goes along only with the `neon` style. Without a maximum, the class gets
 * all the places.
 */
function eventOf(draft: Draft, { places }: Reading): EventFields {
  const { costType, registrantsPublic, style } = draft;
  return {
    description: draft.description.trim(),
    instructor: draft.instructor.trim(),
    costType,
    cost: costType === 'NONE' ? 0 : (draft.cost ?? 0),
    maxCapacity: parseCount(draft.maxCapacity) || places,
    minCapacity: parseCount(draft.minCapacity) ?? 0,
    registrationCutoffHours: parseCount(draft.registrationCutoffHours) ?? 0,
    ownUnitParticipants: parseCount(draft.ownUnitParticipants) ?? 0,
    registrantsPublic,
    notes: draft.notes.trim(),
    style,
    scriptTitle: style === 'neon' ? draft.scriptTitle.trim() : '',
  };
}

function holderOf({ forAdministration, unit, assignee }: Draft, { isAdmin, user }: Booker): Partial<Booking> {
  // Goes before the unit, so a unit chosen earlier isn't sent along with a booking for the
  // administration.
  if (isAdmin && forAdministration) return { forAdministration: true };
  if (isAdmin && unit) return { targetUnitId: unit._id, assignToUserId: assignee?._id };
  // An administrator with neither choice would end up here too, but `check` refuses that draft
  // with `unitRequired`. An empty id becomes undefined.
  return { unitId: idOf(user?.unitId) || undefined };
}

/** What is sent of a draft that has passed the check. */
export function bookingOf(draft: Draft, reading: Reading, booker: Booker): Booking {
  const { selection, option, isOpenEvent, isExclusive, asksSpots, climate } = reading;
  // A single slot has no `last`; the booking then ends with its first slot.
  const { first, last = first } = selection!;
  const [proof] = draft.proof;
  // `spots` is sent only where it is asked for, and the package's fields only with a package. Of
  // the proofs, just the first goes along, and any type other than PDF is sent as an image.
  return {
    spaceId: draft.space!._id,
    startTime: first.startTime,
    endTime: last.endTime,
    ...holderOf(draft, booker),
    exclusive: isExclusive,
    spots: asksSpots ? parseCount(draft.spots) || 1 : undefined,
    rentalOptionId: option?._id,
    people: (option && parseCount(draft.people)) ?? undefined,
    extraHours: option && draft.extraHours,
    climate,
    isOpenEvent: isOpenEvent || undefined,
    event: isOpenEvent ? eventOf(draft, reading) : undefined,
    proof: proof && { uri: proof.uri, fileType: proof.type === 'application/pdf' ? 'pdf' : 'image' },
  };
}
