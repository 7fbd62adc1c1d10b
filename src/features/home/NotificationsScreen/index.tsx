/*
 * Joins the inbox data of useInbox with the app-wide counters and turns presses into server calls.
 * Each change takes two steps: the local list is updated through markRead or removeVisit, then
 * refreshCounts brings the counters in line, without reloading the list. Notices are marked as
 * read one by one when opened, all at once with the button, or on leaving the screen. Answers to
 * visits go through a single shared action, so one at a time is in progress for all cards.
 */
import { useCallback } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { notificationsAPI, type Notification } from '@/api/notifications';
import { logFailure, logSlip } from '@/config/log';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { answerVisit } from '@/kit/answerVisit';
import { Button } from '@/kit/Button';
import { useAction } from '@/kit/forms/useAction';
import { getContentWidthStyle } from '@/kit/layout/contentWidth';
import { useInFront } from '@/kit/layout/focus';
import { TabTitle } from '@/kit/layout/TabTitle';
import { AsyncList, ListTitle } from '@/kit/lists/AsyncList';
import { useJustMoved } from '@/kit/lists/useJustMoved';
import { openRoute } from '@/kit/routing/openRoute';
import type { ScreenProps } from '@/kit/routing/screens';
import { useLatest } from '@/kit/useLatest';
import { useNotifications } from '@/session/counters';
import { getNavTarget } from './notices';
import { NoticeCard } from './NoticeCard';
import { PendingVisitCard, visitorName } from './PendingVisitCard';
import { useInbox } from './useInbox';

/** The residents' inbox: who waits at the gate for their answer, and all that happened. */
export default function NotificationsScreen({ navigation }: ScreenProps<'Notifications'>) {
  const { t } = useTranslation('notifications');
  const { unreadCount, refreshCounts } = useNotifications();
  const { load, more, markRead, removeVisit } = useInbox();
  const { notifications, pendingVisits } = load.data;
  // Counts loaded notices only, whereas unreadCount comes from the server and includes older
  // pages: with 34 unread and 30 loaded, this is 30.
  const unread = notifications.filter(({ isRead }) => !isRead).length;

  // If the list failed to load, nobody has read anything.
  useMarkOnLeaving(load.loaded ? notifications : [], load.loaded ? unreadCount : 0, refreshCounts);

  // The list changes only after the server has agreed, so a failure leaves the unread marks as
  // they were.
  const markAll = useAction(() => notificationsAPI.markAllAsRead(), {
    repeatable: true,
    failure: () => t('markAllError'),
    done: () => {
      markRead();
      void refreshCounts();
    },
  });

  const handleOpenNotification = (notice: Notification) => {
    if (!notice.isRead) {
      // Marked on the screen before the server replies, so the card reacts at once. If the request
      // fails, that is merely logged and the mark stays until a reload brings the server's state.
      markRead(notice._id);
      notificationsAPI.markAsRead(notice._id).then(refreshCounts, logSlip);
    }
    const target = getNavTarget(notice);
    // A target that can't be opened must not break the inbox: the failure is logged and the person
    // stays here.
    try {
      if (target) openRoute(navigation, target.screen, target.params);
    } catch (error) {
      logFailure('No se pudo abrir la notificación:', error);
    }
  };

  // Takes the ids in the order of the cards; its result disables the answer buttons just as a
  // running answer does.
  const isMoving = useJustMoved(pendingVisits.map(({ _id }) => _id));
  const validate = useAction(answerVisit, {
    // Must be built the same way as the key given to isBusy below, or no button would show
    // progress. Visit 'v1' and 'approve' give 'v1approve'.
    busyKey: ({ _id }, answer) => _id + answer,
    // Only a rejection is confirmed first; for an approval null means there is no question, and it
    // is sent at once.
    ask: (visit, answer) => {
      const name = visitorName(visit);
      return answer === 'reject'
        ? {
            title: name ? t('confirm.rejectTitle', { name }) : t('confirm.rejectTitleNoName'),
            message: t('confirm.rejectMessage'),
            confirmText: t('confirm.rejectConfirm'),
            destructive: true,
          }
        : null;
    },
    about: visitorName,
    success: (_, visit, answer) => {
      const name = visitorName(visit);
      if (answer === 'reject') return t('result.rejected');
      return name ? t('result.approvedName', { name }) : t('result.approved');
    },
    failure: `${t('result.errorTitle')}. ${t('result.errorDefault')}`,
    // Takes the card away without waiting for a reload. The counters follow, because the number on
    // the tab includes waiting visits.
    done: (_, visit) => {
      removeVisit(visit._id);
      void refreshCounts();
    },
  });

  // The pending section and the history title wait for the first load, so no headings stand over
  // an empty screen. After a failed page, the list gets no "more" at all and ends with a retry
  // row, which calls the same loader.
  return (
    <View style={styles.screen}>
      <View style={[getContentWidthStyle('list'), styles.header]}>
        <TabTitle title={t('title')} badge={unread > 0 ? t('unread', { count: unread }) : undefined} />
        {unread > 0 && (
          <Button
            title={t('markAllRead')}
            variant="text"
            size="small"
            loading={markAll.busy}
            onPress={markAll.run}
            style={styles.markAll}
          />
        )}
      </View>
      <AsyncList
        load={load}
        items={notifications}
        renderItem={(notice) => <NoticeCard notice={notice} onPress={() => handleOpenNotification(notice)} />}
        empty={{ icon: 'bell', title: t('emptyTitle'), message: t('emptyText') }}
        more={more.failed ? undefined : more}
        end={more.failed && <MoreFailed onRetry={more.load} />}
        header={
          load.loaded && (
            <View style={styles.sections}>
              {pendingVisits.length > 0 && <ListTitle>{t('pendingTitle')}</ListTitle>}
              {pendingVisits.map((visit) => (
                <PendingVisitCard
                  key={visit._id}
                  visit={visit}
                  busy={validate.busy || isMoving}
                  isRunning={(answer) => validate.isBusy(visit._id + answer)}
                  onAnswer={(answer) => void validate.run(visit, answer)}
                />
              ))}
              <ListTitle>{t('historyTitle')}</ListTitle>
            </View>
          )
        }
      />
    </View>
  );
}

