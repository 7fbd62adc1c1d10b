/*
 * Runs the votes of an assembly, from adding a poll to telling its results. `pollBook` works on
 * the stored polls and votes and also serves the end of an assembly and the handing over to a
 * delegate; `pollRoutes` checks who asks and in which status before it calls the book. A poll goes
 * from pending to open to closed, never back. Until it closes, its results are counted anew on
 * each request; closing stores them in `closing`, which answers from then on.
 */
import type { MajorityBasis, MajorityRule, Poll, VoteBreakdownRow } from '@/api/assembly';
import {
  doorOf,
  fail,
  fullName,
  isManager,
  list,
  MANAGERS,
  need,
  needDistinct,
  newId,
  number,
  oneOf,
  onlyRole,
  optional,
  record,
  text,
  unitLabel,
  whole,
  type Me,
  type Routes,
  type Tools,
} from '../../domain';
import { countVotes, isEntitled } from './counting';
import { needAreas, standingsIn } from './owners';
import { PRESETS } from './presets';
import {
  assemblyTable,
  isOver,
  pollTable,
  proxyTable,
  roomOf,
  voteTable,
  type StoredAssembly,
  type StoredPoll,
  type StoredProxy,
} from './records';
import type { Roll } from './roll';

const BASES: MajorityBasis[] = ['PRESENT_UP_TO_DATE', 'TOTAL_UP_TO_DATE', 'TOTAL_ALL', 'ALIQUOT'];

/** A preset by its name, with the values of `PRESETS` whatever the client sends, or a custom rule. */
function majorityRuleOf(sent: unknown): MajorityRule {
  // Without any rule the poll gets the simple majority; a rule that is sent must name its preset.
  const rule = record(sent ?? { preset: 'SIMPLE' }, 'regla de mayoría');
  const preset = text(rule.preset, 'regla de mayoría', 40);
  if (preset !== 'CUSTOM') {
    // The name is checked before the lookup, so an unknown one is refused instead of giving a rule
    // without values. The label isn't stored with the poll.
    const { label, ...known } = PRESETS[oneOf(preset, Object.keys(PRESETS), 'regla de mayoría')];
    return { preset, ...known };
  }
  return {
    preset,
    legalReference: text(rule.legalReference, 'regla de mayoría', 200),
    percentage: number(rule.percentage, 'porcentaje', { min: 1, max: 100 }),
    basis: oneOf(rule.basis, BASES, 'base'),
    description: text(rule.description, 'regla de mayoría', 500),
  };
}

/**
 * A poll stored without a majority rule doesn't count by aliquots.
 */
export const countsByAliquots = ({ majorityRule }: Pick<Poll, 'majorityRule'>) => majorityRule?.basis === 'ALIQUOT';

/**
 * What clients get of a poll. Leaving out `closing` matters most: it holds the names behind the
 * votes, which have a route with its own check.
 */
const shown = ({ assemblyId, propertyId, createdBy, closing, ...poll }: StoredPoll): Poll => poll;

