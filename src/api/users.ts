import { del, get, patch, path, post } from './client';
import type { UserStatus } from './enums';
import type { User } from './records';

export interface UserFields {
  email?: string;
  firstName?: string;
  lastName?: string;
  phone?: string;
  isActive?: boolean;
  canMakeReservations?: boolean;
  isBoardMember?: boolean;
  isTenant?: boolean;
  acceptsResidentMessages?: boolean;
  unitIds?: string[];
}

export const usersAPI = {
  getAll: (query?: { status?: UserStatus }) => get<{ users?: User[] }>('/users', query),
  /** Marks the notices of bounced e-mails as seen. */
  ackBounced: () => post('/users/bounced/ack'),
  getById: (id: string) => get<{ user: User }>(path`/users/${id}`),
  /** `resent`: the e-mail that went out again to a changed address. */
  update: (id: string, fields: UserFields) => patch<{ resent?: 'activation' | 'welcome' }>(path`/users/${id}`, fields),
  /** Removes one membership, else the link to one unit, else the user. */
  delete: (id: string, membershipId?: string, unitId?: string) =>
    del(path`/users/${id}`, membershipId ? { membershipId } : { unitId }),
  removeFromProperty: (id: string) => del(path`/users/${id}`, { scope: 'property' }),
};
