/*
 * Checks the right to read and the topic's id, then puts the page together from the thread, the
 * composer and the form of a new vote. `useTopic` supplies the data and the sending, and this
 * component adds only what belongs to the page: whether the vote form is open and when to scroll
 * to the end. A closed topic shows a banner in place of the composer.
 */
import { useState } from 'react';
import { useTranslation } from '@/i18n/text';
import { ClosedThread } from '@/kit/conversation/ClosedThread';
import { ThreadComposer } from '@/kit/conversation/ThreadComposer';
import { ThreadScreen } from '@/kit/conversation/ThreadScreen';
import { EmptyState } from '@/kit/loading/states';
import type { ScreenProps } from '@/kit/routing/screens';
import { Denied } from '../Denied';
import { useTopicRights } from '../rights';
import { Messages } from './Messages';
import { TopicInfo } from './TopicInfo';
import { useTopic } from './useTopic';
import { VoteForm } from './VoteForm';

/** One topic, with what people say and vote on it. */
export default function TopicDetailScreen({ route }: ScreenProps<'TopicDetail'>) {
  const { t } = useTranslation('topics');
  const { canRead } = useTopicRights();
  const { topicId, focusVoteId } = route.params ?? {};
  // The right comes before the id, so someone who may not read sees the refusal even when the id
  // is missing.
  if (!canRead) return <Denied />;
  if (!topicId) return <EmptyState icon="info" title={t('detail.notFound')} />;
  // The key keeps what was typed for one topic out of the next that is opened in its place.
  return <OneTopic key={topicId} topicId={topicId} focusVoteId={focusVoteId} />;
}

const MAX_LENGTH = 4000;

function OneTopic({ topicId, focusVoteId }: { topicId: string; focusVoteId?: string }) {
  const { t } = useTranslation('topics');
  const { canManage } = useTopicRights();
  const topic = useTopic(topicId);
  const { load, sent, composer, page } = topic;
  // Also false while nothing is loaded yet.
  const isClosed = load.data?.topic.status === 'CERRADO';
  const [asksForVote, setAsksForVote] = useState(false);
  /** Raised to scroll to the thread's end: for a vote created here, and for one that a notice on this page leads to. */
  const [votesToShow, setVotesToShow] = useState(0);
  // Counts up from the latest value, so a call made after an awaited reload doesn't work with an
  // old count. `Messages` gets the sum with `sent`: if that is 2 and one vote is to be shown, it
  // gets 3.
  const showVote = () => setVotesToShow((count) => count + 1);
  const [lastFocus, setLastFocus] = useState(focusVoteId);
  // Runs during rendering, when the route brings another vote to a page that is already open. The
  // first `focusVoteId` is the initial state and so doesn't raise the counter. `setLastFocus` is
  // needed to end this: without it the condition would stay true and React would render again and
  // again.
  if (focusVoteId !== lastFocus) {
    setLastFocus(focusVoteId);
    showVote();
  }
  // The vote form stays mounted and is only switched by `visible`, which is how its draft outlives
  // closing. After a vote is created, the scroll waits for the reload, because before that the
  // vote may not be in the list yet.
  return (
    <ThreadScreen load={load} gone={t('detail.notFound')}>
      {(shown) => (
        <>
          <Messages
            shown={shown}
            topic={topic}
            sent={sent + votesToShow}
            focusVoteId={focusVoteId}
            header={<TopicInfo shown={shown} page={page} onCreateVote={() => setAsksForVote(true)} />}
          />
          {isClosed ? (
            <ClosedThread text={t('detail.closedBanner')} draftKey={composer.draftKey} />
          ) : (
            <ThreadComposer {...composer} placeholder={t('detail.messagePlaceholder')} maxLength={MAX_LENGTH} />
          )}
          {canManage && (
            <VoteForm
              topicId={topicId}
              visible={asksForVote}
              onClose={() => setAsksForVote(false)}
              onCreated={() => load.reloadQuietly().then(showVote)}
            />
          )}
        </>
      )}
    </ThreadScreen>
  );
}
