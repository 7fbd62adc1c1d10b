/*
 * Declares the assembly table with two demo records and the route that answers with the records of
 * the caller's own property.
 */
import type { Assembly } from '../src/api/records';
import { domain, HOUR, table } from './domain';

export type StoredAssembly = Assembly & { propertyId: string; scheduledDate: string };

/**
 * The second date is the current hour rounded down, so at 14:37 the running assembly shows 14:00.
 */
export const assemblyTable = table<StoredAssembly>('assemblies', ({ building, clock }) => [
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

export const assemblies = domain(({ store }) => ({
  'GET /assemblies': ({ user }) => ({ assemblies: store.table(assemblyTable).of(user.propertyId) }),
}));
