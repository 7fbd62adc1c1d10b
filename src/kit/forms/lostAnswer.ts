import { watchSession } from '@/api/client';
import { fallBackTo, logSlip } from '@/config/log';
import { isRefusal, toAsyncDataError } from '../loading/asyncDataError';

/** How long, in ms, a person may be kept waiting before they hear of a failure. */
const PATIENCE = 5000;

/** What comes within `PATIENCE`; undefined if nothing does. */
async function briefly<R>(coming: Promise<R>): Promise<R | undefined> {
  let giveUp = () => {};
  const tooLong = new Promise<undefined>((resolve) => (giveUp = () => resolve(undefined)));
  const clock = setTimeout(giveUp, PATIENCE);
  try {
    return await Promise.race([coming, tooLong]);
  } finally {
    clearTimeout(clock);
  }
}

/** Looks for what the server may have done. Undefined if that fails, or takes longer than `PATIENCE`. */
export const lookBriefly = <R>(look: () => Promise<R>) => briefly(look().catch(fallBackTo(undefined)));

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

/**
 * Uploads a file in place of a stored one, and returns the record that names it. If the answer gets lost, it has arrived
 * if `read` finds another file there than before.
 */
export async function replaceFile<R extends object>(
  upload: () => Promise<R | undefined>,
  read: () => Promise<R | undefined>,
  fileOf: (record?: R) => string | null | undefined,
): Promise<R | undefined> {
  const former = fileOf(await read());
  const look = async () => {
    const now = await read();
    return fileOf(now) && fileOf(now) !== former ? now : undefined;
  };
  return (await upload().catch(afterLostAnswer(look))) ?? lookBriefly(read);
}

/**
 * For the `catch` of a request that does the same twice as once: sends it again if no answer came at all. An action that
 * is `repeatable` does this by itself. Whoever has signed in meanwhile isn't made to do it.
 */
export const onceMore = <R>(send: () => Promise<R>) => {
  const session = watchSession();
  return async (failure: unknown): Promise<R> => {
    if (toAsyncDataError(failure).kind !== 'network' || !session.isSame()) throw failure;
    const second = await briefly(send().then((result) => ({ result })));
    if (!second) throw failure;
    return second.result;
  };
};
