/*
 * Checks `quorumOf` and `countVotes` on eleven fixed units, whose debts, owners and presence make
 * each way of counting give a different figure. The vote tests write votes as a string of option
 * indexes, one per unit from the first on. They cover the shares, the bases they are measured
 * against, debtors' votes, and how option labels decide what counts as approval.
 */
import type { MajorityBasis, MajorityRule } from '@/api/assembly';
import { countVotes, quorumOf, type Seat } from './counting';

/** Ten units of 100 m² and one of 200.5; the last two owe something; the first five are there. */
const seats: Seat[] = Array.from({ length: 11 }, (_, at) => ({
  unitId: `u${at}`,
  size: at === 10 ? 200_500 : 100_000,
  owners: at < 2 ? ['ana'] : at === 2 ? ['ben', 'eva'] : at === 10 ? [] : [`owner${at}`],
  isUpToDate: at < 9,
  isPresent: at < 5,
}));

test('a quorum counts owners, units and aliquots, with or without those who owe', () => {
  const rules = { quorumType: 'UNITS', onlyUpToDateCountForQuorum: true } as const;
  // Percentages compare with the units counted, but the aliquots with the whole building of 1200.5
  // m²: 500 is 41.65% and the 900 without debts 74.97%, while 500 of 900 gives 55.56%.
  expect(quorumOf(seats, rules, 55)).toEqual({
    quorumType: 'UNITS',
    byOwners: { present: 4, total: 8, percentage: 50 }, // ana has two of the units, ben and eva share one
    byUnits: { present: 5, total: 9, percentage: 55.56 },
    byAliquot: { present: 41.65, total: 74.97, percentage: 55.56 },
    required: 55,
    hasQuorum: true,
  });
  // Five of nine lies between 55% and 56%, so one point more flips the result.
  expect(quorumOf(seats, rules, 56).hasQuorum).toBe(false);
  // The two debtors' units now count, and the one without owners adds an owner of its own: 4 of 10
  // is exactly the 40% required.
  const all = quorumOf(seats, { quorumType: 'OWNERS', onlyUpToDateCountForQuorum: false }, 40);
  expect(all).toMatchObject({ byOwners: { present: 4, total: 10 }, byAliquot: { total: 100 }, hasQuorum: true });
  // With nobody to count, 0 of 0 must not pass as a quorum.
  expect(quorumOf([], rules, 1).hasQuorum).toBe(false);
});

const rule = (basis: MajorityBasis, percentage: number): MajorityRule => ({
  basis,
  percentage,
  legalReference: '',
  description: '',
});
/**
 * The ids are the indexes as text, which is what `cast` puts into the votes.
 */
const options = (...labels: string[]) => labels.map((label, at) => ({ _id: String(at), label }));
/** "0 0 1": the first two units choose the first option, the third one the second. */
const cast = (choices: string) => new Map(choices.split(' ').map((choice, at) => [`u${at}`, choice]));

// Thresholds are compared exactly, not as displayed: 5 of 11 shows as 45.45, yet passes 45.454 and
// fails 45.455. In the last row the two debtors' votes drop out, but their units stay in the
// whole, so 5 of 11 remain.
test.each<[string, MajorityRule, string, number[], boolean]>([
  ['half is no simple majority', rule('PRESENT_UP_TO_DATE', 50), '0 0 0 1 1 1', [50, 50], false],
  ['early voters count as present', rule('PRESENT_UP_TO_DATE', 50), '0 0 0 0 1 1', [66.67, 33.33], true],
  ['those who are there and stay silent count against it', rule('PRESENT_UP_TO_DATE', 50), '0 0', [40, 0], false],
  ['two thirds of nine are six', rule('TOTAL_UP_TO_DATE', 66.67), '0 0 0 0 0 0 1', [66.67, 11.11], true],
  ['of all eleven they are too few', rule('TOTAL_ALL', 66.67), '0 0 0 0 0 0 1', [54.55, 9.09], false],
  ['what is asked for exactly is enough', rule('TOTAL_ALL', 45.454), '0 0 0 0 0', [45.45, 0], true],
  ['a hair less is not', rule('TOTAL_ALL', 45.455), '0 0 0 0 0', [45.45, 0], false],
  ['aliquots weigh by area', rule('ALIQUOT', 50), '0 0 0 0 0 0 1', [49.98, 8.33], false],
  ['a debtor’s vote is not counted', rule('TOTAL_ALL', 50), '0 0 0 0 0 1 1 1 1 0 0', [45.45, 36.36], false],
])('%s', (_, majorityRule, choices, percentages, isApproved) => {
  const poll = { options: options('A favor', 'En contra'), majorityRule };
  const results = countVotes(poll, seats, cast(choices), { onlyUpToDateCanVote: true });
  expect(results.options?.map(({ percentage }) => percentage)).toEqual(percentages);
  // Nine stay eligible whatever the basis, since that depends only on who may vote.
  expect(results).toMatchObject({ isApproved, totalEligible: 9 });
});

test('where debtors can vote, they count among the votes and among those entitled', () => {
  const poll = { options: options('Sí', 'No'), majorityRule: rule('TOTAL_UP_TO_DATE', 50) };
  const votes = cast('0 0 0 0 0 1 1 1 1 0 0');
  expect(countVotes(poll, seats, votes, { onlyUpToDateCanVote: false })).toMatchObject({
    totalVotes: 11,
    totalEligible: 11,
    totalAliquot: 100,
    isApproved: true,
    options: [{ percentage: 63.64 }, { percentage: 36.36 }],
  });
  // Six are there, one of them in debt: who stays silent counts against it, whoever they are.
  const there = seats.map((seat) => ({ ...seat, isPresent: seat.isPresent || seat.unitId === 'u9' }));
  const simple = { ...poll, majorityRule: rule('PRESENT_UP_TO_DATE', 50) };
  // Three of six is only half; without the debtor it is three of five, or 60%.
  expect(countVotes(simple, there, cast('0 0 0'), { onlyUpToDateCanVote: false }).isApproved).toBe(false);
  expect(countVotes(simple, there, cast('0 0 0'), { onlyUpToDateCanVote: true }).isApproved).toBe(true);
});

test.each([
  ['En contra, A favor', '0 0 0 0 0', false],
  ['No, Sí', '1 1 1 1 1', true],
  ['SI ACEPTO, NO ACEPTO', '1 1 1 1 1', false],
  ['Sí, Solo si baja la cuota', '1 1 1 1 1', false],
  ['Favorable, Desfavorable', '1 1 1 1 1', false],
  ['Apruebo, No apruebo', '1 1 1 1 1', false],
  ['In favour, Against', '1 1 1 1 1', false],
  ['Síndico Pérez, Gómez', '1 1 1 1 1', true], // nobody is "Sí" here: whoever leads is chosen
  ['Pérez, Gómez', '0 0 1 1', false], // and here nobody leads
])('in favour, of %s with %s', (labels, choices, isApproved) => {
  // A threshold of 15 is low enough for two votes of eleven (18.18%), so the last row fails for
  // its tie alone.
  const poll = { options: options(...labels.split(', ')), majorityRule: rule('TOTAL_ALL', 15) };
  expect(countVotes(poll, seats, cast(choices), { onlyUpToDateCanVote: true }).isApproved).toBe(isApproved);
});
