/*
 * Turns whatever a failed session call threw into one error type with a message to show, keeping
 * the server's status and code where a response came.
 */
import { isCutOff } from '@/config/failures';
import { text } from '@/i18n/text';

interface Answer {
  status: number;
  data?: { message?: unknown; code?: string };
}

/** Why a sign-in, a sign-up or a change of building failed, with a message fit to show. */
export class SessionError extends Error {
  constructor(
    message: string,
    readonly code?: string,
    readonly status?: number,
    readonly response?: Answer,
    cause?: unknown,
  ) {
    super(message, { cause });
    this.name = 'SessionError';
  }
}

type Fallback = Parameters<typeof text>[0];

export function toSessionError(failure: unknown, fallback: Fallback): SessionError {
  // An error converted further down passes through unchanged, so a second conversion cannot
  // replace its code or message.
  if (failure instanceof SessionError) return failure;
  if (isCutOff(failure)) return new SessionError(text('auth:networkError'), 'NETWORK');
  const response = (failure as { response?: Answer } | null)?.response;
  const { message, code } = response?.data ?? {};
  const told = typeof message === 'string' && message ? message : text(fallback);
  // The failure itself is kept as the cause only where no response can be attached instead.
  return new SessionError(told, code, response?.status, response, response ? undefined : failure);
}
