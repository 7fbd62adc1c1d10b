import type { ServiceListing } from '../../../src/api/records';
import type { Stored } from '../../domain';

export type StoredService = Omit<Stored<ServiceListing>, 'propertyId' | 'status' | 'reports'> & {
  /** Absent for what the operator publishes without looking at a building. */
  propertyId?: string;
  createdBy: string;
  createdAt?: string;
  status: 'ACTIVE' | 'SUSPENDED';
  /** Since it was last put right. */
  reports: { by: string; reason: string }[];
};
