/*
 * Serves a building's calendar from three sources: entries that managers write, settled
 * reservations, and assemblies that are neither drafts nor cancelled. Only the first kind is
 * changed here; the other two are turned into calendar items anew on each read, so nothing has to
 * be kept in step. Everything that managers send passes through the same field checks, and a new
 * or moved entry may not lie in the past. An announcement can be searched for dates first, and the
 * chosen ones come back in one bulk call. Setting up the domain also starts the reminders.
 */
import type { CalendarItem } from '@/api/calendar';
import {
  addDays,
  anyText,
  changes,
  DAY,
  dayKey,
  domain,
  fail,
  fullName,
  instantAt,
  isManager,
  list,
  MANAGERS,
  oneOf,
  onlyRole,
  optional,
  orNull,
  text,
  timeOfDay,
  unitLabel,
  whole,
  type Checks,
  type Me,
} from '../../domain';
import { askAssistant } from '../aiConfig';
import { assemblyTable } from '../assembly';
import { reservationTable, type StoredReservation } from '../reservations/records';
import { isTheirs, namedIn } from '../reservations/view';
import { spaceTable } from '../spaces/records';
import { datesIn } from './detect';
import { entryTable, type StoredEntry } from './entries';
import { remind } from './reminders';

export { entryTable } from './entries';

/**
 * Shared by POST, PATCH and the bulk route. Reminder hours are sorted from the earliest reminder
 * to the latest, so 2 and 24 are kept as 24, 2. Without a list of its own, an entry follows the
 * building's setting; an empty list means no reminders at all.
 */
const FIELDS: Partial<Checks<StoredEntry>> = {
  type: (value) => oneOf(value, ['EVENTO', 'MANTENIMIENTO'] as const, 'tipo'),
  title: (value) => text(value, 'título', 120),
  date: (value) => dayKey(value),
  time: (value) => optional(value, timeOfDay) ?? '',
  description: (value) => anyText(value, 'descripción'),
  reminderOffsetsHours: orNull((value) =>
    list(value, (hours) => whole(hours, 'recordatorios', { min: 0 }), 'recordatorios').sort((a, b) => b - a),
  ),
};

/**
 * Negative when `to` is the earlier day: from 2026-03-10 to 2026-03-07 is -3. Both keys are read
 * as midnight UTC, so no change of clocks gets in between.
 */
const daysBetween = (from: string, to: string) => Math.round((Date.parse(to) - Date.parse(from)) / DAY);

