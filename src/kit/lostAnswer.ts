import { isRefusal, toAsyncDataError } from './asyncDataError';

/** So long a person waits to hear that something failed. */
const PATIENCE = 5000;

/**
 * After a failure without an answer, the server may have done it all the same. Asks it before the failure is told: what
 * `look` finds is the result after all. Nothing found, no line or a refusal: the failure stands.
 */
export async function afterLostAnswer<R>(failure: unknown, look: () => Promise<R | undefined>): Promise<R> {
  if (isRefusal(toAsyncDataError(failure))) throw failure;
  let giveUp = () => {};
  const tooLong = new Promise<undefined>((resolve) => (giveUp = () => resolve(undefined)));
  const clock = setTimeout(giveUp, PATIENCE);
  const found = await Promise.race([look().catch(() => undefined), tooLong]);
  clearTimeout(clock);
  if (found === undefined) throw failure;
  return found;
}
