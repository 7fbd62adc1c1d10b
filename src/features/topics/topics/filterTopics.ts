import { topicCategoryOf, type TopicCategory } from '@/api/enums';
import type { Topic, TopicStatus } from '@/api/topics';
import { searchKey } from '@/kit/lists/search';

/** "active": whatever isn't closed, or has something to read. */
export type StatusFilter = 'all' | 'active' | TopicStatus;
export type CategoryFilter = 'all' | TopicCategory;

const hasNews = ({ unreadCount = 0 }: Topic) => unreadCount > 0;

/** Topics with something to read come first; otherwise they keep the server's order. */
export function filterTopics(
  topics: readonly Topic[],
  status: StatusFilter,
  search: string,
  category: CategoryFilter = 'all',
): Topic[] {
  const wanted = searchKey(search);
  const keeps = (topic: Topic) =>
    (category === 'all' || topicCategoryOf(topic) === category) &&
    (status === 'all' ||
      topic.status === status ||
      (status === 'active' && (topic.status !== 'CERRADO' || hasNews(topic)))) &&
    (!wanted || [topic.title, topic.description].some((text) => searchKey(text).includes(wanted)));
  return topics.filter(keeps).sort((one, other) => Number(hasNews(other)) - Number(hasNews(one)));
}
