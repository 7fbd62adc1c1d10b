import { del, get, path, post, put, SLOW } from './client';
import { Multipart, type FilePart } from './multipart';
import type { Property, Ref, Unit } from './records';

export interface BrokerPhoto {
  url: string;
  /** The cover. */
  isPrimary?: boolean;
}

/** A unit offered for sale or rent on the listing service. */
export interface ListingFields {
  operation: 'sale' | 'rent' | 'sale_and_rent';
  availableFrom?: string;
  pricing: {
    currency: string;
    salePrice?: number;
    rentPrice?: number;
    rentPeriod?: string;
    minimumLeaseMonths?: number;
    maintenanceFee?: number;
    negotiable?: boolean;
  };
  unit: {
    propertyType: string;
    bedrooms?: number;
    bathrooms?: number;
    halfBathrooms?: number;
    parkingSpaces?: number;
    builtArea?: { value: number; unit: 'm2' };
    features: string[];
    petsAllowed?: boolean;
    showExactAddress?: boolean;
    cadastralNumber?: string;
  };
  building: {
    location?: { latitude: number; longitude: number };
    amenities: string[];
    yearBuilt?: number;
    neighborhood?: string;
    province?: string;
    postalCode?: string;
  };
  content: {
    language: string;
    title: string;
    description: string;
    summary?: string;
    highlights: string[];
  };
  showing: { contactName: string; contactPhone: string; notes?: string };
  media: { photos: BrokerPhoto[] };
}

/** The owner's account with the listing service. */
export interface OwnerActivation {
  /** "pending_activation" while it waits for the owner to activate it at `url`. */
  status: string;
  url?: string;
}

export interface BrokerListing extends ListingFields {
  /** "active", "paused" or "withdrawn". */
  status?: string;
  broker?: {
    url?: string;
    stats?: { views?: number; inquiries?: number; favorites?: number };
    ownerActivation?: OwnerActivation;
  };
}

/** A unit that its owner may list. */
export interface BrokerUnitItem {
  unit: Unit;
  property?: Ref<Property>;
  listing?: BrokerListing | null;
}

/** What is known of a unit before anything is filled in. */
export interface ListingPrefill {
  prefill: {
    unit?: { builtArea?: number; maintenanceFee?: number };
    building?: Partial<ListingFields['building']>;
    content?: Partial<ListingFields['content']>;
  };
  source?: string;
}

/** Listings go by their unit's id. */
export const brokerAPI = {
  /** Whether listings are offered here; never fails. */
  enabled: async () => {
    try {
      return Boolean((await get<{ enabled?: boolean }>('/broker/enabled')).enabled);
    } catch {
      return false;
    }
  },
  myListings: async () => (await get<{ items?: BrokerUnitItem[] }>('/broker/my-listings')).items ?? [],
  /** Null where the unit has none. */
  getListing: async (unitId: string) =>
    (await get<{ listing?: BrokerListing }>(path`/broker/listings/${unitId}`)).listing ?? null,
  prefill: (unitId: string) => get<ListingPrefill>(path`/broker/listings/${unitId}/prefill`, undefined, SLOW),
  describe: (unitId: string, listing: ListingFields) =>
    post<{ description: string }>(path`/broker/listings/${unitId}/describe`, listing, SLOW),
  publish: (unitId: string, listing: ListingFields) =>
    put(path`/broker/listings/${unitId}`, { consent: true, ...listing }, SLOW),
  pause: (unitId: string) => post(path`/broker/listings/${unitId}/pause`),
  resume: (unitId: string) => post(path`/broker/listings/${unitId}/resume`),
  withdraw: (unitId: string) => del(path`/broker/listings/${unitId}`),
  uploadPhotos: async (unitId: string, photos: FilePart[]) =>
    (await post<{ photos: BrokerPhoto[] }>(path`/broker/listings/${unitId}/photos`, new Multipart({ photos }))).photos,
  activationLink: async (unitId: string) =>
    (await post<{ ownerActivation: OwnerActivation }>(path`/broker/listings/${unitId}/activation-link`))
      .ownerActivation,
};
