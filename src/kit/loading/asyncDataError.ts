import { isCutOff, statusOf } from '@/config/failures';

export type AsyncDataErrorKind = 'network' | 'unauthorized' | 'forbidden' | 'notFound' | 'server' | 'unknown';

export interface AsyncDataError {
  kind: AsyncDataErrorKind;
  status?: number;
  /** The server's own message, to be shown as it is. */
  said?: string;
  /** That message, or else the exception's. */
  message: string;
  cause: unknown;
}

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** What the server sent along with a failure: `answerOf<Recipe>(failure)?.reason`. */
export const answerOf = <T extends object>(failure: unknown) =>
  (failure as { response?: { data?: Partial<T> | null } | null } | null)?.response?.data ?? undefined;

function serverMessage(failure: unknown): string | undefined {
  const { message, error } = answerOf<{ message: unknown; error: unknown }>(failure) ?? {};
  const said = message ?? error;
  return isText(said) ? said : undefined;
}

/** The server's code for a failure, like "UNIT_TAKEN". */
export function serverCode(failure: unknown): string | undefined {
  const code = answerOf<{ code: unknown }>(failure)?.code;
  return isText(code) ? code : undefined;
}

/** Whether the server refused only because the building is deactivated: later, the same request may work. */
export const isBuildingOff = (failure: unknown): boolean => serverCode(failure) === 'PROPERTY_INACTIVE';

export function toAsyncDataError(cause: unknown): AsyncDataError {
  const said = serverMessage(cause);
  const own = (cause as { message?: unknown } | null | undefined)?.message;
  return {
    kind: kindOf(cause),
    status: statusOf(cause),
    said,
    message: said ?? (isText(own) ? own : textOf(cause)),
    cause,
  };
}

/**
 * Whether the server has refused the request. After any other failure, also a response that broke off in the middle, it
 * may have handled it all the same, and another attempt may help.
 */
export const isRefusal = ({ status = 0 }: AsyncDataError): boolean => status >= 400 && status < 500;

/**
 * To be thrown by an action whose page turns out to be out of date. It is told like a refusal of the server, which can't
 * know what the page says: that is loaded again, and the person decides anew.
 */
export const outOfDate = (message: string) =>
  Object.assign(new Error(message), { response: { status: 409, data: { message } } });

function kindOf(failure: unknown): AsyncDataErrorKind {
  if (isCutOff(failure)) return 'network';
  const status = statusOf(failure) ?? 0;
  if (status === 401) return 'unauthorized';
  if (status === 403) return 'forbidden';
  if (status === 404) return 'notFound';
  return status >= 500 ? 'server' : 'unknown';
}

function textOf(cause: unknown): string {
  try {
    return cause === undefined || cause === null ? '' : String(cause);
  } catch {
    return '';
  }
}
