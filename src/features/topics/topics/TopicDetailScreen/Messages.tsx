/*
 * Renders a topic's thread from messages and votes that are loaded elsewhere. A message of kind
 * 'VOTE' is only a marker: its id leads to the vote, whose card takes its place. Other messages
 * become bubbles with a footer, whose actions go to the `topic` functions or open the dialog of
 * readers, which is kept here once for the whole thread.
 */
import { useState, type ReactElement } from 'react';
import { fullNameOf, idOf } from '@/api/refs';
import type { TopicMessage } from '@/api/topics';
import { formatTime } from '@/i18n/format';
import { MessageBubble } from '@/kit/conversation/MessageBubble';
import { ThreadList } from '@/kit/conversation/ThreadList';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { useAuth } from '@/session/session';
import { Readers } from '../Readers';
import { MessageFooter } from './MessageFooter';
import type { OpenTopic } from './openTopic';
import { ReadersDialog } from './ReadersDialog';
import type { useTopic } from './useTopic';
import { useVotes } from './useVotes';
import { VoteCard } from './VoteCard';

interface Props {
  shown: OpenTopic;
  /**
   * Just the parts of `useTopic` that the thread needs: the page for the votes and the two message
   * actions.
   */
  topic: Pick<ReturnType<typeof useTopic>, 'page' | 'react' | 'remove'>;
  sent: number;
  /** The vote that a link or notice led to: the thread then opens at its end. */
  focusVoteId?: string;
  header: ReactElement;
}

/** The thread of a topic: what people wrote, with the votes in their places. */
export function Messages({ shown, topic, sent, focusVoteId, header }: Props) {
  const { user } = useAuth();
  const { open, viewer } = useFileViewer();
  // Called once for the thread, as a hook can't run inside `renderVote`; the function it returns
  // gives the props for a single vote.
  const voting = useVotes(shown.topic._id, topic.page);
  // The message whose readers are shown; null keeps the dialog closed.
  const [readersOf, showReaders] = useState<TopicMessage | null>(null);

  const renderVote = (voteId?: string) => {
    // A marker whose vote isn't among the loaded ones renders nothing.
    const vote = shown.votes.find(({ _id }) => _id === voteId);
    return vote ? <VoteCard vote={vote} isFocused={voteId === focusVoteId} {...voting(vote)} /> : null;
  };
  const renderMessage = (message: TopicMessage) => {
    if (message.kind === 'VOTE') return renderVote(message.voteId);
    const { _id, senderId, content, media, sentAt } = message;
    // Without a user no message is one's own; the check also guards the access to `user._id`.
    const mine = !!user && idOf(senderId) === user._id;
    // A message without an `_id` gets no footer, since deleting needs the id.
    return (
      <MessageBubble
        mine={mine}
        content={content}
        time={formatTime(sentAt)}
        senderName={fullNameOf(senderId)}
        media={media}
        onOpenImage={(url, originalName) => void open({ url, originalName }, { isPicture: true })}
        footer={
          _id && (
            <MessageFooter
              message={message}
              userId={user?._id}
              mine={mine}
              onReact={(value) => topic.react(message, value)}
              onShowReaders={() => showReaders(message)}
              onRemove={() => void topic.remove(_id)}
            />
          )
        }
      />
    );
  };
  // A closed topic has no line about its readers at the end. `viewer` has to be rendered for
  // `open` to have a place to show files.
  return (
    <>
      <ThreadList
        messages={shown.messages}
        sent={sent}
        news={shown.topic.unreadCount}
        opensAtTop={!focusVoteId}
        header={header}
        footer={shown.topic.status === 'CERRADO' ? null : <Readers topic={shown.topic} />} // right above the text field
        renderMessage={renderMessage}
      />
      <ReadersDialog message={readersOf} onClose={() => showReaders(null)} />
      {viewer}
    </>
  );
}