export function pollBook({ store, clock, emit, notify }: Tools, roll: Roll) {
  const assemblies = store.table(assemblyTable);
  const polls = store.table(pollTable);
  const votes = store.table(voteTable);
  const proxies = store.table(proxyTable);

  // Keyed by unit, because a vote belongs to the unit and not to the person: co-owners share one.
  const votesOf = ({ _id }: StoredPoll) =>
    new Map(votes.where(({ pollId }) => pollId === _id).map((vote) => [vote.unitId, vote]));

  const results = (assembly: StoredAssembly, poll: StoredPoll) => {
    // Counting needs only the option chosen for each unit, not who chose it.
    const chosen = new Map([...votesOf(poll)].map(([unitId, { optionId }]) => [unitId, optionId]));
    return countVotes(poll, roll.seats(assembly), chosen, assembly.rules);
  };

  /** Who voted what: only the votes that count, in the order of the units. */
  const breakdown = (assembly: StoredAssembly, poll: StoredPoll): VoteBreakdownRow[] => {
    const cast = votesOf(poll);
    // An unknown person gets empty names, so that one missing account doesn't break the whole
    // table.
    const nameOf = (id?: string) => fullName(store.people.named(id) ?? { firstName: '', lastName: '' });
    // Going through the seats, not the votes, gives the order. A unit without a vote, or one whose
    // vote the rules don't count because of its debts, adds no row.
    return roll.seats(assembly).flatMap(({ unitId, isUpToDate }) => {
      const vote = cast.get(unitId);
      if (!vote || !isEntitled(isUpToDate, assembly.rules)) return [];
      // A delegate's vote shows the delegate's name and, in `onBehalfOf`, the giver's. For an
      // owner's own vote there is no proxy, so the voter's name is used.
      const proxy = proxies.get(vote.proxyId);
      return {
        unitId,
        unitLabel: unitLabel(store.units.get(unitId)),
        optionLabel: poll.options.find(({ _id }) => _id === vote.optionId)?.label ?? '',
        voterName: proxy?.delegateName ?? nameOf(vote.userId),
        isProxy: !!vote.proxyId,
        onBehalfOf: proxy && nameOf(proxy.grantorUserId),
      };
    });
  };
  const count = (assembly: StoredAssembly, poll: StoredPoll) => ({
    results: results(assembly, poll),
    breakdown: breakdown(assembly, poll),
  });

  const close = (assembly: StoredAssembly, poll: StoredPoll) => {
    const closedAt = clock.iso();
    // This is the inner `count`, which always works from the votes; the one that the book returns
    // prefers a stored result. The time is read once, so the record and the event agree.
    polls.change(poll, { status: 'CLOSED', closedAt, closing: count(assembly, poll) });
    emit(roomOf(assembly), 'assembly:pollClosed', { pollId: poll._id, closedAt });
  };
  const of = ({ _id }: StoredAssembly) => polls.where(({ assemblyId }) => assemblyId === _id);

  return {
    of,
    // A closed poll answers with its stored count, so later changes to units, owners or debts
    // don't alter the result.
    count: (assembly: StoredAssembly, poll: StoredPoll) => poll.closing ?? count(assembly, poll),
    close,
    countClosed: () => {
      // Skips polls that already have a count, which must not be replaced by one made under
      // today's conditions.
      for (const poll of polls.where(({ status, closing }) => status === 'CLOSED' && !closing)) {
        poll.closing = count(assemblies.get(poll.assemblyId)!, poll);
      }
    },
    /** Closes what is still open when the assembly ends. */
    closeAll: (assembly: StoredAssembly) =>
      of(assembly)
        .filter(({ status }) => status === 'OPEN')
        .forEach((poll) => close(assembly, poll)),
    hasVoted(assembly: StoredAssembly, poll: StoredPoll, user: Me) {
      const cast = votesOf(poll);
      const mandates = roll.mandatesOf(assembly, user);
      // `every` is true for an empty list, so the length is checked first: whoever votes for no
      // unit hasn't voted. With two units and one vote cast, the answer is still false.
      return mandates.length > 0 && mandates.every(({ unitId }) => cast.has(unitId));
    },
    /**
     * After a proxy was approved: only the delegate votes for the unit, so the owner's votes in open polls are removed,
     * and the owner is told. If the delegate has no account, the owner votes for them, and the votes stay.
     */
    handOver(assembly: StoredAssembly, { type, grantorUnitId }: StoredProxy) {
      if (type === 'EXTERNAL') return;
      for (const poll of of(assembly)) {
        // False if the poll isn't open and undefined if the unit hasn't voted; both are skipped.
        // Votes in closed polls stay, since their result is final.
        const former = poll.status === 'OPEN' && votesOf(poll).get(grantorUnitId);
        if (!former) continue;
        votes.remove(former);
        emit(roomOf(assembly), 'assembly:voteReceived', { pollId: poll._id });
        notify(
          { user: former.userId, property: assembly.propertyId },
          {
            type: 'PROXY',
            title: 'Tu voto ya no cuenta',
            message: `La unidad tiene un delegado: ${unitLabel(store.units.get(grantorUnitId))} · ${poll.title}`,
            preference: 'assemblies',
          },
        );
      }
    },
    // Checks nothing itself: the caller must have verified the mandate, the status and the option.
    // Removing the former vote first keeps it to one vote for each unit.
    vote(poll: StoredPoll, fields: { unitId: string; optionId: string; userId: string; proxyId?: string }) {
      const former = votesOf(poll).get(fields.unitId);
      if (former) votes.remove(former);
      votes.add({ ...fields, pollId: poll._id });
    },
  };
}
type PollBook = ReturnType<typeof pollBook>;

