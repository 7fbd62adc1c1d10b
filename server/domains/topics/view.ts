import type { LinkedReport } from '@/api/topics';
import { isAdministration, unitLabel, type Me, type Tools } from '../../domain';
import { reportsOfTopic } from '../report';
import { unreadIn, type StoredTopic, type StoredTopicMessage, type StoredVote } from './records';

/** Topics, messages and polls as `user` may see them; without a user, as they are sent to everybody in live events. */
export function topicView({ store, embed }: Pick<Tools, 'store' | 'embed'>) {
  /** Only a message's author sees who has read it. */
  const showMessage = ({ readBy, reactions, ...each }: StoredTopicMessage, user?: Me) => ({
    ...embed(each, 'senderId'),
    reactions: reactions.map((reaction) => embed(reaction, 'userId')),
    readBy: each.senderId === user?._id ? readBy.map((reading) => embed(reading, 'userId')) : [],
  });

  /** Shows who voted for what only once the poll is closed. */
  const showVote = ({ ballots, ...vote }: StoredVote, user?: Me) => {
    const countOf = (optionId: string) => ballots.filter((each) => each.optionId === optionId).length;
    const labelOf = (optionId: string) => vote.options.find(({ _id }) => _id === optionId)?.label ?? '';
    return {
      ...embed(vote, 'createdBy'),
      total: ballots.length,
      options: vote.options.map((option) => ({ ...option, count: countOf(option._id) })),
      ...(user && { myVote: ballots.find(({ userId }) => userId === user._id)?.optionId ?? null }),
      ...(vote.status === 'CLOSED' && {
        voters: ballots.map(({ unitId, optionId }) => ({
          unit: unitLabel(store.units.named(unitId)) || 'Administración',
          optionLabel: labelOf(optionId),
        })),
      }),
    };
  };

  const linkedReports = ({ _id }: StoredTopic): LinkedReport[] =>
    reportsOfTopic(store, _id).map((report) => ({
      _id: report._id,
      unitLabel: unitLabel(store.units.named(report.unitId)),
      status: report.status,
      isUrgent: report.isUrgent,
    }));

  /** A topic without its thread. Only the administration sees linked reports and the mail that it came from. */
  const frame = (topic: StoredTopic, user: Me) => {
    const { messages, votes, sourceMail, ...shown } = topic;
    return {
      ...embed(shown, 'createdBy'),
      lastMessageAt: messages.at(-1)?.sentAt,
      unreadCount: unreadIn(topic, user).length,
      messageCount: messages.length,
      mediaCount: messages.reduce((count, { media }) => count + media.length, topic.media.length),
      hasOpenVote: votes.some(({ status }) => status === 'OPEN'),
      ...(isAdministration(user) && { sourceMail, linkedReportsCount: reportsOfTopic(store, topic._id).length }),
    };
  };
  const thread = ({ messages, votes }: StoredTopic, user: Me) => ({
    messages: messages.map((each) => showMessage(each, user)),
    votes: votes.map((each) => showVote(each, user)),
  });
  const show = (topic: StoredTopic, user: Me) => {
    const { messages, votes } = thread(topic, user);
    return {
      topic: { ...frame(topic, user), messages },
      linkedReports: isAdministration(user) ? linkedReports(topic) : [],
      votes,
    };
  };
  return { showMessage, showVote, frame, thread, show };
}
