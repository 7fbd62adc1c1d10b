import { useCallback, useRef, useState, type RefObject } from 'react';
import type { ScannedCode } from '@/kit/codes/CodeCamera';
import { hideToast, showMessage } from '@/kit/feedback';
import { useInFront, useOwnScreen } from '@/kit/layout/focus';
import { useLatest } from '@/kit/useLatest';
import { identifyCode, isProductLabel, type Identified } from './identifyCode';

/**
 * armed: the camera's codes count · looking: one is being looked up · told: a dialog shows a failure ·
 * sheet: a visitor without a pass is being registered · away: another screen is in front
 */
type ScanStep = 'armed' | 'looking' | 'told' | 'sheet' | 'away';
type Found = Exclude<Identified, { kind: 'nothing' }>;

/** How long a code is ignored after it was read; one that has opened a screen, after the camera last saw it. */
const REPEATS_FOR = 4000;

const isAt = (step: RefObject<ScanStep>, ...wanted: ScanStep[]) => wanted.includes(step.current);

/** Handles one code at a time. */
export function useScanner(onFound: (found: Found) => void) {
  const [step, setStep] = useState<ScanStep>('armed');
  // Codes arrive faster than React renders, so the ref decides whether the next one counts.
  const current = useRef<ScanStep>('armed');
  const last = useRef({ text: '', at: -Infinity, opened: false });
  const latest = useLatest(onFound);

  const inFront = useLatest(useOwnScreen().isInFront);
  const go = useCallback(
    (next: ScanStep) => {
      current.current = next === 'armed' && !inFront.current() ? 'away' : next;
      setStep(current.current);
      // Whoever came in may still be holding up their pass.
      if (isAt(current, 'armed') && last.current.opened) last.current.at = Date.now();
    },
    [inFront],
  );

  useInFront(
    useCallback(() => {
      if (isAt(current, 'away')) go('armed');
      return () => {
        // Open sheets stay as they are, and so does what is being sent from them. A look-up is dropped.
        if (isAt(current, 'armed', 'looking')) go('away');
      };
    }, [go]),
  );

  const scan = useCallback(
    async (code: ScannedCode) => {
      if (!isAt(current, 'armed') || isProductLabel(code)) return;
      const now = Date.now();
      const { text, at, opened } = last.current;
      if (code.text === text && now - at < REPEATS_FOR) {
        if (opened) last.current.at = now;
        return;
      }
      const read = { text: code.text, at: now, opened: false };
      last.current = read;
      hideToast(); // about the code that was read before
      go('looking');

      const found = await identifyCode(code);
      if (!isAt(current, 'looking') || last.current !== read) return;
      if (found.kind !== 'nothing') {
        read.opened = true;
        go(found.kind === 'document' ? 'sheet' : 'away');
        latest.current(found);
        return;
      }
      go('told');
      await showMessage(found.title, found.message);
      if (isAt(current, 'told')) go('armed');
    },
    [go, latest],
  );
  return { step, go, scan };
}