export function pollRoutes({ store, clock, emit }: Tools, roll: Roll, book: PollBook): Routes {
  const assemblies = store.table(assemblyTable);
  const polls = store.table(pollTable);

  const find = (user: Me, { id, pollId }: Record<string, string>) => {
    const assembly = assemblies.need(id, user);
    const poll = polls.get(pollId);
    // A poll's id is accepted only under its own assembly; under another one it's treated as
    // missing.
    if (poll?.assemblyId !== assembly._id) fail(404, 'Esta votación ya no existe.', 'NOT_FOUND');
    return { assembly, poll };
  };
  // Voting is possible from the moment an assembly is convened, not only once it has started.
  const isRunning = ({ status }: StoredAssembly) => status === 'CONVENED' || status === 'IN_PROGRESS';

  return {
    'GET /assemblies/presets': () => ({ presets: PRESETS }),
    'GET /assemblies/:id/polls': ({ user, params }) => ({
      polls: book.of(assemblies.need(params.id, user)).map(shown),
    }),
    'POST /assemblies/:id/polls': onlyRole(MANAGERS, ({ user, params, body }) => {
      const assembly = assemblies.need(params.id, user);
      // Polls can be prepared while the assembly is still a draft; only one that is over refuses
      // them.
      if (isOver(assembly)) fail(409, 'Esta asamblea ya terminó.', 'OVER');
      const labels = list(body.options, (option) => text(record(option).label, 'opciones', 200), 'opciones', 50);
      if (labels.length < 2) fail(400, 'Escribe al menos dos opciones.', 'INVALID');
      // Two equal labels would leave voters and results with options that can't be told apart.
      needDistinct(labels);
      const majorityRule = majorityRuleOf(body.majorityRule);
      if (countsByAliquots({ majorityRule })) needAreas(store, assembly.propertyId);
      // The index counts from 0: an agenda of three points allows 0 to 2.
      const poll = polls.add({
        title: text(body.title, 'título', 300),
        description: optional(body.description, text, 'descripción'),
        agendaItemIndex: optional(body.agendaItemIndex, whole, 'punto', { min: 0, max: assembly.agenda.length - 1 }),
        options: labels.map((label) => ({ _id: newId(), label })),
        majorityRule,
        status: 'PENDING',
        assemblyId: assembly._id,
        propertyId: assembly.propertyId,
        createdBy: user._id,
      });
      emit(roomOf(assembly), 'assembly:pollCreated', { poll: shown(poll) });
      return { poll: shown(poll) };
    }),

    'POST /assemblies/:id/polls/:pollId/open': onlyRole(MANAGERS, ({ user, params }) => {
      const { assembly, poll } = find(user, params);
      if (poll.status === 'CLOSED') fail(409, 'Esta votación ya se cerró.', 'CLOSED');
      if (!isRunning(assembly)) {
        fail(409, 'Una votación solo se abre con la asamblea convocada o en curso.', 'NOT_RUNNING');
      }
      // A poll that is already open is returned as it is, so a repeated call neither moves its
      // opening time nor announces it again.
      if (poll.status === 'PENDING') {
        if (countsByAliquots(poll)) needAreas(store, assembly.propertyId); // an area may have been removed since
        polls.change(poll, { status: 'OPEN', openedAt: clock.iso() });
        emit(roomOf(assembly), 'assembly:pollOpened', { poll: shown(poll) });
      }
      return { poll: shown(poll) };
    }),
    'POST /assemblies/:id/polls/:pollId/close': onlyRole(MANAGERS, ({ user, params }) => {
      const { assembly, poll } = find(user, params);
      if (poll.status === 'PENDING') fail(409, 'Esta votación aún no se abrió.', 'NOT_OPEN');
      // A closed poll passes through unchanged, so a repeat keeps the first closing time and
      // count.
      if (poll.status === 'OPEN') book.close(assembly, poll);
      return { poll: shown(poll) };
    }),

    'GET /assemblies/:id/my-votable-units': ({ user, params }) => {
      const assembly = assemblies.need(params.id, user);
      // Debts and areas of the building are gathered once here, then looked up for each unit.
      const standingOf = standingsIn(store, assembly.propertyId);
      // A unit counts as "delegated" only through an internal proxy. With an external one the
      // owner still casts the vote on the delegate's behalf, so it shows as "own".
      return {
        units: roll.mandatesOf(assembly, user).map(({ unitId, proxy }) => {
          const { aliquotValue, unitIsUpToDate } = standingOf(unitId);
          return {
            unit: doorOf(store.units.get(unitId)!),
            aliquotValue,
            // The app shows this as a warning that the vote won't count.
            unitIsUpToDate: isEntitled(unitIsUpToDate, assembly.rules),
            source: proxy?.type === 'INTERNAL' ? 'delegated' : 'own',
          };
        }),
      };
    },
    /** The unit's one vote: a new one replaces the former. */
    'POST /assemblies/:id/polls/:pollId/vote': ({ user, params, body }) => {
      const { assembly, poll } = find(user, params);
      // The unit must be among those this user votes for now, which already takes proxies into
      // account. The mandate found also tells which proxy the vote is cast under.
      const mandate = roll.mandatesOf(assembly, user).find(({ unitId }) => unitId === body.unitId);
      need(mandate, 'No votas por esta unidad.');
      // Both are needed: a poll may still be open while its assembly is suspended.
      if (poll.status !== 'OPEN' || !isRunning(assembly)) fail(409, 'Esta votación no está abierta.', 'NOT_OPEN');
      const optionId = oneOf(
        body.optionId,
        poll.options.map(({ _id }) => _id),
        'opción',
      );
      book.vote(poll, { unitId: mandate.unitId, optionId, userId: user._id, proxyId: mandate.proxy?._id });
      emit(roomOf(assembly), 'assembly:voteReceived', { pollId: poll._id });
    },

    'GET /assemblies/:id/polls/:pollId/results': ({ user, params }) => {
      const { assembly, poll } = find(user, params);
      // Someone with a vote sees the interim results only after voting for all their units, so
      // these can't sway a vote still to be cast. Managers see them at any time.
      const mayKnow = poll.status === 'CLOSED' || isManager(user) || book.hasVoted(assembly, poll, user);
      need(mayKnow, 'Verás los resultados cuando hayas votado por todas tus unidades.');
      return { results: book.count(assembly, poll).results };
    },
    'GET /assemblies/:id/polls/:pollId/vote-breakdown': ({ user, params }) => {
      const { assembly, poll } = find(user, params);
      // Stricter than for the results: having voted isn't enough to learn who chose what before
      // the poll closes.
      need(poll.status === 'CLOSED' || isManager(user), 'Disponible cuando se cierre la votación.');
      return { breakdown: book.count(assembly, poll).breakdown };
    },
  };
}
