/*
 * Holds a topic's data in `useThread` and sends the changes made here through one function,
 * `change`, which edits what is loaded. Changes come from server events, from reactions, from
 * deleted messages and, through `page`, from votes and the managers' actions. The rules for each
 * change are the pure functions in `openTopic`; here they are tied to the topic, the server and
 * the order of requests.
 */
import { useRef } from 'react';
import { topicsAPI, type Reaction, type TopicMessage } from '@/api/topics';
import { logSlip } from '@/config/log';
import { useTranslation } from '@/i18n/text';
import { useThread } from '@/kit/conversation/useThread';
import { useAction } from '@/kit/forms/useAction';
import { isSame } from '@/kit/forms/useForm';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { useAuth } from '@/session/session';
import { CHANGES, reactionAfter, removeMessage, setReactions, type OpenTopic, type TopicEvent } from './openTopic';

/**
 * The API nests the messages in the topic. They are taken out so that the page has a single copy
 * of them, beside the topic, and missing lists become empty ones.
 */
async function loadTopic(topicId: string): Promise<OpenTopic> {
  const { topic, votes = [], linkedReports = [] } = await topicsAPI.getById(topicId);
  const { messages = [], ...shown } = topic;
  return { topic: shown, messages, votes, linkedReports };
}

const POLLING_INTERVAL = 15_000;

type ChangeTopic = (edit: (shown: OpenTopic) => OpenTopic) => void;

/** How votes and the managers' actions change the page's data. */
export interface TopicPage {
  change: ChangeTopic;
  /** Reloads the topic without showing that it loads. */
  catchUp: () => Promise<void>;
}

/**
 * Passes on only events of this topic; the id is turned into a string before it is compared. `E`
 * ties the name of the event to its payload and to its entry in `CHANGES`.
 */
function useTopicEvent<E extends TopicEvent>(event: E, topicId: string, change: ChangeTopic) {
  useServerEvent(event, (payload) => {
    if (payload && String(payload.topicId) === topicId) change((shown) => CHANGES[event](shown, payload));
  });
}

/** Loads a topic and its thread, and keeps them up to date with what others do. */
export function useTopic(topicId: string) {
  const { t } = useTranslation('topics');
  const { user } = useAuth();
  const thread = useThread<OpenTopic>({
    id: topicId,
    load: () => loadTopic(topicId),
    // Compares the messages and votes alone, so that polling fetches these rather than the whole
    // topic.
    hasNews: async (shown) => {
      const { messages = [], votes = [] } = await topicsAPI.getMessages(topicId);
      return !isSame([messages, votes], [shown.messages, shown.votes]);
    },
    event: { name: 'topicNewMessage', id: 'topicId' },
    send: async (content, files) => ({
      messages: (await topicsAPI.sendMessage(topicId, content, files)).topic.messages ?? [],
    }),
    failure: t('detail.sendError'),
    every: [POLLING_INTERVAL, POLLING_INTERVAL],
  });
  const { setData, follow: catchUp } = thread.load;
  // Does nothing while no data is loaded. Each edit gets the latest data, so edits that follow
  // closely build on one another.
  const change: ChangeTopic = (edit) => setData((shown) => shown && edit(shown));

  // Each event needs its own call: an entry added to `CHANGES` isn't heard until it is also listed
  // here. The calls are hooks, so they must not depend on a condition.
  useTopicEvent('topicVoteCreated', topicId, change);
  useTopicEvent('topicVoteUpdate', topicId, change);
  useTopicEvent('topicUpdated', topicId, change);
  useTopicEvent('topicMessageDeleted', topicId, change);
  useTopicEvent('topicMessageReaction', topicId, change);
  useTopicEvent('topicMessagesRead', topicId, change);

  /** Reactions are sent one after the other: the last press must reach the server last. */
  const reacting = useRef(Promise.resolve());
  const presses = useRef(0);
  // Shows the result of the press at once and puts the request at the end of the queue. `value` is
  // null when the press takes a reaction back.
  const react = (message: TopicMessage, pressed: Reaction['value']) => {
    const { value, reactions } = reactionAfter(message, user?._id ?? '', pressed);
    change((shown) => setReactions(shown, message._id, reactions));
    const press = ++presses.current;
    reacting.current = reacting.current.then(async () => {
      try {
        const answer = await topicsAPI.reactToMessage(topicId, message._id, value);
        // Only the answer to the latest press is shown. If a second press comes while the first is
        // on its way, the counter stands at 2 when answer 1 arrives; showing that answer would
        // briefly undo the second press on the screen.
        if (press === presses.current) change((shown) => setReactions(shown, message._id, answer.reactions));
      } catch (failure) {
        // The error is caught within this step, because a rejected promise would keep the later
        // steps of the queue from running. The reactions from before the press are put back first,
        // then the topic is read again.
        logSlip(failure);
        change((shown) => setReactions(shown, message._id, message.reactions));
        await catchUp(); // others may have reacted meanwhile
      }
    });
  };

  const remove = useAction((messageId: string) => topicsAPI.deleteMessage(topicId, messageId), {
    ask: () => ({
      title: t('detail.deleteMsgTitle'),
      message: t('detail.deleteMsgConfirm'),
      confirmText: t('detail.deleteMsgYes'),
      cancelText: t('detail.cancel'),
      destructive: true,
    }),
    busyKey: (messageId) => messageId,
    repeatable: true,
    about: () => thread.load.data?.topic.title,
    // The message leaves the page only once the server has deleted it. The event for the same
    // deletion then finds nothing to remove, so the order of the two doesn't matter.
    done: (_, messageId) => change((shown) => removeMessage(shown, messageId)),
    success: t('detail.deleted'),
    failure: () => t('detail.deleteMsgError'),
  });

  return {
    load: thread.load,
    sent: thread.list.sent,
    composer: thread.composer,
    page: { change, catchUp } satisfies TopicPage,
    react,
    remove: remove.run,
  };
}
