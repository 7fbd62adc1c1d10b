import type { Reservation } from '../../../src/api/records';
import type { Demo } from '../../demo';
import { table, type New, type Stored, type Tools } from '../../domain';
import { spaceTable } from '../spaces/records';

/** A class or event is a booking that others may join. */
export type StoredReservation = Stored<Reservation> & { propertyId: string };

export const reservationTable = table<StoredReservation>((demo) => [...thisWeek(demo), ...lastYear(demo)]);

function booker({ store, clock }: Demo) {
  const spaces = store.table(spaceTable).all();
  return (
    space: string,
    day: number,
    from: string,
    to: string,
    more: Partial<StoredReservation>,
  ): New<StoredReservation> => {
    const { _id, propertyId } = spaces.find(({ name }) => name === space)!;
    return {
      spaceId: _id,
      propertyId,
      startTime: clock.at(day, from),
      endTime: clock.at(day, to),
      status: 'ACTIVE',
      createdAt: clock.at(Math.min(day - 3, -1), '10:00'),
      ...more,
    };
  };
}

function thisWeek(demo: Demo) {
  const { people, units } = demo;
  const book = booker(demo);
  const by = (person: keyof Demo['people'], unit: string) => ({ userId: people[person]._id, unitId: units[unit]._id });
  return [
    book('Sala de yoga', 0, '07:00', '08:00', by('director', 'A-3A')),
    book('Cancha de tenis', 0, '09:00', '10:30', by('neighbor', 'A-5A')),
    book('Sala de reuniones', 0, '11:00', '13:00', { userId: people.admin._id, forAdministration: true }),
    book('Terraza BBQ', 0, '13:00', '17:00', by('twohomes', 'A-2D')),
    book('Cancha de tenis', 0, '17:30', '19:00', by('resident', 'A-5B')),
    book('Salón de fiestas', 0, '19:00', '23:30', by('treasurer', 'B-4D')),
    book('Sala de yoga', 1, '18:30', '19:30', {
      ...by('director', 'A-3A'),
      isOpenEvent: true,
      event: { description: 'Yoga para todos' },
    }),
    book('Terraza BBQ', 3, '12:00', '16:00', by('resident', 'A-5B')),
    book('Cancha de tenis', 2, '07:00', '08:00', by('owner', 'A-5B')),
    book('Salón de fiestas', 6, '18:00', '23:00', { ...by('owner', 'A-5B'), status: 'PENDING' }),
    book('Salón de fiestas', 12, '15:00', '20:00', { ...by('neighbor', 'A-5A'), status: 'PENDING' }),
    book('Azotea', 2, '17:00', '20:00', { userId: people.twohomes._id, forAdministration: true }),
  ];
}

/** Weekends are busier, and so is the end of the year. */
function lastYear(demo: Demo) {
  const { clock, people, units } = demo;
  const book = booker(demo);
  const spaces = ['Terraza BBQ', 'Cancha de tenis', 'Salón de fiestas', 'Sala de yoga', 'Sala de reuniones'];
  return Array.from({ length: 365 }, (_, at) => -1 - at).flatMap((day) => {
    const date = new Date(`${clock.day(day)}T12:00:00Z`);
    const weekend = date.getUTCDay() % 6 === 0;
    const count = (weekend ? 3 : day % 3 ? 0 : 1) + (date.getUTCMonth() === 11 ? 1 : 0);
    return spaces.slice(0, count).map((space, at) =>
      book(space, day, `${10 + at * 2}:00`, `${12 + at * 2}:30`, {
        userId: people.neighbor._id,
        unitId: units['A-5A']._id,
        status: 'COMPLETED',
      }),
    );
  });
}

/** What the routes share. */
export function reservationBook({ store, embed }: Tools) {
  const reservations = store.table(reservationTable);
  const spaces = store.table(spaceTable);
  const show = (each: StoredReservation) => ({
    ...embed(each, 'userId', 'unitId', 'cancelledBy'),
    spaceId: spaces.get(each.spaceId) ?? each.spaceId,
  });
  return { reservations, spaces, show };
}
