/*
 * Checks filterTopics with one small list and a table of cases. Each case compares the resulting
 * ids, joined by blanks, so a wrong order fails just like a missing topic.
 */
import type { Topic } from '../../../api/records';
import { filterTopics } from './filterTopics';

/**
 * The id doubles as title, so a search can also match an id unless the case sets a title.
 */
const topic = (_id: string, fields: Partial<Topic> = {}): Topic => ({ _id, title: _id, status: 'ABIERTO', ...fields });
const idsOf = (...asked: Parameters<typeof filterTopics>) =>
  filterTopics(...asked)
    .map(({ _id }) => _id)
    .join(' ');

/**
 * The order matters: 'doneWithNews' stands last, so its move to the front is visible. Under
 * 'active', 'done' drops out and the rest stays 'old new odd'.
 */
const TOPICS = [
  topic('old', { createdAt: '2020-01-01T00:00:00Z' }),
  topic('done', { status: 'CERRADO' }),
  topic('new', { category: 'LIMPIEZA', status: 'EN_PROCESO', title: 'Piscina', description: 'Limpiar el PEÑÓN' }),
  topic('odd', { category: 'ROBOTS' as never, unreadCount: 0 }),
  topic('doneWithNews', { status: 'CERRADO', unreadCount: 3 }),
];

test.each<[string, string, Parameters<typeof filterTopics>]>([
  ['what has news comes first, the rest keeps its order', 'doneWithNews old new odd', [TOPICS, 'active', '']],
  ['all', 'doneWithNews old done new odd', [TOPICS, 'all', '']],
  ['one status', 'doneWithNews done', [TOPICS, 'CERRADO', '']],
  ['an unknown category counts as general', 'doneWithNews old odd', [TOPICS, 'active', '', 'GENERAL']],
  ['one category', 'new', [TOPICS, 'active', '', 'LIMPIEZA']],
  ['words without their accents and capitals', 'new', [TOPICS, 'active', ' el penon ']],
  ['words with accents, of a text without', 'new', [TOPICS, 'active', 'PÍSCINA']],
  ['blanks are no search', 'doneWithNews old new odd', [TOPICS, 'active', '  ']],
])('%s', (_, expected, asked) => expect(idsOf(...asked)).toBe(expected));
