import { useCallback, useEffect, useRef } from 'react';

/** Two touches within this time are one double tap. */
export const DOUBLE_TAP = 350;

/**
 * For buttons that take each other's place: on a phone, the second touch of a double tap presses what has come there.
 * Browsers are guarded as a whole, in `platform/setUp.web.ts`.
 *
 *     const press = useDoubleTapGuard();
 *     {isRecording ? <Button … onPress={press(stop)} /> : <Button … onPress={press(remove)} />}
 *
 * Where an answer or somebody else changes what stands there, say what it is: a touch that comes at that moment was
 * meant for what was there before.
 *
 *     const press = useDoubleTapGuard(report.status);
 */
export function useDoubleTapGuard(standing?: unknown) {
  const last = useRef(-Infinity);
  const former = useRef(standing);
  useEffect(() => {
    if (former.current !== standing) last.current = Date.now();
    former.current = standing;
  }, [standing]);
  return useCallback(
    (act: () => void) => () => {
      if (Date.now() - last.current < DOUBLE_TAP) return;
      last.current = Date.now();
      act();
    },
    [],
  );
}
