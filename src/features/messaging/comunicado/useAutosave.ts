import { useEffect, useRef } from 'react';
import { AppState } from 'react-native';
import { logFailure } from '@/config/log';
import { useLatest } from '@/kit/useLatest';

const DELAY = 800;

/**
 * Saves a value shortly after its last change, or at once when the screen is closed or the app left. While `active` is
 * false nothing is saved, not even a change that was still waiting.
 */
export function useAutosave<T>(value: T, active: boolean, save: (value: T) => Promise<unknown>) {
  const due = useRef<() => void>(undefined);
  const latest = useLatest(save);

  useEffect(() => {
    if (!active) {
      due.current = undefined;
      return;
    }
    due.current = () => {
      due.current = undefined;
      latest.current(value).catch((error: unknown) => logFailure('Notice:', error));
    };
    const timer = setTimeout(() => due.current?.(), DELAY);
    return () => clearTimeout(timer);
  }, [value, active, latest]);

  useEffect(() => {
    const leaving = AppState.addEventListener('change', (state) => void (state === 'active' || due.current?.()));
    return () => {
      leaving.remove();
      due.current?.();
    };
  }, []);
}
