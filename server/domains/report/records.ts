import type { Message } from '@/api/intercom';
import type { Report } from '@/api/report';
import { newest, STAFF, table, type Me, type Store, type Stored } from '../../domain';
import { demoReports } from './demo';

export type StoredReport = Omit<Stored<Report>, 'messages'> & {
  propertyId: string;
  /** Messages of the system have no sender. One with a `taker` is shown with that person's name before it. */
  messages: (Stored<Message> & { taker?: string })[];
  takenAt?: string;
  takenBy?: string;
  /** When it was solved, or closed without a solution. */
  closedAt?: string | null;
  /** Who has seen its latest change. */
  seenBy: string[];
};

/** The text after the name of whoever took the case. */
export const TAKEN = 'tomó el caso.';

export const reportTable = table<StoredReport>(demoReports);

export const isOpen = ({ status }: Pick<Report, 'status'>) => status === 'ABIERTO' || status === 'EN_PROCESO';

/** Staff handles reports. The board doesn't: its members can only make some, like everybody who lives there. */
const handlesReports = ({ role }: Pick<Me, 'role'>) => STAFF.includes(role);

/** A building's reports that this person may read, newest first. */
export const reportsFor = (store: Store, user: Me): StoredReport[] =>
  newest(store.table(reportTable).of(user.propertyId), 'createdAt').filter((each) => mayRead(each, user));

export const mayRead = ({ reporterId }: StoredReport, user: Me) => handlesReports(user) || reporterId === user._id;

/** Open reports with something that this person has yet to see. */
export const reportsWithNews = (store: Store, user: Me): StoredReport[] =>
  reportsFor(store, user).filter((each) => isOpen(each) && !each.seenBy.includes(user._id));

/** The reports that a topic handles. */
export const reportsOfTopic = (store: Store, topicId: string): StoredReport[] =>
  store.table(reportTable).where((each) => each.linkedTopicId === topicId);
