/*
 * Typed wrappers around the REST calls for a building's units; ids enter the address through the
 * `path` tag, and the lists in the answers are optional, so callers must cope with their absence.
 */
import { del, get, patch, path, post, SLOW } from './client';
import type { UserRole } from './enums';
import type { Unit } from './records';

/** An owner or resident of a unit. */
export interface UnitMember {
  _id: string;
  firstName: string;
  lastName: string;
  role: UserRole;
  isTenant?: boolean;
  isActive?: boolean;
  email?: string;
  phone?: string;
  membershipId?: string;
  otherUnitsCount?: number;
}

export interface UnitRules {
  floorFrom: number;
  floorTo: number;
  towers: string[];
  models: string[];
}

export const unitsAPI = {
  getAll: () => get<{ units?: Unit[] }>('/units'),
  getById: (id: string) => get<{ unit: Unit }>(path`/units/${id}`),
  getMembers: (id: string) => get<{ members?: UnitMember[] }>(path`/units/${id}/members`),
  // One request carries all the rules and gets the client's SLOW setting. The answer counts
  // skipped units apart from created ones.
  bulkCreate: (body: { building?: string; rules: UnitRules[] }) =>
    post<{ created: number; skipped: number; total: number }>('/units/bulk', body, SLOW),
  update: (id: string, fields: { area?: number; maintenanceFee?: number }) => patch(path`/units/${id}`, fields),
  delete: (id: string) => del(path`/units/${id}`),
};