export const calendar = domain((tools) => {
  const { store, clock } = tools;
  const entries = store.table(entryTable);
  const reservations = store.table(reservationTable);
  const spaces = store.table(spaceTable);
  const assemblies = store.table(assemblyTable);
  // Registers the check that runs each minute. This belongs to the setup, not to a route, or each
  // request would add another one.
  remind(tools);

  /** The app reads days from instants: noon in Panama is the same day in almost all time zones. */
  const noon = (day: string) => instantAt(day, '12:00');

  // The names differ between table and app: `type` becomes `kind`, and days become instants.
  // `editable` depends on who is reading, so an item made for one user must not be reused for
  // another.
  const writtenItem = ({ _id, type, ...entry }: StoredEntry, user: Me): CalendarItem => ({
    id: _id,
    kind: type,
    title: entry.title,
    description: entry.description,
    time: entry.time,
    date: noon(entry.date),
    endDate: entry.endDate && noon(entry.endDate),
    editable: isManager(user),
    reminderOffsetsHours: entry.reminderOffsetsHours ?? null,
  });

  /** Who made a reservation. Only for staff and board: neighbors just see that the area is taken. */
  const bookedBy = (booking: StoredReservation, user: Me) => {
    if (booking.forAdministration) return 'Administración';
    const person = store.people.named(namedIn(booking, user));
    // A missing name or unit disappears together with its separator.
    return [person && fullName(person), unitLabel(store.units.named(booking.unitId))].filter(Boolean).join(' · ');
  };
  // An open event shows its own description as the title and falls back to the name of the space;
  // a private booking goes straight to the space. Only open events carry an `eventId`, and they
  // never say who booked.
  const bookedItem = (each: StoredReservation, user: Me): CalendarItem => ({
    id: each._id,
    kind: each.isOpenEvent ? 'CLASE' : 'RESERVA',
    title: (each.isOpenEvent && each.event?.description) || spaces.get(each.spaceId)?.name || '',
    description: isStaff(user) && !each.isOpenEvent ? bookedBy(each, user) : undefined,
    date: noon(clock.dayOf(each.startTime)),
    time: clock.timeOf(each.startTime),
    mine: isTheirs(each, user),
    eventId: each.isOpenEvent ? each._id : undefined,
  });
  // Works by exclusion, so guards count as staff too, and so would any role added later.
  const isStaff = (user: Me) => !['OWNER', 'RESIDENT'].includes(user.role);
  /** Leaves out reservations that wait for approval, since they may never take place. */
  const isSettled = ({ status }: StoredReservation) => status === 'ACTIVE' || status === 'COMPLETED';

  // Neither limited to a period nor sorted: GET does both once the three sources are together.
  const itemsOf = (user: Me): CalendarItem[] => [
    ...entries.of(user.propertyId).map((entry) => writtenItem(entry, user)),
    ...reservations
      .of(user.propertyId)
      .filter(isSettled)
      .map((each) => bookedItem(each, user)),
    ...assemblies
      .of(user.propertyId)
      .filter(({ status }) => status !== 'DRAFT' && status !== 'CANCELLED')
      .map(({ _id, title, scheduledDate }): CalendarItem => ({
        id: _id,
        kind: 'ASAMBLEA',
        title,
        date: noon(clock.dayOf(scheduledDate)),
        time: clock.timeOf(scheduledDate),
        assemblyId: _id,
      })),
  ];

  /** Refuses days that are over: the app's calendar begins today, so nobody would see the entry. */
  const needToCome = (date: string) => {
    // Day keys sort as text in the order of the calendar. Today itself still passes.
    if (date < clock.day()) fail(400, 'Ese día ya pasó: elige otro.', 'PAST_DATE');
  };
  // Takes one entry, whether it is a whole POST body or one element of a bulk list. Title and date
  // are checked here because the field checks alone also serve PATCH, where both may be absent.
  const read = (sent: unknown) => {
    const { type = 'EVENTO', title, date, ...rest } = changes(sent, FIELDS);
    if (!title || !date) fail(400, 'Escribe el título y elige la fecha.', 'INVALID');
    needToCome(date);
    return { ...rest, type, title, date };
  };
  // Building and author come after the sent fields, so they are always those of the caller.
  const add = (user: Me, fields: ReturnType<typeof read>, sourceRef?: string) =>
    entries.add({ ...fields, propertyId: user.propertyId, createdBy: user._id, sourceRef });

  return {
    /** The entries between `from` and `to`; without a query, those from today on, including what is still going on. */
    'GET /calendar': ({ user, query }) => {
      const from = optional(query.from, dayKey, 'desde') ?? clock.day();
      // As text, this sorts after the day keys of all earlier years, which leaves the period open
      // at the end.
      const to = optional(query.to, dayKey, 'hasta') ?? '9999';
      // An item counts if it overlaps the period: one from 10 to 14 March is found when asking for
      // the 12th alone. All dates stand at noon, so items of one day compare equal and their time
      // decides.
      return {
        items: itemsOf(user)
          .filter(({ date, endDate }) => clock.dayOf(date) <= to && clock.dayOf(endDate ?? date) >= from)
          .sort((a, b) => a.date.localeCompare(b.date) || (a.time ?? '').localeCompare(b.time ?? '')),
      };
    },

    'POST /calendar': onlyRole(MANAGERS, ({ user, body }) => ({ item: writtenItem(add(user, read(body)), user) })),

    'PATCH /calendar/:id': onlyRole(MANAGERS, ({ user, params, body }) => {
      const entry = entries.need(params.id, user);
      const fields = changes(body, FIELDS, entry);
      // Only a new date is checked, so the title or description of an entry that has already begun
      // can still be corrected.
      if (fields.date && fields.date !== entry.date) needToCome(fields.date);
      // An entry of several days keeps its length when it is moved.
      const days = daysBetween(entry.date, fields.date ?? entry.date);
      // An entry from 10 to 12 March that is moved to the 15th shifts by 5 days and ends on the
      // 17th.
      const endDate = entry.endDate && addDays(entry.endDate, days);
      return { item: writtenItem(entries.change(entry, { ...fields, endDate }), user) };
    }),

    'DELETE /calendar/:id': onlyRole(MANAGERS, ({ user, params }) => {
      if (!entries.get(params.id)) return; // the same call came before
      entries.remove(entries.need(params.id, user));
    }),

    'POST /calendar/detect': onlyRole(MANAGERS, ({ user, body }) => {
      // Adds no entry itself. The callback looks for dates in the text and is given today's day;
      // what the manager keeps arrives later through the bulk route.
      const announcement = text(body.text, 'texto', 20_000);
      return askAssistant(store, user, 'calendar', announcement, () => ({
        candidates: datesIn(announcement, clock.day()),
      }));
    }),

    /** Adds the entries found in one announcement. When it is sent again, it adds only those that are missing. */
    'POST /calendar/bulk': onlyRole(MANAGERS, ({ user, body }) => {
      const sourceRef = text(body.sourceRef, 'origen', 500);
      // Title and date together identify an entry within its announcement.
      const known = entries.of(user.propertyId).filter((entry) => entry.sourceRef === sourceRef);
      // The whole list is checked before the first entry is added, so one bad entry refuses all of
      // them and leaves nothing half done.
      const wanted = list(body.entries, read, 'entradas', 50);
      wanted
        .filter(({ title, date }) => !known.some((entry) => entry.title === title && entry.date === date))
        .forEach((each) => add(user, each, sourceRef));
    }),
  };
});
