import { useCallback } from 'react';
import { whenOpen } from '@/session/whenOpen';
import { useInFront } from '../layout/focus';
import { useLatest } from '../useLatest';

/** Runs something again and again, only while the screen is in front and the app is open, and never twice at once. */
export function usePolling(poll: () => unknown, every: number, enabled = true) {
  const latest = useLatest(poll);
  useInFront(
    useCallback(() => {
      if (!enabled) return;
      let busy = false;
      const { follow, stop } = whenOpen(async () => {
        if (busy) return;
        busy = true;
        try {
          await latest.current();
        } finally {
          busy = false;
        }
      });
      const timer = setInterval(follow, every);
      return () => {
        clearInterval(timer);
        stop();
      };
    }, [latest, every, enabled]),
  );
}
