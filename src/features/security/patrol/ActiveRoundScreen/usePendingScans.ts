/*
 * Scans kept on the device are read, sent and read again by flush, which then calls onSent so that
 * the caller can reload. It starts when useInFront fires, and through retry. A failure is logged
 * in both cases, but shown to the user only after retry.
 */
import { useCallback, useRef, useState } from 'react';
import { logSlip } from '@/config/log';
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { useInFront } from '@/kit/layout/focus';
import { useLatest } from '@/kit/useLatest';
import { flushPendingScans, getPendingScans, type PendingScan } from '../pendingScans';

/** A round's scans that are still kept on the device. They are sent whenever the screen opens, and on request. */
export function usePendingScans(roundId: string | undefined, onSent: () => void) {
  const { t } = useTranslation('patrol');
  const [pending, setPending] = useState<PendingScan[]>([]);
  const [sending, setSending] = useState(false);
  // A ref changes at once, unlike state, so a second call is turned away even before the next
  // render.
  const isRunning = useRef(false);
  const latest = useLatest({ onSent, t });

  const flush = useCallback(
    async (isAsked: boolean) => {
      if (!roundId || isRunning.current) return;
      isRunning.current = true;
      const tellStillOffline = () => isAsked && toast.error(latest.current.t('active.pendingStillOffline'));
      try {
        const waiting = await getPendingScans(roundId);
        setPending(waiting);
        if (!waiting.length) return;
        setSending(true);
        const result = await flushPendingScans(roundId);
        // Sending may leave some behind: of 3 waiting, 1 can still be listed here.
        setPending(await getPendingScans(roundId));
        if (result.sent > 0) {
          toast.success(latest.current.t('active.pendingSent', { count: result.sent }));
          latest.current.onSent();
        } else if (result.pending > 0) tellStillOffline();
      } catch (failure) {
        logSlip(failure);
        tellStillOffline();
      } finally {
        // Also reached by the return for an empty list; otherwise the flag would block later runs.
        isRunning.current = false;
        setSending(false);
      }
    },
    [roundId, latest],
  );
  useInFront(useCallback(() => void flush(false), [flush]));

  return { pending, sending, retry: () => flush(true) };
}
