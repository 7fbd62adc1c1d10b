/*
 * Seeds two assemblies for the building, one convened and one in progress, and lists them by the
 * propertyId of the user who asks.
 */
import type { Assembly } from '../../src/api/records';
import { domain, HOUR, table, type Stored } from '../domain';

export type StoredAssembly = Stored<Assembly> & { propertyId: string; scheduledDate: string };

/**
 * The running one starts at the last full hour: at 19:42 UTC, that is 19:00.
 */
export const assemblyTable = table<StoredAssembly>(({ building, clock }) => [
  {
    propertyId: building._id,
    title: 'Asamblea ordinaria: presupuesto del próximo año',
    status: 'CONVENED',
    scheduledDate: clock.at(11, '19:00'),
  },
  {
    propertyId: building._id,
    title: 'Asamblea extraordinaria: bomba de agua',
    status: 'IN_PROGRESS',
    scheduledDate: new Date(Math.floor(clock.now() / HOUR) * HOUR).toISOString(),
  },
]);

export const assembly = domain(({ store }) => {
  const assemblies = store.table(assemblyTable);
  return {
    'GET /assemblies': ({ user }) => ({ assemblies: assemblies.of(user.propertyId) }),
  };
});
