import type { ClimateAc } from '../../../src/api/records';
import { onlyRole, table, type Routes, type Tools } from '../../domain';
import { spaceTable } from '../spaces/records';

export type StoredAc = ClimateAc & { _id: string; propertyId: string };

export const acTable = table<StoredAc>(({ building, store }) => {
  const spaces = store.table(spaceTable).of(building._id);
  const ac = (id: string, space: string, freeRun: boolean) => ({
    propertyId: building._id,
    id,
    name: `Aire: ${space}`,
    spaces: spaces.filter(({ name }) => name === space).map(({ _id, name }) => ({ id: _id, name })),
    config: {
      enabled: true,
      freeRun,
      preMinutes: 15,
      postMinutes: 0,
      targetTemp: 23,
      scheduleEnabled: false,
      schedules: [],
      hourlyOff: false,
    },
  });
  return [ac('ac-yoga', 'Sala de yoga', true), ac('ac-salon', 'Salón de fiestas', false)];
});

/** Whether whoever books an area chooses how cold it is. */
export const hasAir = ({ store }: Pick<Tools, 'store'>, spaceId: string) =>
  store
    .table(acTable)
    .all()
    .some(({ config, spaces }) => config?.enabled && spaces?.some(({ id }) => id === spaceId));

/** What air conditioners do by themselves, and for a while. */
export function climate({ store }: Tools): Routes {
  const conditioners = store.table(acTable);
  const areas = store.table(spaceTable);
  /** Areas are called what they are called now, and one that is gone is left out. */
  const show = (ac: StoredAc) => ({
    ...ac,
    spaces: ac.spaces.flatMap(({ id }) => {
      const space = areas.get(id);
      return space ? [{ id, name: space.name }] : [];
    }),
  });
  return {
    'GET /smart-home/climate': onlyRole(['ADMIN'], ({ user }) => ({
      acs: conditioners.of(user.propertyId).map(show),
    })),

    /** Those that anybody may switch on for a while. */
    'GET /smart-home/free-run': ({ user, query }) => {
      const acs = conditioners
        .of(user.propertyId)
        .filter((ac) => ac.config?.freeRun)
        .map(show);
      return query.summary ? { count: acs.length } : { acs };
    },
  };
}
