import { useEffect, useRef } from 'react';
import { mailAPI, type MailStatus } from '@/api/mail';
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { useAppReturn } from '@/kit/layout/focus';
import { answerOf } from '@/kit/loading/asyncDataError';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { openPage } from '@/platform/openPage';

const NO_CASES: Awaited<ReturnType<typeof mailAPI.getCases>> = { cases: [], actors: [] };

const isHealthy = (status?: MailStatus) => !!status?.connected && !status.needsReconnect;

/** The building's mailbox: how it is linked, its cases and its agenda. */
export function useMailbox() {
  const { t } = useTranslation('adminOps');
  /** A retry after a failed load only shows what is there. The mailbox isn't synced before the next visit. */
  const isRetry = useRef(false);
  /** A sync was refused because the permission has lapsed. The status may not know that yet. */
  const hasLapsed = useRef(false);
  const status = useAsyncData(async () => {
    isRetry.current = false;
    const told = await mailAPI.status();
    return { ...told, needsReconnect: told.needsReconnect || hasLapsed.current };
  }, []);
  const retry = () => {
    const loading = status.reload();
    isRetry.current = true; // until another load begins
    return loading;
  };
  const healthy = isHealthy(status.data);
  const inbox = useAsyncData(mailAPI.getCases, [healthy], { enabled: healthy, initial: NO_CASES });
  /** Null until one was built. */
  const agenda = useAsyncData(
    async () => {
      const { agenda: dates = [], generatedAt } = await mailAPI.agenda();
      return generatedAt ? dates : null;
    },
    [healthy],
    { enabled: healthy, initial: null },
  );

  const sync = useAction(mailAPI.sync, {
    done: inbox.reloadQuietly,
    success: ({ added = 0, aiEnabled }) =>
      t('mail.synced', { count: added }) + (aiEnabled === false ? ` ${t('mail.aiOff')}` : ''),
    failure: ({ cause, said }) => {
      if (!answerOf<{ needsReconnect: boolean }>(cause)?.needsReconnect) return said ?? t('mail.syncError');
      hasLapsed.current = true;
      status.setData((now) => now && { ...now, needsReconnect: true });
      toast.info(t('mail.reconnect.title'));
      return null;
    },
  });
  // Syncs once each time the screen is opened or the mailbox is linked.
  const hasSynced = useRef(false);
  const { run } = sync;
  const { lastUpdated } = status;
  useEffect(() => {
    if (!healthy || hasSynced.current || isRetry.current) return;
    hasSynced.current = true;
    void run();
  }, [healthy, lastUpdated, run]);
  // The permission is given in the phone's browser. The screen stays focused meanwhile, so nothing else would reload it.
  useAppReturn(() => {
    if (!hasSynced.current) hasLapsed.current = false; // the next sync tells whether the permission was given
    void status.reloadQuietly();
  });
  const connect = useAction(
    async () => {
      const { authUrl } = await mailAPI.connect();
      hasSynced.current = false;
      await openPage(authUrl);
    },
    { failure: t('mail.connectStartError') },
  );

  const buildAgenda = useAction(() => mailAPI.agenda(true), {
    failure: t('mail.agenda.error'),
    done: ({ agenda: dates = [] }) => {
      agenda.setData(dates);
      if (!dates.length) toast.info(t('mail.agenda.noneFound'));
    },
  });

  const isGone = async () => !(await mailAPI.status()).connected;
  const disconnect = useAction(() => mailAPI.disconnect().catch(afterLostAnswer(isGone)), {
    ask: () => ({
      title: t('mail.disconnect.title'),
      message: t('mail.disconnect.message'),
      confirmText: t('mail.disconnect.confirm'),
      destructive: true,
    }),
    failure: t('mail.disconnect.error'),
    success: t('mail.disconnect.done'),
    done: () => {
      inbox.setData(NO_CASES);
      agenda.setData(null);
      hasSynced.current = false;
      return status.reloadQuietly();
    },
  });

  return { status: { ...status, reload: retry }, inbox, agenda, sync, buildAgenda, connect, disconnect };
}
export type Mailbox = ReturnType<typeof useMailbox>;
