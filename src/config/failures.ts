interface Failure {
  isAxiosError?: boolean;
  response?: { status?: unknown } | null;
  status?: unknown;
  code?: unknown;
  name?: unknown;
  message?: unknown;
}

const read = (failure: unknown) => (failure ?? {}) as Failure;

/** The first five are those of requests, the last is the session's own. */
const NO_CONNECTION = ['ERR_NETWORK', 'ECONNABORTED', 'ETIMEDOUT', 'ECONNREFUSED', 'ENOTFOUND', 'NETWORK'];

/** What a bug in our own code throws: "Cannot read properties of undefined (reading 'network')". */
const BY_ENGINE = /^(Type|Reference|Range|Syntax)Error$/;
/** `fetch` fails with a TypeError too, which each browser words differently. */
const BY_FETCH = /^(failed to fetch|fetch failed|load failed|network ?error|network request)/i;

/** The status that the server answered with. */
export const statusOf = (failure: unknown) =>
  [read(failure).response?.status, read(failure).status].find((value) => typeof value === 'number');

/** Whether the connection is to blame: no answer came, or one that broke off. */
export function isCutOff(failure: unknown): boolean {
  const { isAxiosError, response, code, name, message } = read(failure);
  const status = statusOf(failure);
  if (status !== undefined) return status < 400;
  if (isAxiosError && !response) return true;
  if (NO_CONNECTION.includes(code as string)) return true;
  if (name === 'AsyncRequireError') return true; // in a browser: a screen's code could not be fetched
  return (BY_ENGINE.test(String(name)) ? BY_FETCH : /network|timeout|failed to fetch/i).test(String(message));
}

/** Whether a request failed. Anything else is a bug in our own code, or the device's failure. */
export const isHttpFailure = (failure: unknown): boolean =>
  !!read(failure).response || statusOf(failure) !== undefined || isCutOff(failure);
