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

/** What was sent without an answer, and when. */
const unanswered = new Map<string, number>();

/** So long somebody keeps trying; afterwards the same words mean something new. */
const TRIED_FOR = 10 * 60_000;
/** The device's clock and the server's differ a little. */
const CLOCKS_DIFFER_BY = 60_000;

/**
 * Creates something that must not stand there twice. When the answer got lost, it first looks for what arrived since
 * the first try began: at once, and again before the next try, also one from a screen opened anew. `what` tells it from
 * everything else that is sent: "package A-5B Amazon".
 */
export async function sendOnce<R>(
  what: string,
  send: () => Promise<R>,
  findSince: (time: number) => Promise<R | undefined>,
): Promise<R> {
  const now = Date.now();
  const before = unanswered.get(what) ?? -Infinity;
  const began = now - before < TRIED_FOR ? before : now;
  const look = () => findSince(began - CLOCKS_DIFFER_BY);
  let result = began === now ? undefined : await look();
  try {
    result ??= await send();
  } catch (failure) {
    if (!isRefusal(toAsyncDataError(failure))) unanswered.set(what, began);
    result = await afterLostAnswer(failure, look);
  }
  unanswered.delete(what);
  return result;
}
