/*
 * Lists the active conversations and keeps them current in two ways, by polling and by the
 * newMessage event, which both call load.follow. The loaded chats also go to the shortcuts in the
 * header, which search them for a conversation to reopen.
 */
import { useNavigation } from '@react-navigation/native';
import { intercomAPI } from '@/api/intercom';
import { roleOf } from '@/api/refs';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { TabTitle } from '@/kit/layout/TabTitle';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { usePolling } from '@/kit/loading/usePolling';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { useAuth } from '@/session/session';
import { useSocket } from '@/session/socket';
import { ChatRow } from './ChatRow';
import { QuickContacts } from './QuickContacts';

/** The open conversations, with shortcuts to new ones. */
export default function ChatsListScreen() {
  const { t } = useTranslation('intercom');
  const { navigate } = useNavigation();
  const { user } = useAuth();
  const role = roleOf(user);
  const { isConnected } = useSocket();
  // Starts as an empty list, so the shortcuts can search it before the first answer has come.
  const load = useAsyncData(async () => (await intercomAPI.getActiveChats()).chats, [], { initial: [] });
  // While the socket is connected, events bring the news and a poll every 30 seconds is enough as
  // a fallback. Without it polling is all there is, so it runs every 10.
  usePolling(load.follow, isConnected ? 30_000 : 10_000);
  useServerEvent('newMessage', load.follow);

  const start = () => navigate('NewChat');
  // Guards are pointed to the residents, everybody else to the guards, also while the role is
  // unknown.
  const target = role === 'SECURITY' ? t('list.empty.targetResidents') : t('list.empty.targetSecurity');
  return (
    <AsyncList
      load={load}
      reorders
      header={
        <>
          <TabTitle title={t('list.title')}>
            <Button
              size="small"
              icon="plus"
              title={t('list.new')}
              accessibilityLabel={t('list.newA11y')}
              onPress={start}
            />
          </TabTitle>
          <QuickContacts role={role} chats={load.data} />
        </>
      }
      empty={{
        icon: 'message-circle',
        title: t('list.empty.title'),
        message: t('list.empty.text', { target }),
        actionLabel: t('list.empty.button'),
        onAction: start,
      }}
      renderItem={(chat) => (
        <ChatRow chat={chat} userId={user?._id} onPress={() => navigate('Chat', { chatId: chat._id })} />
      )}
    />
  );
}
