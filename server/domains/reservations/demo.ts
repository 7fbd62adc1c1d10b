/*
 * Builds the sample bookings that fill the reservation table: a hand-written set from two days ago
 * to about two weeks ahead, and a generated year before it. Both parts use the function that
 * booker returns, which turns a space's name, a day offset and two clock times into a record with
 * defaults. Offsets count from the clock's current day, so the data moves along with it. Spaces
 * are looked up by name in the store, so they have to be there first.
 */
import type { CostType } from '@/api/reservations';
import { sample, type Demo, type DemoPerson } from '../../demo';
import { newToken, weekdayOf, type New } from '../../domain';
import { spaceTable } from '../spaces/records';
import { rentalTerms } from './rentals';
import type { StoredEvent, StoredReservation } from './records';

export const demoReservations = (demo: Demo) => [...thisWeek(demo), ...lastYear(demo)];

/**
 * Weekdays count from Sunday as 0, so the first space is closed on Mondays and the second on
 * Sundays. A space without an entry gives undefined, which equals no weekday, so its bookings keep
 * their day.
 */
const CLOSED: Record<string, number> = { 'Terraza BBQ': 1, 'Sala de reuniones': 0 };

/** Returns a function that books a space by its name, a day later if the space is closed on that weekday. */
function booker({ store, clock }: Demo) {
  const spaces = store.table(spaceTable).all();
  return (
    name: string,
    wanted: number,
    [from, to]: [string, string],
    more: Partial<StoredReservation>,
  ): New<StoredReservation> => {
    // The name has to match a stored space exactly; otherwise reading `space._id` below throws.
    const space = spaces.find((each) => each.name === name)!;
    // One step is enough, as a space has at most one closed weekday here. If offset 3 falls on a
    // Monday, 'Terraza BBQ' is booked for 4, and the creation day is counted from 4 as well.
    const day = weekdayOf(clock.day(wanted)) === CLOSED[name] ? wanted + 1 : wanted;
    // `more` comes last, so a row can replace any default, such as status or cost. A missing cost
    // becomes NaN and then 0. The creation day is three days before the booking but no later than
    // yesterday: day 0 gives -3, while days 2 and 12 both give -1.
    return {
      spaceId: space._id,
      propertyId: space.propertyId,
      startTime: clock.at(day, from),
      endTime: clock.at(day, to),
      status: 'ACTIVE',
      exclusive: true,
      cost: Number(space.cost) || 0,
      totalAmount: Number(space.cost) || 0,
      createdAt: clock.at(Math.min(day - 3, -1), '10:00'),
      ...more,
    };
  };
}

