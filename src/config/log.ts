/**
 * Writes down a failure that nobody needs to be told of. Only its message: an HTTP error holds the whole request,
 * with the token and, at sign-in, the password.
 */
export function logFailure(prefix: string, error: unknown) {
  const { message } = (error ?? {}) as { message?: unknown };
  console.warn(prefix, typeof message === 'string' ? message : String(error));
}
