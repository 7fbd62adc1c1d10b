import { useEffect } from 'react';

/** Keeps the screen lit while that is wanted and the page is visible, in browsers that can. */
export function useWebWakeLock(isWanted: boolean) {
  useEffect(() => {
    if (!isWanted || !navigator.wakeLock) return;
    let lock: Promise<WakeLockSentinel | undefined> | undefined;
    const hold = () => {
      // Browsers release the lock themselves as soon as the page is hidden.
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
