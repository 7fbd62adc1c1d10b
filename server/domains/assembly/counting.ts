import type { AssemblyRules, MajorityBasis, Poll, PollResults, Quorum, QuorumType } from '@/api/assembly';
import type { Unit } from '@/api/records';

/** A unit of the building with what matters for quorum and votes. */
export interface Seat {
  unitId: string;
  /** Its area in thousandths of a square metre: whole numbers add up exactly. */
  size: number;
  owners: readonly string[];
  isUpToDate: boolean;
  isPresent: boolean;
}

export const sizeOf = ({ area }: Unit) => Math.round((area ?? 0) * 1000);
const sizes = (seats: readonly Seat[]) => seats.reduce((total, { size }) => total + size, 0);

/** Rounded to two decimals, for display only: decisions are made on the exact numbers. */
export const percent = (part: number, whole: number) => (whole ? Math.round((part * 10_000) / whole) / 100 : 0);

const reaches = (part: number, whole: number, percentage: number) =>
  whole > 0 && part * 100_000 >= whole * Math.round(percentage * 1000);

/** 50 means more than half, and 66.67 stands for two thirds, which no decimal expresses exactly. */
function isMajority(part: number, whole: number, percentage: number) {
  if (percentage === 50) return part * 2 > whole;
  if (percentage === 66.67 || percentage === 66.7) return whole > 0 && part * 3 >= whole * 2;
  return reaches(part, whole, percentage);
}

/**
 * Counts owners. Whoever has several units is one owner, and so are those who own a unit together. A unit whose owner
 * has no account still counts as one.
 */
const ownersOf = (seats: readonly Seat[]) =>
  new Set(seats.map(({ owners, unitId }) => owners.toSorted().join(' ') || unitId)).size;

export function quorumOf(
  all: readonly Seat[],
  { quorumType, onlyUpToDateCountForQuorum }: Pick<AssemblyRules, 'quorumType' | 'onlyUpToDateCountForQuorum'>,
  required: number,
): Quorum {
  const counted = all.filter(({ isUpToDate }) => isUpToDate || !onlyUpToDateCountForQuorum);
  const present = counted.filter(({ isPresent }) => isPresent);
  const count: Record<QuorumType, (seats: readonly Seat[]) => number> = {
    OWNERS: ownersOf,
    UNITS: ({ length }) => length,
    ALIQUOT: sizes,
  };
  const measure = (type: QuorumType) => {
    const [there, total] = [count[type](present), count[type](counted)];
    return { present: there, total, percentage: percent(there, total) };
  };
  const decisive = measure(quorumType);
  const [building, byAliquot] = [sizes(all), measure('ALIQUOT')];
  return {
    quorumType,
    byOwners: measure('OWNERS'),
    byUnits: measure('UNITS'),
    byAliquot: {
      ...byAliquot,
      present: percent(byAliquot.present, building),
      total: percent(byAliquot.total, building),
    },
    required,
    hasQuorum: reaches(decisive.present, decisive.total, required),
  };
}

/** Whether a unit's vote counts: that of debtors only if the assembly's rules let them vote. */
export const isEntitled = (isUpToDate: boolean, { onlyUpToDateCanVote }: Pick<AssemblyRules, 'onlyUpToDateCanVote'>) =>
  isUpToDate || !onlyUpToDateCanVote;

/** "Si" without its accent means yes only at the beginning: elsewhere it means "if". */
const SAYS_YES = /(?<!des)favou?r|(?<!\p{L})(sí|yes)(?!\p{L})|^\P{L}*si(?!\p{L})/iu;
const BEGINS_WITH_NO = /^\P{L}*no(?!\p{L})/iu;
const SAYS_NO = /rechaz|abst|reject|desfavor|(?<!\p{L})(en contra|en desacuerdo|against)(?!\p{L})/iu;

const isInFavor = (label: string) => SAYS_YES.test(label) && !BEGINS_WITH_NO.test(label);
/** An option such as "No apruebo" or "En contra": when it wins, nothing is approved. */
const isRefusal = (label: string) => !isInFavor(label) && (SAYS_NO.test(label) || BEGINS_WITH_NO.test(label));

/**
 * Counts a poll's votes: `votes` has each unit's option. Where an assembly lets debtors vote, they count as up to date,
 * also among those present who didn't vote. Whoever voted before the assembly counts as present.
 */
export function countVotes(
  { options, majorityRule }: Pick<Poll, 'options' | 'majorityRule'>,
  all: readonly Seat[],
  votes: ReadonlyMap<string, string>,
  rules: Pick<AssemblyRules, 'onlyUpToDateCanVote'>,
): PollResults {
  const { basis, percentage } = majorityRule ?? { basis: 'PRESENT_UP_TO_DATE', percentage: 50 };
  const entitled = all.filter(({ isUpToDate }) => isEntitled(isUpToDate, rules));
  const cast = entitled.filter(({ unitId }) => votes.has(unitId));
  const measuredAgainst: Record<MajorityBasis, readonly Seat[]> = {
    PRESENT_UP_TO_DATE: entitled.filter(({ isPresent, unitId }) => isPresent || votes.has(unitId)),
    TOTAL_UP_TO_DATE: entitled,
    TOTAL_ALL: all,
    ALIQUOT: all,
  };
  const weigh = (seats: readonly Seat[]) => (basis === 'ALIQUOT' ? sizes(seats) : seats.length);
  const whole = weigh(measuredAgainst[basis]);
  const counted = options.map(({ _id, label }) => {
    const seats = cast.filter(({ unitId }) => votes.get(unitId) === _id);
    return { optionId: _id, label, voteCount: seats.length, weight: weigh(seats) };
  });

  // Among candidates or opening hours, no option means yes: the leading one is chosen.
  const inFavor = counted.filter(({ label }) => isInFavor(label));
  const [first, second] = (inFavor.length ? inFavor : counted).toSorted((a, b) => b.weight - a.weight);
  const leads = !!first && first.weight !== second?.weight && !isRefusal(first.label);
  return {
    options: counted.map(({ weight, ...option }) => ({ ...option, percentage: percent(weight, whole) })),
    totalVotes: cast.length,
    totalEligible: entitled.length,
    totalAliquot: percent(sizes(cast), sizes(all)),
    isApproved: leads && isMajority(first.weight, whole, percentage),
    majorityRule,
  };
}
