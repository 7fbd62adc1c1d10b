/*
 * Lists, adds, changes and removes the building's service providers, each kept with its contacts.
 */
import { del, get, patch, path, post } from './client';

export interface ProviderContact {
  name: string;
  phone: string;
  email: string;
}

export interface Provider {
  _id: string;
  name: string;
  service: string;
  hasContract: boolean;
  periodicity: string;
  contacts: ProviderContact[];
  notes: string;
}

/**
 * No member is optional, so an update also carries the contacts and notes that didn't change.
 */
export type ProviderFields = Omit<Provider, '_id'>;

export const providersAPI = {
  list: () => get<{ providers?: Provider[] }>('/providers'),
  create: (fields: ProviderFields) => post('/providers', fields),
  update: (id: string, fields: ProviderFields) => patch(path`/providers/${id}`, fields),
  remove: (id: string) => del(path`/providers/${id}`),
};
