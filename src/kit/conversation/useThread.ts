import { useCallback, useRef, useState } from 'react';
import { AppState } from 'react-native';
import type { Message } from '@/api/intercom';
import type { ServerEvent, ServerEvents } from '@/api/liveEvents';
import type { FilePart } from '@/api/multipart';
import { idOf } from '@/api/refs';
import { fallBackTo } from '@/config/log';
import { readConversation } from '@/session/reading';
import { useAuth } from '@/session/session';
import { useSocket } from '@/session/socket';
import { keepCopy, nameOf } from '../files/file';
import { useAction } from '../forms/useAction';
import { useSendOnce } from '../forms/useSendOnce';
import { useAppReturn, useInFront, useOwnScreen } from '../layout/focus';
import { useAsyncData } from '../loading/useAsyncData';
import { usePolling } from '../loading/usePolling';
import { useServerEvent } from '../loading/useServerEvent';
import { useLatest } from '../useLatest';
import { changeDraft, type Draft } from './drafts';

/** A record with a thread: a chat, a report, a topic. */
interface Threaded {
  messages?: Message[];
}

interface Options<R> {
  id: string;
  /** Loads the whole record. `isSeen`: the thread is on the screen, so its messages count as read. */
  load: (isSeen: boolean) => Promise<R>;
  /** A smaller request for polling: the record is only loaded if this tells that there is something new. */
  hasNews?: (shown: R) => Promise<boolean>;
  /** The real-time event of a new message, and the field of its payload that names the record. */
  event: { [E in ServerEvent]: { name: E; id: keyof ServerEvents[E] } }[ServerEvent];
  /** Sends a message, and returns the record that has it now, or at least the record's `messages`. */
  send: (content: string, files: FilePart[]) => Promise<Threaded>;
  /** As for `useAction`. */
  failure: string;
  /** As for `useAction`: whom the message is for. */
  about?: () => string;
  /** How often to poll, in ms, while the real-time channel is connected and while it isn't. */
  every?: [connected: number, cutOff: number];
}

/** A message that is being sent, with the field names of a `Message`. */
type Leaving = Pick<Message, 'content'> & Pick<Draft, 'edits'> & { media: FilePart[] };
const inShort = ({ content = '', media = [] }: Leaving | Message) =>
  [content, ...media.map((file: Parameters<typeof nameOf>[0]) => nameOf(file))].join('\n');

/**
 * Keeps a thread of messages up to date with what others write, holds the draft, and sends each message once.
 *
 *     const thread = useThread({
 *       id: reportId,
 *       load: async () => (await reportAPI.getById(reportId)).report,
 *       hasNews: async ({ messages }) => (await reportAPI.getMessages(reportId)).length !== messages.length,
 *       event: { name: 'reportNewMessage', id: 'reportId' },
 *       send: async (content, files) => (await reportAPI.sendMessage(reportId, content, files)).report,
 *       failure: t('sendError'),
 *     });
 *     <ThreadScreen load={thread.load} gone={t('unavailable')}>
 *       {(report) => (
 *         <>
 *           <ThreadList {...thread.list} … />
 *           <ThreadComposer {...thread.composer} placeholder={t('placeholder')} />
 *         </>
 *       )}
 *     </ThreadScreen>
 */
export function useThread<R extends Threaded>(options: Options<R>) {
  const { id, event, every: [connected, cutOff] = [30_000, 5000], failure, about } = options;
  const { user } = useAuth();
  const { isConnected } = useSocket();
  const { isInFront } = useOwnScreen();
  const latest = useLatest(options);
  const isSeen = () => isInFront() && AppState.currentState !== 'background';

  const load = useAsyncData(async () => (await latest.current.load(isSeen())) ?? null, [id]);
  const { follow, setData } = load;
  usePolling(
    async () => {
      const { hasNews } = latest.current;
      if (!hasNews || !load.data || load.error || (await hasNews(load.data).catch(fallBackTo(false)))) await follow();
    },
    isConnected ? connected : cutOff,
  );
  useServerEvent(event.name, (payload) => {
    const told: Record<string, unknown> = payload ?? {};
    // Loading marks the messages of some threads as read, so it has to wait until the thread is on the screen.
    if (String(told[event.id]) === id && isSeen()) void follow();
  });
  useInFront(useCallback(() => readConversation(id), [id]));
  // Messages that came while the app was in the background are seen now.
  useAppReturn(() => void follow());

  const draftKey = `${user?._id} ${id}`;
  const [sent, setSent] = useState(0);

  /** The thread as the latest response has it. */
  const answer = useRef<Threaded>(undefined);
  /** Keeps that, and returns the person's own messages in it. */
  const ownIn = (record: Threaded) => {
    answer.current = record;
    return (record.messages ?? []).filter(({ senderId }) => idOf(senderId) === user?._id);
  };
  const sendOnce = useSendOnce({
    kind: `message ${id}`,
    send: ({ content = '', media }: Leaving) => latest.current.send(content, media),
    recordIn: (record) => ownIn(record).at(-1),
    list: async () => ownIn(await latest.current.load(false)),
    isSame: (message, sent) => inShort(message) === inShort(sent),
    madeAt: ({ sentAt }) => sentAt,
    // An unchanged draft that is sent again is the same message; the same text typed again is another.
    about: ({ edits }) => String(edits),
  });

  const { run: send } = useAction(
    async (draft: Draft) => {
      const content = draft.text.trim();
      const media = [...draft.files];
      changeDraft(draftKey, () => ({ sending: true, leaving: draft.text }));
      try {
        const message = await sendOnce({ content, media, edits: draft.edits });
        message?.media?.forEach((stored, at) => media[at] && keepCopy(stored, media[at]));
        // If a record loaded meanwhile already has the message, it is newer than this response.
        const isThere = (record?: R) => record?.messages?.some(({ _id }) => _id === message?._id);
        setData((shown) => (isThere(shown) ? shown : ({ ...shown, ...answer.current } as R)));
        setSent((count) => count + 1);
        // Keeps what the person has added since.
        changeDraft(draftKey, (now) => ({
          text: now.text.slice(now.leaving.length).trimStart(),
          files: now.files.filter((file) => !media.includes(file)),
        }));
      } finally {
        changeDraft(draftKey, () => ({ sending: false, leaving: '' }));
      }
    },
    { failure, about },
  );

  return {
    load,
    /** For a `ThreadList`. */
    list: { messages: load.data?.messages as R['messages'], sent },
    /** For a `ThreadComposer`. */
    composer: { draftKey, send },
  };
}
