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
 * Logs a failure that the user needn't be told of. Of an HTTP error only the message: the error itself holds the whole
 * request, with the token and, at the sign-in, the password.
 */
export function logFailure(prefix: string, failure: unknown) {
  if (isHttpFailure(failure)) console.warn(prefix, (failure as Error).message);
  else if (isNew(failure)) console.warn(prefix, failure);
}

/**
 * Logs a bug in our own code, with its stack; failed requests are ignored. Call it wherever any kind of error is
 * caught: a bug would otherwise look like a bad connection, and leave no trace. `load().catch(logSlip)`
 */
export function logSlip(failure: unknown): void {
  // An error that was reworded for the user says less than its cause.
  const { cause = failure } = (failure ?? {}) as { cause?: unknown };
  if (!isHttpFailure(failure) && !isHttpFailure(cause) && isNew(cause)) console.error(cause);
}

/** For data that a screen can do without: `recipesAPI.count().catch(fallBackTo(0))`. */
export const fallBackTo =
  <T>(value: T) =>
  (failure: unknown): T => {
    logSlip(failure);
    return value;
  };
