import { isHttpFailure } from './failures';

const logged = new WeakSet<object>();

/** False for a failure that was logged already: the same one may be caught, and thrown again, in several places. */
function isNew(failure: unknown): boolean {
  if (typeof failure !== 'object' || failure === null) return true;
  if (logged.has(failure)) return false;
  logged.add(failure);
  return true;
}

/**
 * Writes down a failure that nobody needs to be told of. Of an HTTP error only the message: it holds the whole request,
 * with the token and, at sign-in, the password.
 */
export function logFailure(prefix: string, failure: unknown) {
  if (isHttpFailure(failure)) console.warn(prefix, (failure as Error).message);
  else if (isNew(failure)) console.warn(prefix, failure);
}

/**
 * Writes down what is no HTTP failure, with its stack. Whoever catches failures of any kind calls it: a slip in our own
 * code would otherwise look like a bad connection, and leave no trace. `load().catch(logSlip)`
 */
export function logSlip(failure: unknown): void {
  // One that was put into words for the person says less than what it was made from.
  const { cause = failure } = (failure ?? {}) as { cause?: unknown };
  if (!isHttpFailure(failure) && !isHttpFailure(cause) && isNew(cause)) console.error(cause);
}

/** For what a page can do without: `recipesAPI.count().catch(fallBackTo(0))`. */
export const fallBackTo =
  <T>(value: T) =>
  (failure: unknown): T => {
    logSlip(failure);
    return value;
  };
