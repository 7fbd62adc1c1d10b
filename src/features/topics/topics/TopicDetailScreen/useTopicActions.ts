/*
 * Gives managers the actions on one topic, each of which brings its result into the page through
 * `change`. A new status goes through `settle`, a new category is shown before the server has
 * answered, and an update is described by `note` for the form that sends it. All three can read
 * the topic again to find out whether a request took effect.
 */
import { topicCategoryOf, type TopicCategory } from '@/api/enums';
import { topicsAPI, type Topic, type TopicStatus, type TopicUpdate } from '@/api/topics';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { settleOn } from '../../settle';
import type { OpenTopic } from './openTopic';
import type { TopicPage } from './useTopic';

/** The actions of a topic's managers: change its status and category, publish updates. */
export function useTopicActions({ _id: topicId, title }: OpenTopic['topic'], { change, catchUp }: TopicPage) {
  const { t } = useTranslation('topics');
  const about = () => title;
  // Replaces the topic but keeps the page's messages, votes and reports. `messages` is left out
  // because the page keeps the messages beside the topic, not in it.
  const show = ({ messages, ...topic }: Topic) => change((shown) => ({ ...shown, topic }));
  const read = () => topicsAPI.getById(topicId);
  const settle = settleOn({ read, recordIn: ({ topic }) => topic, show });

  // The second argument tells from a topic whether it already has the wanted status.
  const moveTo = (status: TopicStatus) =>
    settle(topicsAPI.updateStatus(topicId, status), (now) => now.status === status);
  const move = useAction(moveTo, {
    // Closing is the one move that asks first; null stands for no question.
    ask: (status) =>
      status === 'CERRADO'
        ? {
            title: t('detail.closeConfirmTitle'),
            message: t('detail.closeConfirmMsg'),
            confirmText: t('detail.toCerrado'),
            cancelText: t('detail.cancel'),
            destructive: true,
          }
        : null,
    busyKey: (status) => status,
    about,
    success: (_, status) => t(`detail.statusChanged.${status}`),
    failure: t('detail.actionError'),
  });

  const setCategory = (category?: TopicCategory) =>
    change((shown) => ({ ...shown, topic: { ...shown.topic, category } }));
  // The caller passes the former category along, since by the time a request fails the page
  // already shows the new one. After an error, `afterLostAnswer` gets a check that reads the topic
  // and compares its category with the chosen one.
  const categorize = useAction<[category: TopicCategory, former: TopicCategory | undefined], void>(
    async (category, former) => {
      setCategory(category);
      try {
        await topicsAPI
          .updateCategory(topicId, category)
          .catch(afterLostAnswer(async () => topicCategoryOf((await read()).topic) === category));
      } catch (failure) {
        // The former category comes back at once, without waiting for the reload. The error is
        // thrown on so that `useAction` learns of it and doesn't take the change for a success.
        setCategory(former);
        void catchUp(); // another choice may have been made meanwhile
        throw failure;
      }
    },
    {
      busyKey: (category) => category,
      about,
      success: (_, category) => t('category.changed', { name: t(`category.${category}`) }),
      failure: t('category.changeError'),
    },
  );

  /** The options with which the form of an update calls `useSendOnce`. */
  const note = {
    kind: `note ${topicId}`,
    // The answer holds the whole topic, with the new update in it. When the event brings that
    // update too, `addUpdate` knows it by its id and doesn't add it twice.
    send: async ({ text }: { text: string }) => show((await topicsAPI.addUpdate(topicId, text)).topic),
    list: async () => {
      const { topic } = await read();
      show(topic); // with the note, if it is there
      return topic.updates ?? [];
    },
    // An exact comparison, which relies on `UpdateComposer` passing the text on already trimmed.
    isSame: (made: { text: string }, sent: { text: string }) => made.text === sent.text,
    madeAt: ({ createdAt }: TopicUpdate) => createdAt,
    nameOf: ({ text }: TopicUpdate) => text,
  };
  return { move, categorize, note, about };
}
