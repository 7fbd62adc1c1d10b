/*
 * Lays out the chat: a header, then placeholders, an error or the messages, and below them the
 * composer and the confirmation dialog. The state lives in useConversation, whose values and
 * callbacks are passed down from here. Typed and dictated text gathers in the input and leaves
 * through sendText, which the suggestions of an empty conversation call directly. An action
 * waiting for consent shows up in pending, and handleConfirm or handleReject settles it.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { AIMessage } from '@/api/ai';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ChatComposer } from '@/kit/conversation/ChatComposer';
import { ThreadList, ThreadScroller } from '@/kit/conversation/ThreadList';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { IconButton } from '@/kit/IconButton';
import { ErrorState, SkeletonChatItem } from '@/kit/loading/states';
import type { ScreenProps } from '@/kit/routing/screens';
import ActionConfirmationModal from './ActionConfirmationModal';
import AIMessageBubble from './AIMessageBubble';
import TypingIndicator from './TypingIndicator';
import { useConversation } from './useConversation';
import VoiceInputButton from './VoiceInputButton';
import { Welcome } from './Welcome';

/** The conversation with the building's assistant, which asks before it does anything. */
export default function AIAssistantScreen({ navigation }: ScreenProps<'AIAssistant'>) {
  const { t } = useTranslation('ai');
  // The voice button calls setInput with a function, so a transcription joins what the field holds
  // when it arrives: "reserva la cancha" and "mañana a las 6" become one text with a space
  // between. An empty field takes the transcription alone.
  const { load, loading, sending, input, setInput, sendText, pending, ...chat } = useConversation();
  // Loading is asked about before the error, so the placeholders win if both are set. In either
  // case the composer stays on the screen but is blocked, because there is no conversation to send
  // to yet.
  const { error } = load;
  return (
    <View style={styles.screen}>
      <Header onBack={navigation.goBack} onNewChat={chat.startNewSession} loading={loading} />
      {loading ? (
        <View style={styles.instead}>
          <SkeletonChatItem />
          <SkeletonChatItem />
          <SkeletonChatItem />
        </View>
      ) : error ? (
        <View style={styles.instead}>
          <ErrorState
            error={error}
            title={t('errors.loadTitle')}
            message={t('errors.loadMessage')}
            onRetry={load.reload}
          />
        </View>
      ) : (
        <Messages messages={chat.messages} sent={chat.sent} sending={sending} onSend={sendText} />
      )}
      <ChatComposer
        value={input}
        onChangeText={setInput}
        onSend={() => sendText(input)}
        sending={sending}
        blocked={loading || !!error}
        waits
        placeholder={t('input.placeholder')}
        label={t('input.label')}
        before={
          <VoiceInputButton
            disabled={sending}
            onTranscription={(text) => setInput((written) => (written ? `${written} ${text}` : text))}
          />
        }
      />
      <ActionConfirmationModal
        visible={pending.visible}
        title={t('confirm.title')}
        message={pending.message}
        type={pending.type}
        loading={chat.isActing}
        onConfirm={chat.handleConfirm}
        onCancel={chat.handleReject}
      />
    </View>
  );
}

/** The same back arrow as in the other screens' headers. */
const BACK = <Icon name="chevron-left" size={26} color={COLORS.text} />;

interface HeaderProps {
  onBack: () => void;
  onNewChat: () => void;
  loading: boolean;
}

/**
 * Adds the top inset to its own padding, since the screen around it leaves no room for the status
 * bar. A new chat can't be started while the current one is still loading.
 */
function Header({ onBack, onNewChat, loading }: HeaderProps) {
  const { t } = useTranslation('ai');
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.header, { paddingTop: top + SPACING.sm }]}>
      <IconButton icon={BACK} variant="ghost" accessibilityLabel={t('header.back')} onPress={onBack} />
      <View style={styles.titles}>
        <Heading level={1} style={styles.title}>
          {t('header.title')}
        </Heading>
        <Text style={styles.subtitle}>{t('header.subtitle')}</Text>
      </View>
      <IconButton
        icon="pencil"
        variant="ghost"
        color={COLORS.accent}
        accessibilityLabel={t('header.newChat')}
        disabled={loading}
        onPress={onNewChat}
      />
    </View>
  );
}

/**
 * The memo compares these one by one by identity. If messages or onSend were created anew on each
 * render, every letter typed would render the conversation again.
 */
interface MessagesProps {
  messages: readonly AIMessage[];
  sent: number;
  sending: boolean;
  onSend: (text: string) => void;
}

/** Memoized: typing must not re-render the whole conversation with each letter. */
const Messages = memo(function Messages({ messages, sent, sending, onSend }: MessagesProps) {
  // The greeting gives way to the list with the first message. The typing indicator exists only in
  // the list, as its footer.
  if (!messages.length) {
    return (
      <ThreadScroller contentContainerStyle={styles.greeting}>
        <Welcome sending={sending} onSend={onSend} />
      </ThreadScroller>
    );
  }
  return (
    <ThreadList
      messages={messages}
      sent={sent}
      footer={sending ? <TypingIndicator /> : null}
      renderMessage={(message) => <AIMessageBubble message={message} />}
    />
  );
});

/**
 * `instead` fills the same space as the list would, which keeps the composer at the bottom.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: COLORS.background },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    paddingHorizontal: SPACING.xs,
    paddingBottom: SPACING.sm,
    borderBottomWidth: 1,
    borderBottomColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  titles: { flex: 1 },
  title: TYPOGRAPHY.h4,
  subtitle: TEXTS.small,
  instead: { flex: 1, padding: SPACING.lg },
  greeting: { padding: SPACING.lg },
});
