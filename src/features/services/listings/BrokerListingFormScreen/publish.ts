import { brokerAPI } from '@/api/broker';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { isSame } from '@/kit/forms/useForm';
import { brokerStatusKey } from '../standing';
import { listingOf, type ListingValues } from './values';

/** Publishes the whole listing. After a lost answer, one that stands there as it was sent is published. */
export function publish(unitId: string, values: ListingValues): Promise<unknown> {
  const listing = listingOf(values);
  const isThere = async () => {
    const stored = await brokerAPI.getListing(unitId);
    return brokerStatusKey(stored) === 'active' && isSame({ ...stored, ...listing }, stored);
  };
  return brokerAPI.publish(unitId, listing).catch(afterLostAnswer(isThere));
}
