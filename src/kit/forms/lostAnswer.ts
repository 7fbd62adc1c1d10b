import { fallBackTo, logSlip } from '@/config/log';
import { isRefusal, toAsyncDataError } from '../loading/asyncDataError';

/** How long, in ms, a person may be kept waiting before they hear of a failure. */
const PATIENCE = 5000;

/** Looks for what the server may have done. Undefined if that fails, or takes longer than `PATIENCE`. */
export async function lookBriefly<R>(look: () => Promise<R>): Promise<R | undefined> {
  let giveUp = () => {};
  const tooLong = new Promise<undefined>((resolve) => (giveUp = () => resolve(undefined)));
  const clock = setTimeout(giveUp, PATIENCE);
  const found = await Promise.race([look().catch(fallBackTo(undefined)), tooLong]);
  clearTimeout(clock);
  return found;
}

type Found<R> = Exclude<R, false | null | undefined | ''>;

/**
 * For the `catch` of a request: if it failed without a response, the server may have done it all the same. `look`
 * checks that, and what it finds is the result. If it finds nothing, or the server refused, the failure is rethrown.
 *
 *     recipesAPI.publish(id).catch(afterLostAnswer(async () => (await recipesAPI.getById(id)).recipe.isPublic));
 */
export const afterLostAnswer =
  <R>(look: () => Promise<R>) =>
  async (failure: unknown): Promise<Found<R>> => {
    if (isRefusal(toAsyncDataError(failure))) throw failure;
    logSlip(failure); // nothing else would log an error in our own code if the look-up succeeds
    const found = await lookBriefly(look);
    if (!found) throw failure;
    return found as Found<R>;
  };
