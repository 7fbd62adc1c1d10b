import type { ListingFields } from '@/api/broker';
import { table } from '../../domain';
import { demoAccounts, demoListings } from './demo';

/** What an owner published of a unit; there is one per unit. */
export interface StoredListing {
  _id: string;
  /** When it was last published. */
  createdAt?: string;
  propertyId: string;
  unitId: string;
  status: 'active' | 'paused' | 'withdrawn';
  /** Every publication replaces all of them. */
  fields: ListingFields;
  /** Of its public address. */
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
  /** Of the address that activates it: whoever has it holds the account. */
  token: string;
}
export const listingAccountTable = table<ListingAccount>(demoAccounts);
