import type { ServiceListing } from '@/api/serviceCatalog';
import { table, type Stored } from '../../domain';
import { demoServices } from './demo';

export type StoredService = Omit<Stored<ServiceListing>, 'propertyId' | 'status' | 'reports'> & {
  /** Absent for what the operator publishes without looking at a building. */
  propertyId?: string;
  createdBy: string;
  createdAt?: string;
  status: 'ACTIVE' | 'SUSPENDED';
  /** Since it was last put right. */
  reports: { by: string; reason: string }[];
};
export const serviceTable = table<StoredService>(demoServices);
