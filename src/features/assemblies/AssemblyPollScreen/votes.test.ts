/*
 * Checks how the vote helpers reason about a vote whose response got lost: when a refusal may be
 * read as the echo of the app's own request, and what is still known of the stored vote.
 */
import { confirmed, isNew, isOwnEcho, NO_VOTE, storedOf, withoutAnswer, type Vote } from './votes';

/**
 * Folds the options into NO_VOTE one at a time; a repeated option counts once, so lost('a', 'a')
 * leaves ['a'].
 */
const lost = (...options: string[]) => options.reduce(withoutAnswer, NO_VOTE);

test.each<[string, Vote, string, boolean]>([
  ['sent before, without an answer', lost('a'), 'Esta unidad YA VOTÓ', true],
  ['sent twice, without an answer', lost('a', 'a'), 'You have Already Voted', true],
  ['never sent from here: another owner was faster', NO_VOTE, 'Ya votaste', false],
  ['another option was sent: that one stands', lost('b'), 'Ya votaste', false],
  ['either of two may stand', lost('a', 'b'), 'Ya votaste', false],
  ['a co-owner’s vote stands, as it said before', { ...lost('a'), isTaken: true }, 'Ya votaste', false],
  ['an earlier vote stands, and can’t be changed', withoutAnswer(confirmed('b'), 'a'), 'Ya votaste', false],
  ['any other refusal', lost('a'), 'La votación está cerrada', false],
])('a vote that the server says it has, %s', (_, vote, message, isCast) => {
  // The vote being sent is for 'a' in each row.
  expect(isOwnEcho(vote, 'a', message)).toBe(isCast);
});

test('after a change without an answer nobody knows which vote stands, and either can be sent', () => {
  const vote = withoutAnswer(confirmed('a'), 'b');
  expect(storedOf(vote)).toBeUndefined();
  // storedOf gives undefined here, which differs from both options.
  expect(['a', 'b'].map((chosen) => isNew({ ...vote, chosen }))).toEqual([true, true]);
  expect(storedOf(withoutAnswer(confirmed('a'), 'a'))).toBe('a');
});
