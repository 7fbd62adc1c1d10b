import { fallBackTo, logSlip } from '@/config/log';
import { isRefusal, toAsyncDataError } from '../loading/asyncDataError';

/** So long a person waits to hear that something failed. */
const PATIENCE = 5000;

/** Looks for what the server may have done, no longer than a person waits to hear of it. */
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
 * After a failure without an answer, the server may have done it all the same. Asks it before the failure is told: what
 * `look` finds is the result after all. Nothing found, no line or a refusal: the failure stands.
 *
 *     recipesAPI.publish(id).catch(afterLostAnswer(async () => (await recipesAPI.getById(id)).recipe.isPublic));
 */
export const afterLostAnswer =
  <R>(look: () => Promise<R>) =>
  async (failure: unknown): Promise<Found<R>> => {
    if (isRefusal(toAsyncDataError(failure))) throw failure;
    logSlip(failure); // should it have been done all the same, nobody else hears of it
    const found = await lookBriefly(look);
    if (!found) throw failure;
    return found as Found<R>;
  };
