/*
 * Builds sample visits for one building, dated relative to the clock it is given, so that they
 * stay recent whenever they are made. One helper fills in a complete visit hosted by the resident,
 * and a second one builds on it for visits whose people are in. Small sets of fields are then
 * spread over these defaults to give a visit another host, unit or state, so the order of
 * spreading decides what is stored.
 */
import type { VisitStatus, VisitType } from '@/api/enums';
import type { Visitor } from '@/api/visits';
import type { Demo } from '../../demo';
import { HOUR, later, type New } from '../../domain';
import { newPass } from '../../passes';
import type { StoredVisit } from './records';

const person = (name: string, more: Partial<Visitor> = {}): Visitor => ({ name, ...more });

/** Today's visits in every state, and some of the days before and after. */
export function demoVisits(demo: Demo): New<StoredVisit>[] {
  const { building, people, units, clock } = demo;

  // `more` is spread last and wins over the defaults, even where its value is undefined: that is
  // how a visit loses its host or unit. For `createdAt`, a visit announced for two hours ago gives
  // min(-2 h, 0) - 3 h, so five hours ago; one for tomorrow gives 0 - 3 h, so three hours ago and
  // not in the future.
  const visit = (
    visitType: VisitType,
    status: VisitStatus,
    expectedDate: string,
    visitors: Visitor[],
    more: Partial<StoredVisit> = {},
  ): New<StoredVisit> => {
    const host = more.userId ?? people.resident._id;
    return {
      propertyId: building._id,
      visitType,
      status,
      expectedDate,
      visitors,
      qrToken: newPass(),
      unitId: units['A-5B']._id,
      userId: host,
      createdBy: host,
      // Guards register unannounced visitors when they arrive.
      createdAt: more.isWalkIn
        ? expectedDate
        : clock.iso(Math.min(Date.parse(expectedDate) - clock.now(), 0) - 3 * HOUR),
      ...more,
    };
  };
  /** A visit whose people have all arrived, ten minutes late. */
  const arrived = (
    visitType: VisitType,
    expectedDate: string,
    visitors: Visitor[],
    more: Partial<StoredVisit> = {},
  ) => {
    const arrivedAt = later(expectedDate, 10);
    const all = visitors.map((each) => ({ ...each, arrived: true, arrivedAt }));
    return visit(visitType, 'CHECKED_IN', expectedDate, all, {
      checkedInAt: arrivedAt,
      checkedInBy: people.guard._id,
      ...more,
    });
  };
  // `userId` must be present as undefined: without the key, the default host would stay and the
  // visit would look as if the resident had answered it.
  const atGate = { isWalkIn: true, createdBy: people.guard._id, userId: undefined };
  const neighbor = { userId: people.neighbor._id, unitId: units['A-5A']._id };
  const owner = { userId: people.owner._id };
  const director = { userId: people.director._id, unitId: units['A-3A']._id };
  // A departure keeps the visit out of the overdue cars, even with a plate and a long stay.
  const gone = { departedAt: clock.iso(-HOUR) };

  // The first visit has a plate, no departure and an arrival 6 h 50 min ago, so its car is overdue
  // wherever the limit is shorter. The dinner has one of three people in: it stays PENDING with
  // `checkedInAt` set, just as a partial check-in leaves it.
  const today = [
    arrived('PROVIDER', clock.iso(-7 * HOUR), [person('Técnicos Aire Frío', { document: '8-442-1087' })], {
      ...director,
      plate: 'CM4821',
      note: 'Mantenimiento del aire acondicionado',
    }),
    arrived('DELIVERY', clock.iso(-2 * HOUR), [person('Mensajero de farmacia')], neighbor),
    visit(
      'VISIT',
      'PENDING',
      clock.at(0, '19:00'),
      [
        person('Jonathan Sucre', { document: '8-801-334', arrived: true, arrivedAt: clock.iso(-HOUR / 2) }),
        person('Melissa Sucre'),
        person('Tomás Sucre'),
      ],
      { ...owner, note: 'Cena familiar', checkedInAt: clock.iso(-HOUR / 2), checkedInBy: people.guard._id },
    ),
    visit('VISIT', 'PENDING', clock.at(0, '20:00'), [person('Gabriela Montenegro', { phone: '+507 6677-1020' })], {
      note: 'Dejar pasar al estacionamiento de visitas',
    }),
    visit('VISIT', 'AWAITING_VALIDATION', clock.iso(), [person('Ricardo Tejada', { document: '8-734-1190' })], atGate),
    visit('PROVIDER', 'PENDING', clock.iso(), [person('Ascensores del Istmo', { document: 'N-20-614' })], {
      ...atGate,
      unitId: undefined,
      forAdministration: true,
    }),
  ];
  const around = [
    visit('VISIT', 'PENDING', clock.at(1, '15:30'), [person('Elena Barragán'), person('Óscar Barragán')]),
    visit('DELIVERY', 'PENDING', clock.at(3, '10:00'), [person('Mueblería Centenario')], owner),
    arrived('VISIT', clock.at(-1, '18:00'), [person('José Ángel Pinzón', { plate: 'EA7710' })], gone),
    visit('PROVIDER', 'EXPIRED', clock.at(-2, '09:00'), [person('Plomería Rápida')]),
    visit('VISIT', 'CANCELLED', clock.at(-2, '21:15'), [person('Vendedor de enciclopedias')], atGate),
    arrived('VISIT', clock.at(-9, '12:00'), [person('Abuela Carmen'), person('Tío Rubén')]),
    arrived('PROVIDER', clock.at(-24, '08:30'), [person('Fumigadora Canal')], {
      ...neighbor,
      plate: 'CB1029',
      ...gone,
    }),
  ];
  return [...today, ...around];
}
