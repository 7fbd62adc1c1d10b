import { useCallback, useRef } from 'react';

/** Two touches within this time are one double tap. */
export const DOUBLE_TAP = 350;

/**
 * For buttons that take each other's place: on a phone, the second touch of a double tap presses what has come there.
 * Browsers are guarded as a whole, in `platform/setUp.web.ts`.
 *
 *     const press = useSharedPlace();
 *     {isRecording ? <Button … onPress={press(stop)} /> : <Button … onPress={press(remove)} />}
 */
export function useSharedPlace() {
  const last = useRef(-Infinity);
  return useCallback(
    (act: () => void) => () => {
      if (Date.now() - last.current < DOUBLE_TAP) return;
      last.current = Date.now();
      act();
    },
    [],
  );
}
