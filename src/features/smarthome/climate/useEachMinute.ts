import { useEffect } from 'react';

/** Climates change by themselves: they are read again every minute for as long as they are shown. */
export function useEachMinute(load: () => Promise<void>) {
  useEffect(() => {
    const timer = setInterval(() => void load(), 60_000);
    return () => clearInterval(timer);
  }, [load]);
}
