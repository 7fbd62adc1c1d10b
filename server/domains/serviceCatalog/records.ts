import type { ServiceListing } from '@/api/serviceCatalog';
import { table, type Stored } from '../../domain';
import { demoServices } from './demo';

export type StoredService = Omit<Stored<ServiceListing>, 'propertyId' | 'status' | 'reports'> & {
  /** Absent for what the operator publishes without looking at a building. */
  propertyId?: string;
  createdBy: string;
  createdAt?: string;
  status: 'ACTIVE' | 'SUSPENDED';
  /** Since a manager last put it right. Whoever's report its poster has answered by then may report it again. */
  reports: { by: string; reason: string; isAnswered?: boolean }[];
};
export const serviceTable = table<StoredService>(demoServices);
