import { brokerAPI } from '@/api/broker';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { isSame } from '@/kit/forms/useForm';
import { brokerStatusKey } from '../standing';
import { listingOf, type ListingValues } from './values';

/** Publishes the listing. After a lost response, it is published if the server has it as it was sent. */
export function publish(unitId: string, values: ListingValues): Promise<unknown> {
  const listing = listingOf(values);
  const isThere = async () => {
    const stored = await brokerAPI.getListing(unitId);
    return brokerStatusKey(stored) === 'active' && isSame({ ...stored, ...listing }, stored);
  };
  return brokerAPI.publish(unitId, listing).catch(afterLostAnswer(isThere));
}
