import type { TopicCategory } from '../../../../api/enums';
import type { Topic, TopicStatus, TopicUpdate } from '../../../../api/records';
import { topicsAPI } from '../../../../api/topics';
import { useTranslation } from '../../../../i18n/text';
import { useAction } from '../../../../kit/useAction';
import { useSendOnce } from '../../../../kit/useSendOnce';
import type { ChangeTopic } from './useTopic';

/** What a topic's managers do with it. */
export function useTopicActions(topicId: string, change: ChangeTopic, onRefused: () => Promise<void>) {
  const { t } = useTranslation('topics');
  const show = ({ messages, ...topic }: Topic) => change((shown) => ({ ...shown, topic }));

  const move = useAction(async (status: TopicStatus) => (await topicsAPI.updateStatus(topicId, status)).topic, {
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
    done: show,
    success: (_, status) => t(`detail.statusChanged.${status}`),
    failure: t('detail.actionError'),
  });

  const setCategory = (category?: TopicCategory) =>
    change((shown) => ({ ...shown, topic: { ...shown.topic, category } }));
  const categorize = useAction<[category: TopicCategory, former: TopicCategory | undefined], void>(
    async (category, former) => {
      setCategory(category);
      try {
        await topicsAPI.updateCategory(topicId, category);
      } catch (failure) {
        setCategory(former);
        void onRefused(); // another choice may have been made meanwhile
        throw failure;
      }
    },
    {
      busyKey: (category) => category,
      success: (_, category) => t('category.changed', { name: t(`category.${category}`) }),
      failure: t('category.changeError'),
    },
  );

  const publishOnce = useSendOnce<{ text: string }, TopicUpdate, void>({
    kind: `note ${topicId}`,
    send: async ({ text }) => show((await topicsAPI.addUpdate(topicId, text)).topic),
    list: async () => (await topicsAPI.getById(topicId)).topic.updates ?? [],
    isSame: (one, other) => one.text === other.text,
    madeAt: ({ createdAt }) => createdAt,
  });
  return { move, categorize, publish: publishOnce };
}
