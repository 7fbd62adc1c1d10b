import type { LocalServer } from '../../server/app';
import { visitTable } from '../../server/domains/visits';

/** That many more visits expected today: "Visitante 1" and so on. */
export function expectVisits({ store, clock, building, people, units }: LocalServer, count: number) {
  const visits = store.table(visitTable);
  for (let at = 1; at <= count; at++) {
    // `at` minutes after the epoch, cut down to hours and minutes in UTC: 1 gives 00:01 and 75
    // gives 01:15. From 1440 on, the times start again at 00:00.
    visits.add({
      visitType: 'VISIT',
      status: 'PENDING',
      expectedDate: clock.at(0, new Date(at * 60_000).toISOString().slice(11, 16)),
      visitors: [{ name: `Visitante ${at}`, document: `8-100-${at}` }],
      unitId: units['A-5B']._id,
      createdBy: people.resident._id,
      propertyId: building._id,
    });
  }
}
