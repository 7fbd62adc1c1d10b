import { useCallback, useRef } from 'react';
import { toAsyncDataError } from '../../../kit/asyncDataError';
import { useLatest } from '../../../kit/useLatest';

/**
 * Sends something that must not arrive twice. When the connection broke in the middle, the server may have it all the
 * same: the next attempt first looks for what the last one left behind.
 */
export function useSendOnce<Args extends unknown[], R>(
  send: (...args: Args) => Promise<R>,
  find: (...args: Args) => Promise<R | undefined>,
) {
  const latest = useLatest({ send, find });
  const unsure = useRef(false);
  return useCallback(
    async (...args: Args): Promise<R> => {
      const arrived = unsure.current ? await latest.current.find(...args) : undefined;
      if (arrived !== undefined) return arrived;
      try {
        return await latest.current.send(...args);
      } catch (error) {
        const { status } = toAsyncDataError(error);
        unsure.current = status === undefined || status >= 500;
        throw error;
      }
    },
    [latest],
  );
}
