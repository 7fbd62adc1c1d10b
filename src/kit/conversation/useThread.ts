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
  /** The whole record. `isSeen`: the person has the thread before their eyes, so what it holds counts as read. */
  load: (isSeen: boolean) => Promise<R>;
  /** Asks with less than the whole record whether there is more than what is shown: it is then loaded. For timers. */
  hasNews?: (shown: R) => Promise<boolean>;
  /** The real-time event that tells of a new message, and where its payload names the record. */
  event: { [E in ServerEvent]: { name: E; id: keyof ServerEvents[E] } }[ServerEvent];
  /** Sends a message and gives back the record with it, or no more than its thread. */
  send: (content: string, files: FilePart[]) => Promise<Threaded>;
  /** Told when the server gives no reason of its own. */
  failure: string;
  /** Whom it is written to, for a failure that is told on another page. */
  about?: () => string;
  /** Milliseconds between two looks, while the real-time channel is up and while it is down. */
  every?: [connected: number, cutOff: number];
}

/** A message as it leaves, in the words of the one that it becomes. */
type Leaving = Pick<Message, 'content'> & Pick<Draft, 'edits'> & { media: FilePart[] };
const inShort = ({ content = '', media = [] }: Leaving | Message) =>
  [content, ...media.map((file: Parameters<typeof nameOf>[0]) => nameOf(file))].join('\n');

/**
 * All that makes a thread live: it follows what others write, holds what is being written, and sends it once.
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
    // To some threads, loading is reading: nobody has read what comes while they look elsewhere.
    if (String(told[event.id]) === id && isSeen()) void follow();
  });
  useInFront(useCallback(() => readConversation(id), [id]));
  // What came while the app was out of sight is seen now.
  useAppReturn(() => void follow());

  const draftKey = `${user?._id} ${id}`;
  const [sent, setSent] = useState(0);

  /** The newest state that a send has brought, and the own message in it. */
  const answer = useRef<Threaded>(undefined);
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
    // Sent again untouched, it is the earlier one. The same words typed anew are another.
    about: ({ edits }) => String(edits),
  });

  const { run: send } = useAction(
    async (draft: Draft) => {
      const content = draft.text.trim();
      const media = [...draft.files];
      changeDraft(draftKey, () => ({ sending: true }));
      try {
        const message = await sendOnce({ content, media, edits: draft.edits });
        message?.media?.forEach((stored, at) => media[at] && keepCopy(stored, media[at]));
        // What was loaded meanwhile and holds the message already is newer than the answer to it.
        const isThere = (record?: R) => record?.messages?.some(({ _id }) => _id === message?._id);
        setData((shown) => (isThere(shown) ? shown : ({ ...shown, ...answer.current } as R)));
        setSent((count) => count + 1);
        // What was added while it was on its way is still to be sent.
        changeDraft(draftKey, (now) => ({
          text: now.text.startsWith(draft.text) ? now.text.slice(draft.text.length).trimStart() : now.text,
          files: now.files.filter((file) => !media.includes(file)),
        }));
      } finally {
        changeDraft(draftKey, () => ({ sending: false }));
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
