/*
 * Supplies the demo building's frequent visitors: one with weekday hours, one with permanent
 * access, one switched off and one who comes at night until a last valid day. A small builder
 * fills in what they share, and each record overrides the rest. Dates come from the demo's clock,
 * so they keep their distance from its present day.
 */
import type { Demo } from '../../demo';
import type { New } from '../../domain';
import { newFrequentPass } from '../../passes';
import type { StoredFrequentVisitor } from '.';

export function demoFrequentVisitors({ building, people, units, clock }: Demo): New<StoredFrequentVisitor>[] {
  const week = (days: number[], startTime: string, endTime: string) =>
    days.map((dayOfWeek) => ({ dayOfWeek, startTime, endTime }));
  // `fields` is spread last so that it wins over the defaults. A record that changes `unitId` must
  // change `createdBy` with it, since access depends on that person still belonging to the unit.
  const visitor = (fields: Partial<StoredFrequentVisitor> & { name: string }): New<StoredFrequentVisitor> => ({
    accessType: 'PERMANENT',
    schedule: [],
    isActive: true,
    accessCount: 0,
    pass: newFrequentPass(),
    unitId: units['A-5B']._id,
    createdBy: people.resident._id,
    propertyId: building._id,
    ...fields,
  });
  return [
    visitor({
      name: 'Rosa Caballero',
      document: '4-211-908',
      phone: '6550-3417',
      relationship: 'Empleada doméstica',
      accessType: 'SCHEDULED',
      schedule: week([1, 2, 3, 4, 5], '07:00', '16:00'),
      accessCount: 42,
      lastAccessAt: clock.at(-1, '07:04'),
    }),
    visitor({
      name: 'Marcos Ríos',
      relationship: 'Familiar',
      accessCount: 11,
      lastAccessAt: clock.at(-3, '19:40'),
      lastAccessPlate: 'DF3308',
    }),
    visitor({ name: 'Yariela Moreno', relationship: 'Tutor', isActive: false, accessCount: 3 }),
    visitor({
      name: 'Nereida Ibarra',
      document: '9-118-2205',
      relationship: 'Enfermero/a',
      note: 'Cuida de noche',
      accessType: 'SCHEDULED',
      schedule: week([1, 4], '22:00', '06:00'),
      validUntil: clock.day(60),
      unitId: units['A-5A']._id,
      createdBy: people.neighbor._id,
    }),
  ];
}
