import type { Routes, Tools } from '../../domain';
import { assemblyTable } from './records';

/** The assemblies themselves: from the draft to the end. */
export function meetings({ store }: Tools): Routes {
  const assemblies = store.table(assemblyTable);
  return {
    'GET /assemblies': ({ user }) => ({ assemblies: assemblies.of(user.propertyId) }),
    'GET /assemblies/:id': ({ user, params }) => ({ assembly: assemblies.need(params.id, user) }),
  };
}
