import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

const AT_MOST_EVERY = 60_000;

interface Options {
  enabled?: boolean;
  /** Milliseconds before the first check, for what can wait until the first screen is shown. */
  firstAfter?: number;
}

/** Runs a check now and whenever the app comes back to the foreground, once a minute at most, also after a failure. */
export function useForegroundCheck(check: (now: number) => void, { enabled = true, firstAfter = 0 }: Options = {}) {
  const onDue = useEffectEvent(check);
  useEffect(() => {
    if (!enabled) return;
    let last = 0;
    const run = () => {
      const now = Date.now();
      if (now - last < AT_MOST_EVERY) return;
      last = now;
      onDue(now);
    };
    const first = firstAfter ? setTimeout(run, firstAfter) : run();
    const subscription = AppState.addEventListener('change', (state) => state === 'active' && run());
    return () => {
      clearTimeout(first || undefined);
      subscription.remove();
    };
  }, [enabled, firstAfter]);
}
