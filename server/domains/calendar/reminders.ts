import { fullName, HOUR, instantAt, MINUTE, unitLabel, type Tools } from '../../domain';
import { reservationTable } from '../reservations/records';
import { spaceTable } from '../spaces/records';
import { entryTable, type StoredEntry } from './entries';

/** Hours before an entry at which buildings without a setting of their own send reminders. */
const USUAL = [24, 2];
/** The time from which reminders for an all-day entry are counted. */
const MORNING = '08:00';

/** Reminds everybody of the administration's calendar entries, and the guards of reservations. */
export function remind({ store, clock, notify }: Tools) {
  let last = clock.now();

  const tellOf = ({ propertyId, title, date, time }: StoredEntry) =>
    notify(
      { property: propertyId },
      {
        type: 'CALENDAR_REMINDER',
        title: 'Recordatorio',
        message: [title, [Number(date.slice(8)), Number(date.slice(5, 7))].join('/'), time].filter(Boolean).join(' · '),
      },
    );

  clock.eachMinute(() => {
    const [from, to] = [last, clock.now()];
    last = to;
    const isDue = (moment: number) => moment > from && moment <= to;

    for (const entry of store.table(entryTable).all()) {
      const own = entry.reminderOffsetsHours;
      const hours = own ?? store.properties.get(entry.propertyId)?.settings?.calendar?.reminderOffsetsHours ?? USUAL;
      const start = Date.parse(instantAt(entry.date, entry.time || MORNING));
      // If several are due at once, because a test moved the clock, one is enough.
      if (hours.some((before) => isDue(start - before * HOUR))) tellOf(entry);
    }

    for (const { _id, spaceId, status, startTime, unitId, userId, propertyId } of store.table(reservationTable).all()) {
      const space = store.table(spaceTable).get(spaceId);
      const before = space?.securityReminderMinutes ?? 45;
      if (!space || !before || status !== 'ACTIVE' || !isDue(Date.parse(startTime) - before * MINUTE)) continue;
      const person = store.people.named(userId);
      notify(
        { property: propertyId, roles: ['SECURITY'] },
        {
          type: 'RESERVATION_REMINDER',
          title: `${space.name}: reserva a las ${clock.timeOf(startTime)}`,
          message: [person && fullName(person), unitLabel(store.units.named(unitId)), space.securityInstructions]
            .filter(Boolean)
            .join(' · '),
          data: { reservationId: _id },
          preference: 'reservations',
        },
      );
    }
  });
}
