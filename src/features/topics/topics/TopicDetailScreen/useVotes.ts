/*
 * Builds the props that a vote's card needs from three things: the options chosen on this device,
 * the vote as the page last showed it, and two actions for casting and closing. Both actions hand
 * their request to the same settling step, which can read the votes again and put the matching one
 * into the page through `change`. The hook returns a function, so one call serves the cards of a
 * topic's votes and state is told apart by vote id.
 */
import { useState } from 'react';
import { topicsAPI, type TopicVote } from '@/api/topics';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { shareText, smartLink } from '@/kit/values/share';
import { settleOn } from '../../settle';
import { putVote } from './openTopic';
import type { TopicPage } from './useTopic';

/** Voting in a topic, and closing and sharing its votes. An option chosen but not sent yet survives reloads. */
export function useVotes(topicId: string, { change }: TopicPage) {
  const { t } = useTranslation('topics');
  const [chosen, setChosen] = useState<Record<string, string>>({});
  // A local choice wins over the recorded vote, and '' means neither exists. With myVote 'a' and a
  // tap on 'b' this gives 'b'.
  const chosenIn = ({ _id, myVote }: TopicVote) => chosen[_id] ?? myVote ?? '';

  // The same id is passed to isBusy below, so one card's request doesn't mark the others as busy.
  const busyKey = ({ _id }: TopicVote) => _id;
  const settleFor = ({ _id }: TopicVote) =>
    settleOn({
      // The vote is looked up by id among the topic's messages. If it isn't there, `vote` is
      // undefined and `show` leaves the page as it is.
      read: async () => ({ vote: (await topicsAPI.getMessages(topicId)).votes?.find((each) => each._id === _id) }),
      recordIn: ({ vote }) => vote,
      show: (vote) => vote && change((shown) => putVote(shown, vote)),
    });

  const castVote = (vote: TopicVote) => {
    const optionId = chosenIn(vote);
    return settleFor(vote)(topicsAPI.castVote(topicId, vote._id, optionId), (now) => now?.myVote === optionId);
  };
  const about = ({ question }: TopicVote) => question;
  const cast = useAction(castVote, { busyKey, about, success: t('vote.castOk'), failure: t('detail.actionError') });
  const closeVote = (vote: TopicVote) =>
    settleFor(vote)(topicsAPI.closeVote(topicId, vote._id), (now) => now?.status === 'CLOSED');
  const close = useAction(closeVote, {
    ask: () => ({
      title: t('vote.closeConfirmTitle'),
      message: t('vote.closeConfirmMsg'),
      confirmText: t('vote.close'),
      cancelText: t('vote.cancel'),
      destructive: true,
    }),
    busyKey,
    about,
    success: t('vote.closedOk'),
    failure: t('detail.actionError'),
  });

  /** The props of a vote's card. */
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
