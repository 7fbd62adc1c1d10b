import { useCallback, useEffect, useRef, useState } from 'react';
import { aiAPI, type AIMessage, type AISession } from '@/api/ai';
import { logFailure } from '@/config/log';
import { useTranslation, type NameIn } from '@/i18n/text';
import { hideToast } from '@/kit/feedback';
import { useAction, type ActionFailure } from '@/kit/forms/useAction';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { assistantMessage, ownMessage, withOutcome, withUnsent } from './messages';

/** No action of the assistant waits for a confirmation. */
const NOTHING_PENDING = { visible: false, message: '', toolCallId: '', type: 'default' };

/** The person's conversation with the assistant, and the action that waits for their confirmation. */
export function useConversation() {
  const { t } = useTranslation('ai');
  const [input, setInput] = useState('');
  const [pending, setPending] = useState(NOTHING_PENDING);
  /** Each time this grows, the list scrolls to its end. */
  const [sent, setSent] = useState(0);

  const shown = useRef<AISession>(undefined);
  const load = useAsyncData<AISession>(
    async () => {
      const { session } = await aiAPI.getActiveSession();
      if (!session) throw new Error('No conversation');
      return withUnsent(session, shown.current);
    },
    [],
    { reloadOnFocus: false },
  );
  const { data: session, setData, follow, reload } = load;
  useEffect(() => void (shown.current = session), [session]);
  const { messages = [] } = session ?? {};

  const change = (edit: (messages: readonly AIMessage[]) => AIMessage[]) => {
    setData((was) => ({ _id: '', ...was, messages: edit(was?.messages ?? []) }));
    setSent((count) => count + 1);
  };
  const append = (message: AIMessage) => change((was) => [...was, message]);
  const settle = (outcome: AIMessage) => change((was) => withOutcome(was, outcome));
  /** Failures are told in the app's own words. What the server said only goes to the log. */
  const reasonOf = ({ cause }: ActionFailure, said: NameIn<'ai', 'errors'>) => {
    logFailure('Assistant:', cause);
    return t(`errors.${said}`);
  };
  const hide = () => setPending((was) => ({ ...was, visible: false }));
  const { _id: sessionId = '' } = session ?? {};
  const { toolCallId } = pending;

  const { run: send, busy: sending } = useAction(
    async (text: string) => {
      setInput('');
      append(ownMessage(text));
      const reply = await aiAPI.sendMessage(text);
      const { type, message, sources, displayData } = reply;
      if (type === 'confirmation_required') {
        setPending({
          visible: true,
          message: displayData?.confirmationMessage || message,
          toolCallId: reply.toolCallId || '',
          type: displayData?.type || 'default',
        });
        settle(assistantMessage('msg', message));
      } else settle(assistantMessage('msg', message, { sources }));
      if (reply.sessionId) setData((was) => ({ ...was, _id: reply.sessionId! }));
    },
    {
      failure: (error) => {
        settle(assistantMessage('error', reasonOf(error, 'sendMessage')));
        return null;
      },
    },
  );
  const sendText = useCallback(
    (text: string) => {
      if (text.trim()) void send(text.trim());
    },
    [send],
  );

  const confirming = useAction(
    async () => {
      if (!sessionId || !toolCallId) {
        hide();
        return append(assistantMessage('error', t('errors.confirmNoSession')));
      }
      const { message } = await aiAPI.confirmAction(toolCallId, sessionId);
      settle(assistantMessage('result', message));
      hide();
      hideToast(); // an earlier try's failure would be shown above the result
    },
    {
      // The dialog stays open for another try and covers the conversation: the failure is told in a toast, too.
      failure: (error) => {
        const reason = reasonOf(error, 'confirmAction');
        append(assistantMessage('error', reason));
        return reason;
      },
    },
  );
  const rejecting = useAction(
    async () => {
      try {
        if (!sessionId || !toolCallId) return;
        settle(assistantMessage('reject', (await aiAPI.rejectAction(toolCallId, sessionId)).message));
      } finally {
        hide();
      }
    },
    { failure: (error) => reasonOf(error, 'rejectAction') },
  );

  const starting = useAction(
    async () => {
      await aiAPI.newSession();
      shown.current = undefined; // or messages that never arrived would be taken along
      await reload();
    },
    {
      ask: () =>
        messages.length
          ? {
              title: t('newChat.confirmTitle'),
              message: t('newChat.confirmMessage'),
              confirmText: t('newChat.confirmButton'),
            }
          : null,
      failure: (error) => reasonOf(error, 'newSession'),
    },
  );

  // When the administration has answered a question, the answer appears in the conversation.
  useServerEvent('notification', (notice) => {
    if (!notice || notice.type === 'AI_ANSWER') void follow();
  });

  return {
    load,
    messages,
    sent,
    input,
    setInput,
    sendText,
    sending,
    loading: load.loading || starting.busy,
    startNewSession: starting.run,
    pending,
    isActing: confirming.busy || rejecting.busy,
    handleConfirm: confirming.run,
    handleReject: rejecting.run,
  };
}
