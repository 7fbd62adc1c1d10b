import type { FilePart } from '@/api/multipart';
import type { ServiceFields, ServiceListing } from '@/api/serviceCatalog';
import type { ServiceCategory } from '@/api/serviceWords';
import { trimmed } from '@/kit/forms/useForm';

/** How long a promotion is shown: some months from now on, without an end, or as long as it was set before ("keep"). */
export type Until = 'keep' | 'indefinite' | '1m' | '3m' | '6m' | '12m';

interface ServiceForm {
  name: string;
  category: ServiceCategory | '';
  /** Kept while another category is chosen. */
  categoryOther: string;
  phone: string;
  email: string;
  website: string;
  address: string;
  comment: string;
  /** A new picture. */
  images: readonly FilePart[];
  promotional: boolean;
  until: Until;
}

export const formOf = (listing?: ServiceListing, forcePromo = false): ServiceForm => ({
  name: listing?.name ?? '',
  category: (listing?.category as ServiceCategory | undefined) ?? '',
  categoryOther: listing?.categoryOther ?? '',
  phone: listing?.phone ?? '',
  email: listing?.email ?? '',
  website: listing?.website ?? '',
  address: listing?.address ?? '',
  comment: listing?.comment ?? '',
  images: [],
  promotional: !!listing?.isPromotional || forcePromo,
  until: listing?.expiresAt ? 'keep' : 'indefinite',
});

/** Undefined leaves the stored end as it is, null is none. A day that the month lacks runs on into the next one. */
export function computeExpiresAt(until: Until, now = new Date()): string | null | undefined {
  if (until === 'keep') return undefined;
  if (until === 'indefinite') return null;
  const end = new Date(now);
  end.setMonth(end.getMonth() + parseInt(until, 10));
  return end.toISOString();
}

/** What is sent. Only the operator may send the fields of a promotion. */
export function fieldsOf(form: ServiceForm, isOperator: boolean): ServiceFields {
  const { images, promotional, until, categoryOther, category, ...texts } = trimmed(form);
  return {
    ...texts,
    category,
    categoryOther: category === 'OTRO' ? categoryOther : undefined,
    image: images[0],
    ...(isOperator && promotional && { isPromotional: true, expiresAt: computeExpiresAt(until) }),
  };
}
