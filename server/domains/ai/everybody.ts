/*
 * Answers questions about the packages, visits and reservations of a whole building. The three
 * answers go the same way: a route of the app is called with the person's own call, the result is
 * narrowed by status and by the units named, and what remains becomes a Reply of limited length.
 * Visits and reservations also keep to one day, today if the message names none. everybodyBook
 * itself doesn't check seesEverybody, so that choice lies with the caller.
 */
import type { Package } from '@/api/packages';
import type { Ref, Unit } from '@/api/records';
import type { Reservation } from '@/api/reservations';
import type { Space } from '@/api/spaces';
import type { Visit } from '@/api/visits';
import { addDays, instantAt, unitLabel, type Call, type Me, type Tools } from '../../domain';
import type { FactBook } from './facts';
import type { Reply } from './reply';
import { dayIn, namedIn } from './understand';
import type { Words } from './words';

/** Guards and the administration may ask about the whole building. */
export const seesEverybody = ({ role }: Me) => role === 'SECURITY' || role === 'ADMIN';

/**
 * Longest list in a reply: of 15 lines, 12 are shown and the last one says «y 3 más».
 */
const MOST = 12;

/** Answers them from the lists that their app shows, for one day and for the units or space that they name. */
export function everybodyBook({ clock, callFor }: Tools, facts: FactBook, words: Words) {
  const { say, joined } = words;
  // No units means that the message named none, so everything passes. Otherwise the record must
  // carry its whole unit and not just an id: a bare id has no _id and would match nothing, like a
  // missing unit.
  const isOf = (units: readonly Unit[], unit?: Ref<Unit> | null) =>
    !units.length || units.some(({ _id }) => _id === (unit as Unit | undefined)?._id);
  /** "**Librería Central** (Torre A · 5B)" */
  const withUnit = (what: string, unit?: Ref<Unit> | null) =>
    `**${what}**${unit ? ` (${unitLabel({ ...(unit as Unit), floor: undefined })})` : ''}`;

  const listed = (title: string, lines: string[]): Reply => {
    const more = lines.length - MOST;
    const rest = more > 0 ? [say(`y ${more} más`, `and ${more} more`)] : [];
    return { message: words.listed(title, [...lines.slice(0, MOST), ...rest]) };
  };
  const dayOf = (said: string) => dayIn(said, clock.day()) ?? clock.day();

  return {
    async packages(call: Call, _said: string, units: readonly Unit[]): Promise<Reply> {
      const { packages } = await callFor<{ packages: Package[] }>(call, 'GET /packages/all');
      // The day in the message is ignored here, as a package waits until it is handed over.
      const waiting = packages.filter(({ status, unitId }) => status !== 'DELIVERED' && isOf(units, unitId));
      if (!waiting.length)
        return { message: say('No hay paquetes por entregar.', 'There are no packages to hand over.') };
      return listed(
        say('Paquetes por entregar:', 'Packages to hand over:'),
        waiting.map(
          ({ senderName, unitId, receivedAt }) =>
            `${withUnit(senderName, unitId)}: ${say('llegó', 'arrived')} ${words.moment(receivedAt)}`,
        ),
      );
    },

    async visits(call: Call, said: string, units: readonly Unit[]): Promise<Reply> {
      const day = dayOf(said);
      // The two routes cover different spans: the guard's log is asked for one day, the other for
      // no day at all. The filter on the day below is therefore needed.
      const path = call.user.role === 'SECURITY' ? `visits/day-log?date=${day}` : 'visits/all';
      const { visits } = await callFor<{ visits: Visit[] }>(call, `GET /${path}`);
      const shown = visits.filter(
        ({ status, expectedDate, unitId }) =>
          (status === 'PENDING' || status === 'CHECKED_IN') && clock.dayOf(expectedDate) === day && isOf(units, unitId),
      );
      const on = words.day(day);
      if (!shown.length) return { message: say(`No hay visitas ${on}.`, `There are no visits ${on}.`) };
      return listed(
        say(`Visitas, ${on}:`, `Visits, ${on}:`),
        shown.map(({ visitors, unitId, expectedDate, status }) => {
          const who = withUnit(joined(visitors.map(({ name }) => name)), unitId);
          const isIn = status === 'CHECKED_IN' ? say(' (ya ingresó)', ' (is in)') : '';
          return `${who}, ${words.atHour(clock.timeOf(expectedDate))}${isIn}`;
        }),
      );
    },

    async bookings(call: Call, said: string, units: readonly Unit[]): Promise<Reply> {
      const day = dayOf(said);
      // From midnight to the next midnight, as instants. The filter on startTime still matters: it
      // drops a reservation that began the evening before and runs into this day, should the route
      // list it.
      const span = `startDate=${instantAt(day, '00:00')}&endDate=${instantAt(addDays(day, 1), '00:00')}`;
      const { reservations } = await callFor<{ reservations: Reservation[] }>(call, `GET /reservations/all?${span}`);
      const named = namedIn(said, await facts.spacesFor(call)).map(({ _id }) => _id);
      const shown = reservations
        .filter(({ status }) => status === 'ACTIVE' || status === 'PENDING')
        .filter(({ startTime, unitId }) => clock.dayOf(startTime) === day && isOf(units, unitId))
        .filter(({ spaceId }) => !named.length || named.includes((spaceId as Space)._id))
        .sort((one, other) => one.startTime.localeCompare(other.startTime));
      const on = words.day(day);
      if (!shown.length) return { message: say(`No hay reservas ${on}.`, `There are no reservations ${on}.`) };
      return listed(
        say(`Reservas, ${on}:`, `Reservations, ${on}:`),
        shown.map(({ spaceId, unitId, startTime, endTime, status }) => {
          const waits = status === 'PENDING' ? say(' (por aprobar)', ' (to be approved)') : '';
          return `${withUnit((spaceId as Space).name, unitId)}, ${words.between(startTime, endTime)}${waits}`;
        }),
      );
    },
  };
}
