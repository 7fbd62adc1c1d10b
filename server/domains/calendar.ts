/*
 * Answers the calendar of a building by merging three sources: entries that the administration
 * wrote, bookings of shared spaces, and assemblies. `itemsOf` turns each into a `CalendarItem` and
 * applies what the user may see. Every date becomes noon of its day, with the hour apart in
 * `time`, and the route turns it back into a day key to compare it with the asked range. The
 * sources are read on each request, so nothing has to be kept in step.
 */
import type { CalendarItem } from '../../src/api/records';
import { DAY, dayKey, domain, instantAt, optional, table, type Me } from '../domain';
import { assemblyTable } from './assembly';
import { reservationTable } from './reservations';
import { spaceTable } from './spaces';

/** What the administration writes into the calendar. Days are keys, not instants. */
export interface StoredEntry {
  _id: string;
  propertyId: string;
  type: 'EVENTO' | 'MANTENIMIENTO';
  title: string;
  description?: string;
  date: string;
  /**
   * The last day, itself included. Without it the entry lasts one day.
   */
  endDate?: string;
  time?: string;
  createdAt?: string;
}

export const entryTable = table<StoredEntry>(({ building, second, clock }) => {
  // `day` counts from the clock's today, so the samples stay around the present. `more` is spread
  // last and can replace any default, as the entry for the second building does with `propertyId`.
  const entry = (day: number, type: StoredEntry['type'], title: string, more: Partial<StoredEntry> = {}) => ({
    propertyId: building._id,
    type,
    title,
    date: clock.day(day),
    createdAt: clock.iso(-DAY),
    ...more,
  });
  return [
    entry(-8, 'EVENTO', 'Simulacro de evacuación', { time: '10:00' }),
    entry(-1, 'MANTENIMIENTO', 'Pintura de la torre B', { endDate: clock.day(2) }),
    entry(0, 'MANTENIMIENTO', 'Revisión de ascensores', {
      time: '9:00',
      description: 'Uno por torre: siempre queda otro en servicio.',
    }),
    entry(0, 'EVENTO', 'Entrega de tarjetas del estacionamiento', { time: '16:30', description: 'En la recepción.' }),
    entry(1, 'MANTENIMIENTO', 'Limpieza de tanques de agua', { time: '09:00' }),
    entry(5, 'MANTENIMIENTO', 'Fumigación de áreas comunes', { time: '08:00' }),
    entry(9, 'EVENTO', 'Feria de reciclaje'),
    entry(1, 'MANTENIMIENTO', 'Cambio de bombillos', { propertyId: second._id }),
  ];
});

export const calendar = domain(({ store, clock }) => {
  const entries = store.table(entryTable);
  const reservations = store.table(reservationTable);
  const spaces = store.table(spaceTable);
  const assemblies = store.table(assemblyTable);
  /** Noon in Panama is the same day almost everywhere. */
  const noon = (day: string) => instantAt(day, '12:00');

  const itemsOf = (user: Me) => {
    // Whoever is neither owner nor resident counts as staff here, so a new role would see the
    // bookings of all neighbors unless it is added to this list.
    const isStaff = !['OWNER', 'RESIDENT'].includes(user.role);
    const written = entries
      .of(user.propertyId)
      .map(({ _id, type, date, endDate, title, description, time }): CalendarItem => ({
        id: _id,
        kind: type,
        title,
        description,
        time,
        date: noon(date),
        endDate: endDate && noon(endDate),
      }));

    // `mine` marks what the user booked in person. A booking by somebody else for the same unit is
    // shown too, but with `mine` false.
    const booked = reservations
      .of(user.propertyId)
      .filter(({ status }) => status === 'ACTIVE' || status === 'COMPLETED')
      // Neighbours' bookings are nobody's business but the staff's; classes are open to all.
      .filter(
        (each) => each.isOpenEvent || isStaff || each.userId === user._id || user.unitIds.includes(each.unitId ?? ''),
      )
      .map((each): CalendarItem & { mine: boolean } => ({
        id: each._id,
        kind: each.isOpenEvent ? 'CLASE' : 'RESERVA',
        title: (each.isOpenEvent && each.event?.description) || spaces.get(each.spaceId)?.name || '',
        date: noon(clock.dayOf(each.startTime)),
        time: clock.timeOf(each.startTime),
        mine: each.userId === user._id,
        ...(each.isOpenEvent && { eventId: each._id }),
      }));

    // An assembly shows up once it leaves DRAFT, and disappears when it is cancelled.
    const convened = assemblies
      .of(user.propertyId)
      .filter(({ status }) => status !== 'DRAFT' && status !== 'CANCELLED')
      .map(({ _id, title, scheduledDate }): CalendarItem => ({
        id: _id,
        kind: 'ASAMBLEA',
        title,
        date: noon(clock.dayOf(scheduledDate)),
        time: clock.timeOf(scheduledDate),
        assemblyId: _id,
      }));
    // Not yet in order of date: the route sorts. Items of one day tie at noon and the sort is
    // stable, so there written entries come first, then bookings, then assemblies, whatever their
    // hours.
    return [...written, ...booked, ...convened];
  };

  return {
    /** Without a query: from last month on. */
    'GET /calendar': ({ user, query }) => {
      const from = optional(query.from, dayKey, 'desde') ?? clock.day(-31);
      // Day keys compare as text, and "9999" comes after any key of an earlier year, so it means
      // no end. An entry counts when its span touches the range: one from the 10th to the 13th is
      // kept for a `from` of the 12th.
      const to = optional(query.to, dayKey, 'hasta') ?? '9999';
      return {
        items: itemsOf(user)
          .filter(({ date, endDate }) => clock.dayOf(date) <= to && clock.dayOf(endDate ?? date) >= from)
          .sort((a, b) => a.date.localeCompare(b.date)),
      };
    },
  };
});
