import { isRefusal, toAsyncDataError } from '../../../kit/asyncDataError';

/** What was sent without an answer, and when. The server may have it all the same. */
const unanswered = new Map<string, number>();

/** So long somebody at the gate keeps trying; afterwards the same words mean somebody's next coming. */
const TRIED_FOR = 10 * 60_000;
/** The device's clock and the server's differ a little. */
const CLOCKS_DIFFER_BY = 60_000;

/**
 * Sends something that must not arrive twice. When the connection broke in the middle, the next attempt, also one from
 * a screen opened anew, first looks for what arrived since the last one began.
 */
export async function sendOnce<R>(
  what: string,
  send: () => Promise<R>,
  findSince: (time: number) => Promise<R | undefined>,
): Promise<R> {
  const now = Date.now();
  const before = unanswered.get(what) ?? -Infinity;
  const began = now - before < TRIED_FOR ? before : now;
  let result = began === now ? undefined : await findSince(began - CLOCKS_DIFFER_BY);
  try {
    result ??= await send();
  } catch (error) {
    if (!isRefusal(toAsyncDataError(error))) unanswered.set(what, began);
    throw error;
  }
  unanswered.delete(what);
  return result;
}
