/*
 * Ties a report's data, its actions and its conversation together on one screen. `useThread` loads
 * the report, looks for new messages and sends the user's own; its `load` feeds the screen, `list`
 * the messages and `composer` the input. The loaded report goes to `Conversation`, which puts the
 * card with the actions above the messages. After an action, `settleOn` gets the same read as the
 * thread and writes through `load.setData`, so the card, the messages and the input field all
 * follow one record. Once the status is CERRADO, the input gives way to a closing notice.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { fullNameOf, idOf, recordOf } from '@/api/refs';
import { reportAPI, type Report } from '@/api/report';
import { SPACING } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { ClosedThread } from '@/kit/conversation/ClosedThread';
import { MessageBubble } from '@/kit/conversation/MessageBubble';
import { SystemNote } from '@/kit/conversation/notes';
import { ThreadComposer } from '@/kit/conversation/ThreadComposer';
import { ThreadList } from '@/kit/conversation/ThreadList';
import { ThreadScreen } from '@/kit/conversation/ThreadScreen';
import { useReadBadge } from '@/kit/conversation/useReadBadge';
import { useThread } from '@/kit/conversation/useThread';
import { useFileViewer } from '@/kit/files/useFileViewer';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionTitle } from '@/kit/SectionHead';
import { getRoleLabel } from '@/kit/values/status';
import { useAuth } from '@/session/session';
import { settleOn } from '../../settle';
import { messagesIn, reportIn } from '../answers';
import { Handling } from './Handling';
import { ReportCard } from './ReportCard';

const MEDIA = ['image', 'video'] as const;

/** One report with its status, and the conversation between its reporter and the staff. */
export default function ReportDetailScreen({ route }: ScreenProps<'ReportDetail'>) {
  const { t } = useTranslation('reports');
  const { reportId } = route.params;
  // Returns the raw answer. Both users of it, the thread's load and `settleOn`, unpack it with
  // `reportIn`.
  const read = () => reportAPI.getById(reportId);
  const { load, list, composer } = useThread({
    id: reportId,
    load: async () => reportIn(await read()),
    // Fetches just the messages and compares their number with the shown ones: 3 shown and 4 on
    // the server is news. A message changed in place keeps the number and isn't noticed, and an
    // answer without messages counts as no news.
    hasNews: async ({ messages = [] }) => {
      const now = messagesIn(await reportAPI.getMessages(reportId));
      return !!now && now.length !== messages.length;
    },
    event: { name: 'reportNewMessage', id: 'reportId' },
    // Gives back just the part of the report that sending changes, its messages, and not a whole
    // report.
    send: async (content, files) => {
      const messages = messagesIn(await reportAPI.sendMessage(reportId, content, files));
      return messages ? { messages } : {}; // an answer without messages leaves the shown ones until the next reload
    },
    failure: t('detail.alerts.sendMessageError'),
  });
  // Tied to the time of the last load, so the unread count is dealt with again after a reload and
  // not just on opening.
  useReadBadge('unreadReportsCount', load.lastUpdated);
  // What both sources of attachments have in common; each adds its own title and its text for a
  // refused permission.
  const way = { kinds: MEDIA, failed: t('detail.attachError') };
  return (
    <ThreadScreen load={load} gone={t('detail.unavailable')}>
      {(report) => (
        <>
          <Conversation report={report} sent={list.sent}>
            <ReportCard report={report}>
              <Handling report={report} settle={settleOn({ read, recordIn: reportIn, show: load.setData })} />
            </ReportCard>
          </Conversation>
          {report.status === 'CERRADO' ? (
            <ClosedThread text={t('detail.closedBanner')} draftKey={composer.draftKey} />
          ) : (
            <ThreadComposer
              {...composer}
              placeholder={t('detail.inputPlaceholder')}
              attach={{
                title: t('detail.attachTitle'),
                ways: [
                  {
                    ...way,
                    from: 'camera',
                    title: t('detail.attachCamera'),
                    refused: t('create.alerts.cameraPermission'),
                  },
                  {
                    ...way,
                    from: 'gallery',
                    title: t('detail.attachGallery'),
                    refused: t('create.alerts.galleryPermission'),
                  },
                ],
              }}
            />
          )}
        </>
      )}
    </ThreadScreen>
  );
}

interface ConversationProps {
  report: Report;
  /**
   * Comes from the thread's `list` and is handed through to `ThreadList`.
   */
  sent: number;
  /** Rendered above the messages. */
  children: ReactNode;
}

/**
 * Lays out the messages under the given head. The head is part of the list itself, so the report's
 * card scrolls away with the conversation, and the list opens at the top, where the card is.
 */
function Conversation({ report, sent, children }: ConversationProps) {
  const { t } = useTranslation('reports');
  const { user } = useAuth();
  const { open, viewer } = useFileViewer();
  // Bubbles report a tapped image by address and name; the viewer takes a file object, so one is
  // built here and marked as a picture.
  const openImage = (url: string, originalName?: string) => void open({ url, originalName }, { isPicture: true });
  return (
    <>
      <ThreadList
        opensAtTop
        messages={report.messages}
        sent={sent}
        empty={t('detail.emptyChat')}
        header={
          <View style={styles.head}>
            {children}
            <SectionTitle title={t('detail.conversation')} />
          </View>
        }
        renderMessage={({ kind, senderId, content, media, sentAt }) => {
          const time = formatTime(sentAt);
          // System messages have no sender to show, so they leave before any of the sender logic
          // below.
          if (kind === 'SYSTEM') return <SystemNote content={content} time={time} />;
          // A bare id means that the sender's record didn't come along, which is different from a
          // deleted user. So a bare id gives an empty name, a record gives its full name, and a
          // missing sender or a record without a name gives the text for deleted users.
          const isOnlyId = typeof senderId === 'string';
          // A missing sender is ruled out before the ids are compared, so that it can't pass for
          // the reader's own message when there is no user id either.
          return (
            <MessageBubble
              mine={!!senderId && idOf(senderId) === user?._id}
              content={content}
              time={time}
              senderName={isOnlyId ? '' : fullNameOf(senderId) || t('deletedUser')}
              senderRole={getRoleLabel(recordOf(senderId)?.role)}
              media={media}
              onOpenImage={openImage}
            />
          );
        }}
      />
      {viewer}
    </>
  );
}

const styles = StyleSheet.create({ head: { gap: SPACING.lg, marginBottom: SPACING.md } });
