import { topicCategoryOf, type TopicCategory } from '@/api/enums';
import type { Topic, TopicStatus } from '@/api/topics';
import { matchesSearch } from '@/kit/lists/search';

/** "active" are all that aren't closed, and closed ones with unread messages. */
export type StatusFilter = 'all' | 'active' | TopicStatus;
export type CategoryFilter = 'all' | TopicCategory;

const hasNews = ({ unreadCount = 0 }: Topic) => unreadCount > 0;

/** Topics with unread messages come first; apart from that, the server's order stays. */
export function filterTopics(
  topics: readonly Topic[],
  status: StatusFilter,
  search: string,
  category: CategoryFilter = 'all',
): Topic[] {
  const keeps = (topic: Topic) =>
    (category === 'all' || topicCategoryOf(topic) === category) &&
    (status === 'all' ||
      topic.status === status ||
      (status === 'active' && (topic.status !== 'CERRADO' || hasNews(topic)))) &&
    matchesSearch([topic.title, topic.description], search);
  return topics.filter(keeps).sort((one, other) => Number(hasNews(other)) - Number(hasNews(one)));
}
