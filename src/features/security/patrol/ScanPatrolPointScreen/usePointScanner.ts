import { useEffect, useRef, useState } from 'react';
import { patrolAPI, type ControlPoint } from '@/api/patrol';
import { logSlip } from '@/config/log';
import { useTranslation } from '@/i18n/text';
import type { ScannedCode } from '@/kit/codes/CodeCamera';
import { toAsyncDataError } from '@/kit/loading/asyncDataError';

export interface FoundPoint {
  code: string;
  point: ControlPoint;
}

/** How long a code is ignored after it was read, and how long a message is shown, in milliseconds. */
const REPEATS_AFTER = 4000;

/** Reads codes until one is a point of the round. */
export function usePointScanner() {
  const { t } = useTranslation('patrol');
  const [found, setFound] = useState<FoundPoint | null>(null);
  const [isLooking, setIsLooking] = useState(false);
  const [error, setError] = useState<string | null>(null);
  // Codes arrive faster than React renders, so refs decide whether the next one counts.
  const isLocked = useRef(false);
  const last = useRef({ text: '', at: 0 });

  useEffect(() => {
    if (!error) return;
    const timer = setTimeout(() => setError(null), REPEATS_AFTER);
    return () => clearTimeout(timer);
  }, [error]);

  const scan = async ({ text: code }: ScannedCode) => {
    const now = Date.now();
    if (isLocked.current || (code === last.current.text && now - last.current.at < REPEATS_AFTER)) return;
    last.current = { text: code, at: now };
    if (!code.startsWith('CP-')) return setError(t('scan.invalidQr'));

    isLocked.current = true;
    setError(null);
    setIsLooking(true);
    try {
      const { controlPoint: point } = await patrolAPI.getControlPointByQR(code);
      if (!point) throw new Error('The answer names no point');
      setFound({ code, point });
    } catch (failure) {
      logSlip(failure);
      const { kind, said } = toAsyncDataError(failure);
      setError(kind === 'network' ? t('scan.lookupNetworkError') : (said ?? t('scan.fetchPointError')));
      isLocked.current = false;
    }
    setIsLooking(false);
  };
  const reset = () => {
    isLocked.current = false;
    setFound(null);
  };
  return { found, isLooking, error, scan, reset };
}
