import { useCallback } from 'react';
import { AppState } from 'react-native';
import { useInFront } from './focus';
import { useLatest } from './useLatest';

/** Runs something again and again, only while the screen is in front and the app is open, and never twice at once. */
export function usePolling(poll: () => unknown, every: number, enabled = true) {
  const latest = useLatest(poll);
  useInFront(
    useCallback(() => {
      if (!enabled) return;
      let busy = false;
      const timer = setInterval(async () => {
        if (busy || AppState.currentState === 'background') return;
        busy = true;
        try {
          await latest.current();
        } finally {
          busy = false;
        }
      }, every);
      return () => clearInterval(timer);
    }, [latest, every, enabled]),
  );
}
