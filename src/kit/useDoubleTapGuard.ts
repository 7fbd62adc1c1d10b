import { useCallback, useEffect, useRef } from 'react';

/** Two touches within this time, in ms, are one double tap. */
export const DOUBLE_TAP = 350;

/**
 * For buttons that replace each other: on a phone, the second touch of a double tap would press the new one.
 * Browsers are guarded as a whole, in `platform/setUp.web.ts`.
 *
 *     const press = useDoubleTapGuard();
 *     {isRecording ? <Button … onPress={press(stop)} /> : <Button … onPress={press(remove)} />}
 *
 * If a response or another person can replace the button, pass the state it depends on: a touch right after a change is
 * ignored, since it was meant for the former button.
 *
 *     const press = useDoubleTapGuard(report.status);
 */
export function useDoubleTapGuard(state?: unknown) {
  const last = useRef(-Infinity);
  const former = useRef(state);
  useEffect(() => {
    if (former.current !== state) last.current = Date.now();
    former.current = state;
  }, [state]);
  return useCallback(
    (act: () => void) => () => {
      if (Date.now() - last.current < DOUBLE_TAP) return;
      last.current = Date.now();
      act();
    },
    [],
  );
}
