/*
 * Carries an assembly from its draft to its votes through calls to the server. It is created with
 * its agenda and rules, convened, started and ended, and a second call can follow. People join for
 * a unit or give a proxy; polls are created, opened, voted on and closed, and their results read.
 * Nothing is kept here: the ids from one answer are the arguments of the next call, and most
 * actions return no typed body, so the new state has to be fetched again.
 */
import { del, get, patch, path, post, SLOW } from './client';
import type { AssemblyConvocation, AssemblyStatus, AssemblyType, PollStatus, ProxyStatus, ProxyType } from './enums';
import type { Multipart } from './multipart';
import type { Ref, Unit, UserRef } from './records';

export interface Assembly {
  _id: string;
  title: string;
  status: AssemblyStatus;
  description?: string;
  type?: AssemblyType;
  convocation?: AssemblyConvocation;
  scheduledDate?: string;
  streamUrl?: string;
  agenda?: AgendaItem[];
  /**
   * Optional when read, though AssemblyFields requires it on creation, so readers must cope
   * without it.
   */
  rules?: AssemblyRules;
  documents?: AssemblyDocument[];
  /** The second call of this assembly, once it was made. */
  secondCallAssemblyId?: Ref<Assembly>;
}

export interface AgendaItem {
  _id?: string;
  /** From 1. */
  order: number;
  title: string;
  description?: string;
}

export type QuorumType = 'OWNERS' | 'UNITS' | 'ALIQUOT';

export interface AssemblyRules {
  quorumType: QuorumType;
  quorumFirstCall: number;
  quorumSecondCall: number;
  quorumWaitMinutes: number;
  onlyUpToDateCanVote: boolean;
  onlyUpToDateCountForQuorum: boolean;
  allowProxies: boolean;
  allowExternalProxies: boolean;
  /** null: no limit. */
  maxProxiesPerPerson: number | null;
}

export type AssemblyDocumentKind = 'GENERAL' | 'CONVOCATION' | 'POINT';

export interface AssemblyDocument {
  _id: string;
  name: string;
  kind: AssemblyDocumentKind;
  linkedLabel?: string;
  url: string;
}

/**
 * What create sends: no id or status, and unlike in Assembly the type, date, agenda and rules are
 * required.
 */
export interface AssemblyFields {
  title: string;
  description?: string;
  type: AssemblyType;
  scheduledDate: string;
  streamUrl?: string;
  agenda: AgendaItem[];
  rules: AssemblyRules;
}

/** A person who attends for a unit; one record for each unit. */
export interface Attendee {
  _id: string;
  userId: Ref<UserRef>;
  unitId?: Ref<Unit>;
  /** False once they have left. */
  isPresent: boolean;
  joinedAt?: string;
  aliquotValue?: number;
  canVote?: boolean;
  unitIsUpToDate?: boolean;
}

interface QuorumMeasure {
  present: number;
  total: number;
  percentage: number;
}

/**
 * quorumType names the measure to read: "OWNERS" goes with byOwners, "UNITS" with byUnits and
 * "ALIQUOT" with byAliquot.
 */
export interface Quorum {
  /** Which of the three counts decides. */
  quorumType: QuorumType;
  byOwners: QuorumMeasure;
  byUnits: QuorumMeasure;
  byAliquot: QuorumMeasure;
  required: number;
  hasQuorum: boolean;
}

/** The right to vote for a unit, given to somebody else. */
export interface Proxy {
  _id: string;
  type: ProxyType;
  status: ProxyStatus;
  grantorUserId: Ref<UserRef>;
  grantorUnitId: Ref<Unit>;
  delegateUserId?: Ref<UserRef> | null;
  delegateName?: string;
  delegateEmail?: string;
  delegateDocumentId?: string;
  aliquotValue?: number;
  unitIsUpToDate?: boolean;
  documentUrl?: string;
}

/**
 * The type decides which fields go along: an "INTERNAL" delegate is named by user id alone, while
 * an "EXTERNAL" one needs a name and a document id, with the email optional.
 */
export type ProxyFields =
  | { unitId: string; type: 'INTERNAL'; delegateUserId: string }
  | { unitId: string; type: 'EXTERNAL'; delegateName: string; delegateEmail?: string; delegateDocumentId: string };

/**
 * What a proxy form needs before createProxy: the rules that limit it, the units to give a vote
 * for and the people who may receive it.
 */
export interface ProxyOptions {
  rules: Pick<AssemblyRules, 'allowProxies' | 'allowExternalProxies' | 'maxProxiesPerPerson'>;
  units: (Unit & { hasActiveProxy?: boolean; isUpToDate?: boolean; aliquot?: number })[];
  delegates: { _id: string; firstName: string; lastName: string; units: Unit[]; atLimit?: boolean }[];
}

interface VotableUnit {
  unit: Unit;
  aliquotValue?: number;
  unitIsUpToDate?: boolean;
  /** "delegated": held by proxy. */
  source?: string;
}

export type MajorityBasis = 'PRESENT_UP_TO_DATE' | 'TOTAL_UP_TO_DATE' | 'TOTAL_ALL' | 'ALIQUOT';

export interface MajorityRule {
  legalReference: string;
  description: string;
  percentage: number;
  basis: MajorityBasis;
  /** "CUSTOM" for a rule of the user's own. */
  preset?: string;
  /**
   * Of unknown shape, so it must be narrowed before anything in it is read.
   */
  secondCondition?: unknown;
}

