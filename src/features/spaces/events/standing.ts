import type { Event } from '@/api/events';
import { idOf } from '@/api/refs';
import { formatCurrency, parseDate } from '@/i18n/format';
import type { Translate } from '@/i18n/text';
import { parseCount } from '../booking/numbers';

const HOUR = 3_600_000;

/** What somebody may still do about an event. Without a valid start it never begins; without a limit there is room. */
export function standingOf(event: Event, userId?: string, now = Date.now()) {
  const { startTime, endTime, spotsLeft, isRegistered, registrationCutoffHours = 0 } = event;
  const start = parseDate(startTime)?.getTime() ?? Infinity;
  const end = parseDate(endTime)?.getTime() ?? -Infinity;
  const started = start <= now;
  const roomBeside = (own = 0) => (spotsLeft ?? Infinity) + own;
  return {
    isOrganiser: !!userId && idOf(event.creator) === userId,
    started,
    finished: started && end <= now,
    cutoffPassed: now > start - registrationCutoffHours * HOUR,
    isFull: !isRegistered && roomBeside() <= 0,
    /** The most people that the person's unit may come with. */
    peopleLimit: roomBeside(isRegistered ? event.myPeopleCount : 0),
    /** The same for the organiser's unit. */
    ownLimit: roomBeside(event.ownUnitParticipants),
  };
}

/** "USD 5.00 por persona" */
export function costOf({ costType, cost }: Event, t: Translate<'events'>): string {
  if (costType === 'NONE') return t('detail.costNone');
  return t(costType === 'PER_PERSON' ? 'detail.costPerPerson' : 'detail.costGlobal', { money: formatCurrency(cost) });
}

/** Reads how many people a neighbour registers, and what is wrong with the number. */
export function readPeople(text: string, limit: number, t: Translate<'events'>) {
  const count = parseCount(text) ?? NaN;
  if (count >= 1 && count <= limit) return { count };
  return {
    count,
    error: limit === Infinity ? t('detail.peopleMin') : t('detail.peopleRange', { max: Math.max(1, limit) }),
  };
}

/** The same for the organiser, whose unit may also take part with nobody. */
export function readOwnPeople(text: string, limit: number, t: Translate<'events'>) {
  const count = parseCount(text) ?? NaN;
  if (count <= limit) return { count };
  return { count, error: t('detail.ownRange', { max: limit === Infinity ? 99 : Math.max(0, limit) }) };
}
