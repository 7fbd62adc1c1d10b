import type {
  AgendaItem,
  Assembly,
  AssemblyDocument,
  AssemblyRules,
  Attendee,
  Poll,
  PollResults,
  Proxy,
  Quorum,
  VoteBreakdownRow,
} from '@/api/assembly';
import { table, type Stored } from '../../domain';
import { demoAssemblies, demoAttendance, demoPolls, demoProxies, demoVotes } from './demo';

export type StoredAssembly = Omit<Stored<Assembly>, 'agenda' | 'documents'> & {
  propertyId: string;
  scheduledDate: string;
  agenda: AgendaItem[];
  rules: AssemblyRules;
  documents: AssemblyDocument[];
  createdBy: string;
  createdAt?: string;
  /** Attendance and quorum as counted at the end, so that later debts and areas don't change them. */
  closing?: { attendance: Attendee[]; quorum: Quorum };
};
export const assemblyTable = table<StoredAssembly>(demoAssemblies);

export const isOver = ({ status }: Pick<StoredAssembly, 'status'>) => status === 'COMPLETED' || status === 'CANCELLED';

/** The real-time room of everybody who has the assembly open. */
export const roomOf = ({ _id }: { _id: string }) => ({ room: `assembly:${_id}` });

interface OfAssembly {
  propertyId: string;
  assemblyId: string;
}

/** The right to vote for a unit, given to somebody else. It counts once it is approved. */
export type StoredProxy = Stored<Omit<Proxy, 'aliquotValue' | 'unitIsUpToDate'>> & OfAssembly & { createdAt?: string };
export const proxyTable = table<StoredProxy>(demoProxies);

/** A person at the assembly, for one unit; co-owners have a record each, and the unit counts once. */
export type StoredAttendance = Pick<Attendee, '_id' | 'isPresent'> &
  OfAssembly & { userId: string; unitId: string; joinedAt: string };
export const attendanceTable = table<StoredAttendance>(demoAttendance);

export type StoredPoll = Poll &
  OfAssembly & {
    createdBy: string;
    /** The results as counted when it was closed, so that later debts and areas don't change them. */
    closing?: { results: PollResults; breakdown: VoteBreakdownRow[] };
  };
export const pollTable = table<StoredPoll>(demoPolls);

/** The vote of a unit; a new one replaces it. */
export interface StoredVote {
  _id: string;
  pollId: string;
  unitId: string;
  optionId: string;
  /** Who cast it. */
  userId: string;
  /** If it was cast for a unit that gave a proxy. */
  proxyId?: string;
}
export const voteTable = table<StoredVote>(demoVotes);
