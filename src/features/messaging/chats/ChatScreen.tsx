/*
 * Shows the messages of one conversation and, unless it is one of others, a field to answer in.
 * useThread supplies the loading state, the list and the composer. From the loaded chat the screen
 * derives a name and a line of details, which an effect hands to the navigation header, while
 * ThreadScreen passes the chat on to the body.
 */
import { useLayoutEffect } from 'react';
import { StyleSheet, Text } from 'react-native';
import { intercomAPI, type Conversation, type Message } from '@/api/intercom';
import { fullNameOf, idOf, recordOf } from '@/api/refs';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { ClosedThread } from '@/kit/conversation/ClosedThread';
import { MessageBubble } from '@/kit/conversation/MessageBubble';
import { ThreadComposer } from '@/kit/conversation/ThreadComposer';
import { ThreadList } from '@/kit/conversation/ThreadList';
import { ThreadScreen } from '@/kit/conversation/ThreadScreen';
import { useReadBadge } from '@/kit/conversation/useReadBadge';
import { useThread } from '@/kit/conversation/useThread';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { IconButton } from '@/kit/IconButton';
import type { ScreenProps } from '@/kit/routing/screens';
import { useLatest } from '@/kit/useLatest';
import { getRoleLabel } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';
import { ChatHeaderTitle } from './ChatHeader';
import { getOtherParticipant, isOfOthers, othersIn } from './people';
import { useChatMenu } from './useChatMenu';

/** One conversation. */
export default function ChatScreen({ navigation, route }: ScreenProps<'Chat'>) {
  const { t } = useTranslation('intercom');
  const { chatId } = route.params;
  const { user } = useAuth();
  const { load, list, composer } = useThread({
    id: chatId,
    // An answer without a chat yields undefined here, and the tests expect the screen to call the
    // conversation unavailable then.
    load: async (isSeen) => (await intercomAPI.getChatById(chatId, isSeen)).chat,
    event: { name: 'newMessage', id: 'chatId' },
    send: async (content, files) => (await intercomAPI.sendMessage(chatId, content, files)).chat,
    failure: t('chat.sendError'),
    // A function, because name is declared further down and itself depends on the result of this
    // hook. It must not be called while useThread is still running, as name has no value until
    // then.
    about: () => name,
  });
  const chat = load.data;
  const other = chat && getOtherParticipant(chat, user?._id);
  const isOthers = !!chat && isOfOthers(chat, user?._id);
  const name: string = isOthers ? t('chat.reported') : fullNameOf(other);
  // The title of a reported conversation is a fixed text, so the names of the participants move to
  // this second line. Otherwise a person without a role is labelled as RESIDENT.
  const about = isOthers
    ? chat.participants!.map(fullNameOf)
    : [getRoleLabel(other?.role ?? 'RESIDENT'), formatUnit(chat?.relatedUnitId)];
  // Empty parts are dropped first, so no separator is left dangling when the role or the unit is
  // missing.
  const meta = about.filter(Boolean).join(' · ');

  // The button reads openMenu.current at the moment of the press, so a new menu function does not
  // require the header options to be set again.
  const openMenu = useLatest(useChatMenu(chatId, isOthers ? null : other));
  // Depends on the id and the finished strings rather than on the chat object: a reload that
  // brings the same name and details leaves the header alone. As a layout effect it runs before
  // the screen is painted.
  useLayoutEffect(() => {
    if (!chat?._id) return;
    // An empty name leaves the title as it was, while the menu button is set all the same.
    navigation.setOptions({
      ...(name && { title: name, headerTitle: () => <ChatHeaderTitle name={name} meta={meta} /> }),
      headerRight: () => (
        <IconButton
          variant="ghost"
          icon="ellipsis-vertical"
          accessibilityLabel={t('chat.menu.button')}
          onPress={() => void openMenu.current()}
        />
      ),
    });
  }, [navigation, chat?._id, name, meta, t, openMenu]);

  useReadBadge('unreadMessagesCount', load.lastUpdated);

  return (
    <ThreadScreen load={load} gone={t('chat.unavailable')} skeleton="list">
      {(shown) => (
        <>
          <Messages chat={shown} list={list} />
          {isOthers ? (
            <ClosedThread text={t('chat.onlyRead')} />
          ) : (
            <ThreadComposer {...composer} placeholder={t('chat.inputPlaceholder')} />
          )}
        </>
      )}
    </ThreadScreen>
  );
}

function Messages({ chat, list }: { chat: Conversation; list: { messages?: Message[]; sent: number } }) {
  const { t } = useTranslation('intercom');
  const { user } = useAuth();
  const { open, viewer } = useFileViewer();
  // With a single other person the header already says who is writing. Only with several does each
  // bubble show a name and role; the name for screen readers is passed in both cases.
  const isGroup = othersIn(chat, user?._id).length > 1;
  const openImage = (url: string, originalName?: string) => void open({ url, originalName }, { isPicture: true });
  // A sender may be a bare id or a whole person, hence idOf and recordOf. Without a signed-in user
  // no bubble counts as one's own.
  return (
    <>
      <ThreadList
        {...list}
        empty={t(isOfOthers(chat, user?._id) ? 'list.noMessages' : 'chat.emptyMessages')}
        header={
          chat.subject ? <Text style={styles.subject}>{t('chat.subject', { subject: chat.subject })}</Text> : null
        }
        renderMessage={({ senderId, content, media, sentAt, readAt }) => (
          <MessageBubble
            mine={!!user && idOf(senderId) === user._id}
            content={content}
            time={formatTime(sentAt)}
            read={!!readAt}
            senderName={isGroup ? fullNameOf(senderId) : undefined}
            heardName={fullNameOf(senderId)}
            senderRole={isGroup ? getRoleLabel(recordOf(senderId)?.role) : undefined}
            media={media}
            onOpenImage={openImage}
          />
        )}
      />
      {viewer}
    </>
  );
}

const styles = StyleSheet.create({
  subject: {
    ...TEXTS.small,
    fontStyle: 'italic',
    padding: SPACING.md,
    marginBottom: SPACING.sm,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surface,
    overflow: 'hidden',
  },
});