function thisWeek(demo: Demo): New<StoredReservation>[] {
  const { people, units, clock, store, uploads } = demo;
  const book = booker(demo);
  const by = (person: DemoPerson, unit: string) => ({ userId: people[person]._id, unitId: units[unit]._id });
  const receipt = sample('comprobante.png');
  // A function, so each booking that spreads it has the receipt kept by a call of its own.
  const paid = () => ({
    paymentProofUrl: uploads.keep(receipt, 'comprobante.png').url,
    paymentProofType: 'image' as const,
  });

  const hall = store.table(spaceTable).find(({ name }) => name === 'Salón de fiestas')!;
  // The cost and total from rentalTerms replace those of the space once they are spread into the
  // booking. Extra hours add one fixed price, however many there are. The `people` parameter is a
  // head count and hides the outer `people` in here.
  const rental = (name: string, people: number, extraHours = 0): Partial<StoredReservation> => {
    const option = hall.rentalOptions!.find((each) => each.name === name)!;
    return { ...rentalTerms(option, people, extraHours), ...paid() };
  };

  // Overrides the default `exclusive: true`. Open events don't count as shared in isShared, so
  // their slot shows as an event and not as one with spots left. `more` can replace any event
  // field, as the tennis class does with a maxCapacity of 4 instead of 12.
  const openTo = (description: string, going: [DemoPerson, string, number][], more: Partial<StoredEvent> = {}) => ({
    exclusive: false,
    isOpenEvent: true,
    event: {
      description,
      costType: 'NONE' as CostType,
      cost: 0,
      maxCapacity: 12,
      minCapacity: 0,
      registrationCutoffHours: 0,
      ownUnitParticipants: 1,
      registrantsPublic: true,
      style: 'classic',
      shareCode: newToken(),
      registrants: going.map(([person, unit, peopleCount]) => ({
        ...by(person, unit),
        peopleCount,
        since: clock.iso(),
      })),
      ...more,
    },
  });

  // PENDING rows take up their time just as ACTIVE ones do; REJECTED and CANCELLED ones don't. No
  // overlap check runs here, so a new row needs a time that is free, also after a shift from a
  // closed day.
  return [
    book('Sala de yoga', 0, ['07:00', '08:00'], { ...by('director', 'A-3A'), climate: 'LESS_COLD' }),
    book('Cancha de tenis', 0, ['09:00', '10:30'], by('neighbor', 'A-5A')),
    book('Sala de reuniones', 0, ['11:00', '13:00'], { userId: people.admin._id, forAdministration: true }),
    book('Terraza BBQ', 0, ['13:00', '17:00'], { ...by('twohomes', 'A-2D'), ...paid() }),
    book('Cancha de tenis', 0, ['17:30', '19:00'], by('resident', 'A-5B')),
    book('Salón de fiestas', 0, ['19:00', '23:00'], { ...by('treasurer', 'B-4D'), ...rental('Reunión familiar', 20) }),

    book('Cancha de tenis', 2, ['07:00', '08:00'], by('owner', 'A-5B')),
    book('Terraza BBQ', 3, ['12:00', '16:00'], { ...by('resident', 'A-5B'), ...paid() }),
    book('Sala de reuniones', 2, ['09:00', '10:00'], { unitId: units['B-2C']._id, unassigned: true }),

    // Three units share one slot.
    book('Sala de yoga', 2, ['17:00', '18:00'], { ...by('neighbor', 'A-5A'), exclusive: false, spots: 3 }),
    book('Sala de yoga', 2, ['17:00', '18:00'], { ...by('board', 'B-5A'), exclusive: false, spots: 2 }),
    book('Sala de yoga', 2, ['17:00', '18:00'], { ...by('privacy', 'B-1B'), exclusive: false, spots: 1 }),

    book('Salón de fiestas', 6, ['18:00', '23:00'], {
      ...by('owner', 'A-5B'),
      ...rental('Reunión familiar', 22, 1),
      status: 'PENDING',
    }),
    book('Salón de fiestas', 12, ['15:00', '21:00'], {
      ...by('neighbor', 'A-5A'),
      ...rental('Fiesta', 45),
      status: 'PENDING',
    }),
    book('Salón de fiestas', 9, ['12:00', '16:00'], {
      ...by('resident', 'A-5B'),
      ...rental('Reunión familiar', 15),
      status: 'REJECTED',
      rejectionReason: 'El comprobante no coincide con el monto.',
    }),
    book('Cancha de tenis', 1, ['18:00', '19:00'], {
      ...by('resident', 'A-5B'),
      status: 'CANCELLED',
      cancelledBy: people.resident._id,
      cancelledAt: clock.iso(),
      cancellationReason: '',
    }),
    book('Terraza BBQ', -2, ['12:00', '15:00'], {
      ...by('neighbor', 'A-5A'),
      ...paid(),
      status: 'CANCELLED',
      cancelledBy: people.neighbor._id,
      cancelledAt: clock.at(-2, '09:10'),
      cancellationReason: 'Se enfermó el cumpleañero.',
      lateCancellation: true,
    }),

    book('Sala de yoga', 1, ['18:00', '19:00'], {
      ...by('director', 'A-3A'),
      ...openTo('Yoga para todos', [
        ['neighbor', 'A-5A', 2],
        ['owner', 'A-5B', 1],
      ]),
    }),
    book('Sala de yoga', -1, ['18:00', '19:00'], {
      ...by('director', 'A-3A'),
      ...openTo('Respirar y estirar', [['owner', 'A-5B', 2]], { style: 'editorial' }),
    }),
    book('Cancha de tenis', 4, ['08:00', '09:30'], {
      ...by('neighbor', 'A-5A'),
      ...openTo('Clínica de tenis para principiantes', [['treasurer', 'B-4D', 1]], {
        style: 'poster',
        instructor: 'Milagros Sáenz',
        costType: 'PER_PERSON',
        cost: 12,
        maxCapacity: 4,
        notes: 'Trae tu raqueta. Hay tres para prestar.',
      }),
    }),
    book('Salón de fiestas', 15, ['18:00', '22:00'], {
      userId: people.admin._id,
      forAdministration: true,
      ...openTo('Noche de talentos del edificio', [], {
        style: 'neon',
        scriptTitle: 'Talentos',
        maxCapacity: 60,
        ownUnitParticipants: 0,
      }),
    }),
    book('Azotea', 2, ['17:00', '20:00'], { userId: people.twohomes._id, forAdministration: true }),
  ];
}

/** A year of past reservations, for the statistics. Weekends and December are busier. */
function lastYear(demo: Demo) {
  const { clock, people, units } = demo;
  const book = booker(demo);
  const spaces = ['Terraza BBQ', 'Cancha de tenis', 'Salón de fiestas', 'Sala de yoga', 'Sala de reuniones'];
  // Offsets run from -3 to -367, so they start just before the earliest one in thisWeek, -2.
  return Array.from({ length: 365 }, (_, at) => -3 - at).flatMap((day) => {
    // Noon UTC on the clock's date makes the UTC weekday and month those of that date, whatever
    // the machine's time zone.
    const date = new Date(`${clock.day(day)}T12:00:00Z`);
    // Sunday is 0 and Saturday is 6, the only weekdays that 6 divides without a remainder.
    const weekend = date.getUTCDay() % 6 === 0;
    // An ordinary weekday gets a booking only if its offset is a multiple of 3: -6 gives 1 and -7
    // gives 0. A December Saturday gives 3 + 1 = 4.
    const count = (weekend ? 3 : day % 3 ? 0 : 1) + (date.getUTCMonth() === 11 ? 1 : 0);
    // Each further space starts two hours later: 10:00 to 12:30, then 12:00 to 14:30. With a count
    // of 0 the slice is empty, and flatMap adds nothing for that day.
    return spaces.slice(0, count).map((space, at) =>
      book(space, day, [`${10 + at * 2}:00`, `${12 + at * 2}:30`], {
        userId: people.neighbor._id,
        unitId: units['A-5A']._id,
      }),
    );
  });
}
