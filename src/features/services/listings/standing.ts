import type { BrokerListing } from '@/api/broker';
import type { NameIn } from '@/i18n/text';
import type { Tone } from '@/kit/values/status';

export type ListingStatus = NameIn<'broker', 'status'>;

export const BROKER_STATUS_VARIANT: Record<ListingStatus, Tone> = {
  none: 'neutral',
  active: 'success',
  paused: 'warning',
  withdrawn: 'neutral',
};

/** The status that is shown. What the listing service still prepares or reviews counts as active. */
export function brokerStatusKey(listing?: Pick<BrokerListing, 'status'> | null): ListingStatus {
  if (!listing) return 'none';
  const { status } = listing;
  return status === 'paused' || status === 'withdrawn' ? status : 'active';
}
