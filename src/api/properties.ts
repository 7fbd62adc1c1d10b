/*
 * Calls for the buildings themselves and for the people attached to them. Building records live
 * under one path, while their users and administrators are reached through paths that name the
 * building's id.
 */
import { del, get, patch, path, post } from './client';
import type { UserRole } from './enums';
import type { Property, User } from './records';

/**
 * Each member is optional, so an update can carry a single change. `_id` is left out because it
 * goes in the path.
 */
export type PropertyFields = Partial<Omit<Property, '_id'>>;

export interface AdminFields {
  email: string;
  password: string;
  firstName: string;
  lastName: string;
  phone: string;
}

export const propertiesAPI = {
  getAll: () => get<{ properties?: Property[] }>('/properties'),
  getById: (id: string) => get<{ property: Property }>(path`/properties/${id}`),
  getMy: () => get<{ property: Property }>('/properties/my-property'),
  // The intersection makes `name` compulsory again, though PropertyFields leaves it optional.
  create: (fields: PropertyFields & { name: string }) => post<{ property: Property }>('/properties', fields),
  /** Send only what the screen owns: the server keeps the rest, also within `settings`. */
  update: (id: string, fields: PropertyFields) => patch<{ property: Property }>(path`/properties/${id}`, fields),
  delete: (id: string) => del(path`/properties/${id}`),
  /** `rotate` voids the old link. */
  generateRegistrationLink: (id: string, rotate = false) =>
    post<{ url: string }>(path`/properties/${id}/registration-link`, { rotate }),

  // Without a role the query names none, so the answer isn't narrowed by this call.
  getUsersByProperty: (propertyId: string, role?: UserRole) =>
    get<{ users?: User[] }>(path`/users/property/${propertyId}`, { role }),
  /** `hadAccount`: they keep their own password, and the one sent is nobody's. */
  createAdminForProperty: (propertyId: string, fields: AdminFields) =>
    post<{ hadAccount?: boolean }>(path`/auth/property/${propertyId}/admin`, fields),
  deleteUserFromProperty: (propertyId: string, userId: string) =>
    del<{ accountDeleted?: boolean }>(path`/users/property/${propertyId}/user/${userId}`),
  setSupervisor: (propertyId: string, userId: string, isSupervisor: boolean) =>
    patch(path`/users/property/${propertyId}/user/${userId}/supervisor`, { isSupervisor }),
};
