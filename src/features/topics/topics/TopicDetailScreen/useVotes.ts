import { useState } from 'react';
import type { TopicVote } from '../../../../api/topics';
import { topicsAPI } from '../../../../api/topics';
import { useTranslation } from '../../../../i18n/text';
import { shareText, smartLink } from '../../../../kit/share';
import { useAction } from '../../../../kit/useAction';
import { putVote } from './openTopic';
import type { ChangeTopic } from './useTopic';

/** What people do with the votes of a topic. An option that was chosen and not sent stays chosen whatever arrives. */
export function useVotes(topicId: string, change: ChangeTopic) {
  const { t } = useTranslation('topics');
  const [chosen, setChosen] = useState<Record<string, string>>({});
  const chosenIn = ({ _id, myVote }: TopicVote) => chosen[_id] ?? myVote ?? '';

  const busyKey = ({ _id }: TopicVote) => _id;
  const show = ({ vote }: { vote: TopicVote }) => change((shown) => putVote(shown, vote));
  const cast = useAction((vote: TopicVote) => topicsAPI.castVote(topicId, vote._id, chosenIn(vote)), {
    busyKey,
    done: show,
    success: t('vote.castOk'),
    failure: t('detail.actionError'),
  });
  const close = useAction((vote: TopicVote) => topicsAPI.closeVote(topicId, vote._id), {
    ask: () => ({
      title: t('vote.closeConfirmTitle'),
      message: t('vote.closeConfirmMsg'),
      confirmText: t('vote.close'),
      cancelText: t('vote.cancel'),
      destructive: true,
    }),
    busyKey,
    done: show,
    success: t('vote.closedOk'),
    failure: t('detail.actionError'),
  });

  /** For the card of one vote. */
  return (vote: TopicVote) => ({
    chosen: chosenIn(vote),
    onChoose: (optionId: string) => setChosen((was) => ({ ...was, [vote._id]: optionId })),
    isCasting: cast.isBusy(vote._id),
    onCast: () => void cast.run(vote),
    isClosing: close.isBusy(vote._id),
    onClose: () => void close.run(vote),
    onShare: () => {
      const link = smartLink(`ir/tema?id=${topicId}&vote=${vote._id}`);
      void shareText(`${t('vote.shareMessage', { question: vote.question })}\n${link}`, link);
    },
  });
}
