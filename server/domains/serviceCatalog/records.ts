import type { ServiceListing } from '@/api/serviceCatalog';
import { table, type Stored } from '../../domain';
import { demoServices } from './demo';

export type StoredService = Omit<Stored<ServiceListing>, 'propertyId' | 'status' | 'reports'> & {
  /** Missing for the operator's promotions, which are shown in all buildings. */
  propertyId?: string;
  createdBy: string;
  createdAt?: string;
  status: 'ACTIVE' | 'SUSPENDED';
  /** The reports since a manager last made it active. Once its poster has answered one, its author can add another. */
  reports: { by: string; reason: string; isAnswered?: boolean }[];
};
export const serviceTable = table<StoredService>(demoServices);