/**
 * A preset has no key of its own: getMajorityPresets returns them in a record, whose key
 * identifies each one.
 */
export type MajorityPreset = Omit<MajorityRule, 'preset'> & { label: string };

export interface Poll {
  _id: string;
  title: string;
  description?: string;
  status: PollStatus;
  agendaItemIndex?: number;
  options: { _id: string; label: string }[];
  majorityRule?: MajorityRule;
  openedAt?: string;
  closedAt?: string;
}

/**
 * Options are sent with labels only. Their ids first appear in Poll, and castVote needs them.
 */
export type PollFields = Pick<Poll, 'title' | 'description' | 'agendaItemIndex' | 'majorityRule'> & {
  options: { label: string }[];
};

export interface PollResults {
  options?: { optionId: string; label: string; voteCount: number; percentage: number }[];
  totalVotes: number;
  totalEligible: number;
  totalAliquot: number;
  isApproved: boolean;
  majorityRule?: MajorityRule;
}

export interface VoteBreakdownRow {
  unitId: string;
  unitLabel: string;
  optionLabel: string;
  voterName: string;
  isProxy: boolean;
  onBehalfOf?: string;
}

export const assemblyAPI = {
  create: (fields: AssemblyFields) => post<{ assembly?: Assembly }>('/assemblies', fields),
  getAll: (query?: object) => get<{ assemblies?: Assembly[] }>('/assemblies', query),
  getById: (id: string) => get<{ assembly: Assembly }>(path`/assemblies/${id}`),
  // The undefined holds the place of the body, so that SLOW is taken as the options.
  convene: (id: string) => post(path`/assemblies/${id}/convene`, undefined, SLOW),
  start: (id: string) => post(path`/assemblies/${id}/start`),
  end: (id: string) => post(path`/assemblies/${id}/end`),
  createSecondCall: (id: string, scheduledDate: string) => post(path`/assemblies/${id}/second-call`, { scheduledDate }),

  // Takes a single unit, in line with Attendee having one record for each: somebody with two units
  // joins twice.
  join: (id: string, accessCode: string, unitId: string) => post(path`/assemblies/${id}/join`, { accessCode, unitId }),
  leave: (id: string) => post(path`/assemblies/${id}/leave`),
  // The quorum comes in the same answer as the people present, so the two need no separate
  // requests.
  getAttendance: (id: string) => get<{ attendance?: Attendee[]; quorum?: Quorum }>(path`/assemblies/${id}/attendance`),

  /** As a form when a signed letter comes along, in the part "document". */
  createProxy: (id: string, payload: ProxyFields | Multipart) => post(path`/assemblies/${id}/proxies`, payload),
  getProxyOptions: (id: string) => get<ProxyOptions>(path`/assemblies/${id}/proxy-options`),
  getProxies: (id: string) => get<{ proxies?: Proxy[] }>(path`/assemblies/${id}/proxies`),
  // Extract leaves only the two decisions, so a reviewer's call cannot set any other proxy status.
  reviewProxy: (id: string, proxyId: string, status: Extract<ProxyStatus, 'APPROVED' | 'REJECTED'>) =>
    patch(path`/assemblies/${id}/proxies/${proxyId}/review`, { status }),
  revokeProxy: (id: string, proxyId: string) => del(path`/assemblies/${id}/proxies/${proxyId}`),

  // Its answer is untyped; getPolls gives the new poll's id, which openPoll needs.
  createPoll: (id: string, fields: PollFields) => post(path`/assemblies/${id}/polls`, fields),
  getPolls: (id: string) => get<{ polls?: Poll[] }>(path`/assemblies/${id}/polls`),
  openPoll: (id: string, pollId: string) => post<{ poll: Poll }>(path`/assemblies/${id}/polls/${pollId}/open`),
  closePoll: (id: string, pollId: string) => post<{ poll: Poll }>(path`/assemblies/${id}/polls/${pollId}/close`),
  // The units to pass to castVote, one by one, including those held by proxy.
  getMyVotableUnits: (id: string) => get<{ units?: VotableUnit[] }>(path`/assemblies/${id}/my-votable-units`),
  /** One call for each unit that the user votes for. Aborted early: it must not arrive after a later choice. */
  castVote: (id: string, pollId: string, optionId: string, unitId: string) =>
    post(path`/assemblies/${id}/polls/${pollId}/vote`, { optionId, unitId }, { timeout: 12_000 }),
  // Unwraps the answer, unlike its neighbours: the caller gets the results themselves, or
  // undefined when the server sent none.
  getPollResults: async (id: string, pollId: string) =>
    (await get<{ results?: PollResults }>(path`/assemblies/${id}/polls/${pollId}/results`)).results,
  // Who voted for what, unit by unit; getPollResults has only the totals.
  getVoteBreakdown: (id: string, pollId: string) =>
    get<{ breakdown?: VoteBreakdownRow[] }>(path`/assemblies/${id}/polls/${pollId}/vote-breakdown`),
  getMajorityPresets: () => get<{ presets: Record<string, MajorityPreset> }>('/assemblies/presets'),

  /** The parts: file, name, kind and, for a point or a poll, linkedLabel. */
  uploadDocument: (id: string, form: Multipart) => post(path`/assemblies/${id}/documents`, form),
  deleteDocument: (id: string, documentId: string) => del(path`/assemblies/${id}/documents/${documentId}`),
};
