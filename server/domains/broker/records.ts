import type { ListingFields } from '@/api/broker';
import { table } from '../../domain';
import { demoAccounts, demoListings } from './demo';

/** The listing of a unit, which has at most one. */
export interface StoredListing {
  _id: string;
  /** When it was last published. */
  createdAt?: string;
  propertyId: string;
  unitId: string;
  status: 'active' | 'paused' | 'withdrawn';
  fields: ListingFields;
  /** Part of its public address. */
  token: string;
  views: number;
  favorites: number;
  inquiries: number;
}
export const listingTable = table<StoredListing>(demoListings);

/** An owner's account with the listing service, made with the first publication. */
export interface ListingAccount {
  _id: string;
  userId: string;
  status: 'pending_activation' | 'active';
  /** Part of the link that activates it: whoever has the link can take over the account. */
  token: string;
}
export const listingAccountTable = table<ListingAccount>(demoAccounts);
