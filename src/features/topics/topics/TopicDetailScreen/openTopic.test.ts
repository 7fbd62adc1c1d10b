/*
 * Tests the pure functions that change a topic's data, with one small topic as their common
 * starting point. The functions return new data and leave `shown` as it is, so the tests can share
 * it in whatever order they run.
 */
import type { UserRef } from '@/api/records';
import type { TopicMessage, TopicVote } from '@/api/topics';
import { CHANGES, reactionAfter, shareOf, type OpenTopic } from './openTopic';

/**
 * A whole user record, while `readBy` below names the same person by the bare id 'ana'. The tests
 * thereby cover comparison across both forms of a reference.
 */
const ana: UserRef = { _id: 'ana', firstName: 'Ana', lastName: 'Him', role: 'OWNER' };
const vote = (_id: string, fields: Partial<TopicVote> = {}): TopicVote => ({
  _id,
  question: '¿Sí?',
  status: 'OPEN',
  options: [],
  ...fields,
});
const message = (_id: string, fields: Partial<TopicMessage> = {}): TopicMessage => ({ _id, sentAt: '', ...fields });
const shown: OpenTopic = {
  topic: { _id: 't', title: 'Portón', status: 'ABIERTO' },
  messages: [message('1', { readBy: [{ userId: 'ana' }] }), message('2')],
  votes: [vote('mine', { myVote: 'yes' }), vote('new', { myVote: null })],
  linkedReports: [],
};

test('what everybody hears of a vote leaves one’s own vote alone', () => {
  const hear = (one: TopicVote) =>
    CHANGES.topicVoteUpdate(shown, { vote: one }).votes.map(({ _id, total, myVote }) => [_id, total, myVote]);
  // The 'yes' on the page wins over the 'no' in the event. In the next line the page holds null,
  // so the event's own value, undefined, is taken.
  expect(hear(vote('mine', { total: 4, myVote: 'no' }))).toContainEqual(['mine', 4, 'yes']);
  expect(hear(vote('new', { total: 1 }))).toContainEqual(['new', 1, undefined]);
  // An unknown vote is appended: two on the page and one new make three.
  expect(hear(vote('third'))).toHaveLength(3);
});

test('a note that arrives twice stands there once', () => {
  const update = { _id: 'u', text: 'Viene el técnico', createdAt: '' };
  const once = CHANGES.topicUpdated(shown, { update });
  expect(once.topic.updates).toEqual([update]);
  // `toBe` asks for the very same object, not just an equal one: a repeated event must not produce
  // new data.
  expect(CHANGES.topicUpdated(once, { update })).toBe(once);
});

test('a reader counts once for each message', () => {
  const { messages } = CHANGES.topicMessagesRead(shown, { messageIds: ['1', '2'], reader: ana, at: 'now' });
  expect(messages.map(({ readBy }) => readBy)).toEqual([[{ userId: 'ana' }], [{ userId: ana, at: 'now' }]]);
});

test('an event without its content changes nothing', () => {
  for (const change of Object.values(CHANGES)) expect(change(shown, {})).toBe(shown);
});

test('a second press takes a reaction back, the other one takes its place', () => {
  // Luis's reaction is there in each case and must survive. Without an own reaction, or with DOWN,
  // pressing UP leaves two reactions; with UP already there it is taken back, which leaves null
  // and Luis's alone.
  const pressed = (value?: 'UP' | 'DOWN') => {
    const reactions = [{ userId: 'luis', value: 'UP' as const }, ...(value ? [{ userId: ana, value }] : [])];
    const after = reactionAfter(message('1', { reactions }), 'ana', 'UP');
    return [after.value, after.reactions.length];
  };
  expect([pressed(), pressed('DOWN'), pressed('UP')]).toEqual([
    ['UP', 2],
    ['UP', 2],
    [null, 1],
  ]);
});

test('shares are whole per cent, each by itself', () => {
  // 1 of 3 gives 33, so three equal options add up to 99. 29 of 200 is exactly 14.5 and rounds to
  // 15 only because the count is multiplied by 100 first; 29 / 200 * 100 comes out slightly below
  // 14.5 in floating point.
  expect([
    shareOf({ count: 0 }, 0),
    shareOf({ count: 1 }, 3),
    shareOf({ count: 1 }, 8),
    shareOf({ count: 29 }, 200),
  ]).toEqual([0, 33, 13, 15]);
});
