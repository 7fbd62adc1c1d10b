import { useEffect } from 'react';

/** Keeps the screen lit while it is wanted and the page is in sight, in browsers that can. */
export function useWebWakeLock(isWanted: boolean) {
  useEffect(() => {
    if (!isWanted || !navigator.wakeLock) return;
    let lock: Promise<WakeLockSentinel | undefined> | undefined;
    const hold = () => {
      // Browsers let go of it by themselves as soon as the page is out of sight.
      if (document.visibilityState === 'visible') lock = navigator.wakeLock.request('screen').catch(() => undefined);
    };
    hold();
    document.addEventListener('visibilitychange', hold);
    return () => {
      document.removeEventListener('visibilitychange', hold);
      void lock?.then((held) => held?.release());
    };
  }, [isWanted]);
}
