/*
 * Reads and changes the service offers of neighbours. Creating and updating share one form
 * builder, so both send the same fields in the same way. Most calls take the offer or the list out
 * of the server's wrapper, so that callers get plain records, and a missing list becomes an empty
 * one.
 */
import { del, get, patch, path, post } from './client';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Property, Ref, UserRef } from './records';

/** A neighbour's service offer. */
export interface ServiceListing {
  _id: string;
  name: string;
  category: string;
  /** Shown instead of the category "OTRO". */
  categoryOther?: string;
  phone?: string;
  email?: string;
  website?: string;
  address?: string;
  comment?: string;
  /**
   * The stored picture is known by its URL, while `ServiceFields` takes a newly picked file; the
   * two can't be swapped when an offer is edited.
   */
  image?: { url: string } | null;
  isPromotional?: boolean;
  expiresAt?: string | null;
  createdBy?: Ref<UserRef>;
  propertyId?: Ref<Property>;
  /** "ACTIVE", or "SUSPENDED" once a neighbour has reported it. */
  status?: string;
  /** Why they did. Only those who may edit the offer receive it. */
  reports?: { reason?: string }[];
}

export interface ServiceFields {
  name: string;
  category: string;
  categoryOther?: string;
  phone: string;
  email?: string;
  website?: string;
  address?: string;
  comment?: string;
  isPromotional?: boolean;
  /** An instant, null for no end, absent to leave it as it is. */
  expiresAt?: string | null;
  /** A new picture. */
  image?: PickedFile | null;
}

function buildServiceForm({ image, categoryOther, isPromotional, expiresAt, ...fields }: ServiceFields) {
  // Fields are named one by one here and in the form below, so a new one in `ServiceFields` isn't
  // sent until it is added to both.
  const { name, category, phone, email, website, address, comment } = fields;
  // An `expiresAt` of null turns into an empty text, which keeps "no end" apart from undefined,
  // "leave it as it is". A date such as "2030-01-31T00:00:00Z" goes in unchanged.
  const form = new Multipart({
    name,
    category,
    categoryOther: categoryOther || undefined,
    phone,
    email,
    website,
    address,
    comment,
    isPromotional: isPromotional || undefined,
    expiresAt: expiresAt === null ? '' : expiresAt,
  });
  return image ? appendUpload(form, 'image', image, 'service.jpg') : form;
}

type One = { listing: ServiceListing };
type Many = { listings?: ServiceListing[] };
interface Query {
  category?: string;
  promotional?: 'true';
  status?: 'SUSPENDED';
}

export const serviceCatalogAPI = {
  list: async (query?: Query) => (await get<Many>('/service-catalog', query)).listings ?? [],
  // The inner `get` is the imported request function: a property's name doesn't shadow it.
  get: async (id: string) => (await get<One>(path`/service-catalog/${id}`)).listing,
  /** Of all buildings. */
  allNeighbors: async (query?: { propertyId?: string; category?: string }) =>
    (await get<Many>('/service-catalog/all', query)).listings ?? [],
  create: async (fields: ServiceFields) => (await post<One>('/service-catalog', buildServiceForm(fields))).listing,
  // Name, category and phone are required even if only another field changes, so pass the current
  // values along.
  update: async (id: string, fields: ServiceFields) =>
    (await patch<One>(path`/service-catalog/${id}`, buildServiceForm(fields))).listing,
  report: (id: string, reason?: string) => post(path`/service-catalog/${id}/report`, { reason }),
  setStatus: async (id: string, status: 'ACTIVE' | 'SUSPENDED') =>
    (await patch<One>(path`/service-catalog/${id}/status`, { status })).listing,
  remove: (id: string) => del(path`/service-catalog/${id}`),
};
