import { useEffect } from 'react';
import { panamaDateKey } from '@/i18n/format';
import { reloadInSight } from './useAsyncData';

/** At midnight in Panama, brings what is on screen up to date: at the gate, the app stays open all night. */
export function useNewDay() {
  useEffect(() => {
    let day = panamaDateKey();
    const timer = setInterval(() => {
      const today = panamaDateKey();
      if (today !== day) reloadInSight();
      day = today;
    }, 30_000);
    return () => clearInterval(timer);
  }, []);
}
