import { useEffect, useRef } from 'react';
import { AppState } from 'react-native';
import { logFailure } from '@/config/log';
import { useLatest } from '@/kit/useLatest';

const REST = 800;

/**
 * Saves a value once nobody has changed it for a moment, and at once when the screen closes or the app is left. While it
 * isn't active, nothing is saved, nor what was changed right before.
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
    const timer = setTimeout(() => due.current?.(), REST);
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