/** Marks the loaded notices as read, and older ones that weren't loaded, but none that arrived after the list. */
async function markSeen(listed: Notification[], unreadCount: number) {
  const unread = listed.filter(({ isRead }) => !isRead);
  await Promise.all(unread.map(({ _id }) => notificationsAPI.markAsRead(_id)));
  // No more unread on the server than were just marked, so nothing older is left. With 34 unread
  // and 30 listed, it goes on.
  if (unreadCount <= unread.length) return;
  // Marking everything would also hit notices that nobody has seen. The newest one is fetched to
  // compare: if it still heads the list, nothing has arrived since and the rest must be older.
  const [newest] = (await notificationsAPI.getAll(1)).notifications ?? [];
  if (newest?._id === listed[0]?._id) await notificationsAPI.markAllAsRead();
}

/** Marks everything as read when the person leaves the screen. Any earlier, the marks of new notices would be gone. */
function useMarkOnLeaving(listed: Notification[], unreadCount: number, refreshCounts: () => Promise<void>) {
  // The cleanup below runs long after it was created, so it reads the values through this ref.
  // Listing them as dependencies instead would run the cleanup, and mark everything, at each
  // change of the list.
  const latest = useLatest({ listed, unreadCount, refreshCounts });
  useInFront(
    useCallback(
      () => () => {
        const { listed, unreadCount, refreshCounts } = latest.current;
        // Either source is enough: the loaded notices may all be read while older ones are not, or
        // the counter may lag behind the list.
        const isAnyUnread = unreadCount > 0 || listed.some(({ isRead }) => !isRead);
        if (isAnyUnread) markSeen(listed, unreadCount).then(refreshCounts, logSlip);
      },
      [latest],
    ),
  );
}

/**
 * Replaces automatic loading after a failed page, so the next attempt is up to the person.
 */
function MoreFailed({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation('notifications');
  return (
    <View style={styles.failed}>
      <Text style={styles.failedText}>{t('loadMoreError')}</Text>
      <Button title={t('common:states.retry')} variant="text" size="small" onPress={onRetry} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: COLORS.background },
  header: { paddingHorizontal: SPACING.lg, paddingTop: SPACING.lg },
  markAll: { alignSelf: 'flex-start', paddingHorizontal: 0 },
  sections: { gap: SPACING.md },
  failed: { alignItems: 'center' },
  failedText: TEXTS.small,
});
