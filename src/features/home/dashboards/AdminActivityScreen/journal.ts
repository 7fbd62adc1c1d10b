/*
 * Holds the rules of the activity journal, free of any component: stepping between days, choosing
 * icons, deciding which entries a counter stands for, and describing an entry in words. SECTIONS
 * defines the tiles, whose keys lead to METRIC_FILTERS when one is pressed; the timeline applies
 * that filter and then uses `byDay`, `whatOf` and `whoOf` on what remains. Entries are told apart
 * by their `type` string, so a new type needs an icon here, and a filter and counter if it is to
 * have a tile.
 */
import type { ActivityJournal, JournalItem } from '@/api/adminActivity';
import { panamaDateKey } from '@/i18n/format';
import type { TextKey, Translate } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import { groupBy } from '@/kit/lists/listRows';
import { toDateKey } from '@/kit/values/dateKey';
import type { Tone } from '@/kit/values/status';

/** How many entries of a week are shown at first. */
export const WEEK_TIMELINE_PREVIEW = 10;

/** The day that comes so many days after another; before it, if `days` is negative. */
export function shiftKey(key: string, days: number): string {
  const [year, month, day] = key.split('-').map(Number);
  // Months count from 0 in `Date`, and days out of range roll over: 2026-03-01 with -1 becomes day
  // 0 of March, which is 28 February. Noon keeps the date away from midnight, where a clock change
  // in the device's time zone could shift it to a neighbouring day.
  return toDateKey(new Date(year, month - 1, day + days, 12));
}

/**
 * Indexed by the entry's type. An unlisted type gives `undefined` despite the declared value type,
 * so a reader must supply a fallback, as the timeline does.
 */
export const ICONS: Record<string, IconName> = {
  ADMIN_VISIT_RECEIVED: 'truck',
  BROADCAST_CREATED: 'megaphone',
  BROADCAST_UPDATED: 'megaphone',
  BROADCAST_DELETED: 'megaphone',
  RESERVATION_APPROVED: 'calendar-clock',
  USER_APPROVED: 'user-check',
  REPORT_RECEIVED: 'triangle-alert',
  REPORT_TAKEN: 'triangle-alert',
  REPORT_CLOSED: 'circle-check',
  MESSAGE_RECEIVED: 'message-square',
  MESSAGE_ANSWERED: 'message-square',
  AI_QUERY_RECEIVED: 'bot',
  AI_QUERY_ANSWERED: 'bot',
  EXPEDIENTE_CREATED: 'file-text',
  EXPEDIENTE_ANSWERED: 'file-text',
  CALENDAR_EVENT_ADDED: 'calendar-days',
  ACCOUNT_STATEMENT_UPLOADED: 'receipt',
  ACCOUNT_STATEMENT_NOTIFIED: 'receipt',
  FINANCIAL_STATEMENT_UPLOADED: 'receipt',
  FINANCIAL_STATEMENT_PUBLISHED: 'receipt',
  SPACE_SUSPENDED: 'calendar-clock',
  AI_DOCUMENT_ADDED: 'file-spreadsheet',
  PATROL_ROUTE_CREATED: 'shield',
  PROTOCOL_ADDED: 'clipboard-list',
  PROVIDER_ADDED: 'package',
};

type Test = (item: JournalItem) => boolean;
/**
 * Builds a test that accepts an entry whose type is exactly one of those given.
 */
const ofType =
  (...types: string[]): Test =>
  ({ type }) =>
    types.includes(type);
const isCase = ofType('EXPEDIENTE_CREATED');
/**
 * Looks at `meta` alone, which may be missing, so it means something only together with `isCase`.
 */
const isFine: Test = ({ meta }) => meta?.expedienteType === 'MULTA';

/** Which entries a counter counts. */
export const METRIC_FILTERS = {
  reportsReceived: ofType('REPORT_RECEIVED'),
  reportsTaken: ofType('REPORT_TAKEN'),
  reportsClosed: ofType('REPORT_CLOSED'),
  messagesReceived: ofType('MESSAGE_RECEIVED'),
  messagesAnswered: ofType('MESSAGE_ANSWERED'),
  aiReceived: ofType('AI_QUERY_RECEIVED'),
  aiAnswered: ofType('AI_QUERY_ANSWERED'),
  // Takes in every case that isn't marked MULTA, including one without `meta`. Together with
  // `expMultas` it covers each created case exactly once, and `whatOf` must draw the same line or
  // a tile and its entries would disagree.
  expLlamados: (item) => isCase(item) && !isFine(item),
  expMultas: (item) => isCase(item) && isFine(item),
  expAnswered: ofType('EXPEDIENTE_ANSWERED'),
  resApprovals: ofType('RESERVATION_APPROVED'),
  userApprovals: ofType('USER_APPROVED'),
  adminVisits: ofType('ADMIN_VISIT_RECEIVED'),
  broadcasts: ofType('BROADCAST_CREATED'),
  calendarEvents: ofType('CALENDAR_EVENT_ADDED'),
  accountStatements: ofType('ACCOUNT_STATEMENT_UPLOADED'),
  aiDocuments: ofType('AI_DOCUMENT_ADDED'),
  patrolRoutes: ofType('PATROL_ROUTE_CREATED'),
  protocols: ofType('PROTOCOL_ADDED'),
  providers: ofType('PROVIDER_ADDED'),
} satisfies Record<string, Test>;

/**
 * Works because METRIC_FILTERS is checked with `satisfies`, which keeps its literal keys.
 * Annotating it as a Record would turn this into plain `string`, and a mistyped counter key would
 * pass.
 */
export type Metric = keyof typeof METRIC_FILTERS;

/**
 * One tile: its key picks both the label `metric.<key>` and, where one exists, the filter.
 */
interface Counter {
  /** `reportsOpen` counts reports, not entries of the journal: it can't filter them. */
  key: Metric | 'reportsOpen';
  icon: IconName;
  tone: Tone;
  /**
   * Reads a total from the journal. For the tile to match the entries left after a press, the
   * filter of the same key must follow the same rule as that total.
   */
  value: (journal: ActivityJournal) => number;
}

/**
 * Lets the table below be written one counter to a line, while the compiler still checks each key.
 */
const counter = (key: Counter['key'], icon: IconName, tone: Tone, value: Counter['value']): Counter => ({
  key,
  icon,
  tone,
  value,
});

/**
 * Sections and tiles are drawn in this order, and each title is also a React key. The value
 * functions read groups such as `reports` without a fallback, so they need a journal that contains
 * them; the screen doesn't draw the tiles when there is no total.
 */
export const SECTIONS: { title: TextKey<'adminActivity'>; counters: Counter[] }[] = [
  {
    title: 'sections.reports',
    counters: [
      counter('reportsReceived', 'triangle-alert', 'info', ({ reports }) => reports.received),
      counter('reportsTaken', 'triangle-alert', 'warning', ({ reports }) => reports.taken),
      counter('reportsClosed', 'circle-check', 'success', ({ reports }) => reports.closed),
      counter('reportsOpen', 'triangle-alert', 'danger', ({ reports }) => reports.open),
    ],
  },
  {
    title: 'sections.messages',
    counters: [
      counter('messagesReceived', 'message-square', 'info', ({ messages }) => messages.received),
      counter('messagesAnswered', 'message-square', 'success', ({ messages }) => messages.answered),
    ],
  },
  {
    title: 'sections.ai',
    counters: [
      counter('aiReceived', 'bot', 'info', ({ ai }) => ai.received),
      counter('aiAnswered', 'bot', 'success', ({ ai }) => ai.answered),
    ],
  },
  {
    title: 'sections.expedientes',
    counters: [
      counter('expLlamados', 'file-text', 'warning', ({ expedientes }) => expedientes.llamados),
      counter('expMultas', 'file-text', 'danger', ({ expedientes }) => expedientes.multas),
      counter('expAnswered', 'file-text', 'success', ({ expedientes }) => expedientes.answered),
    ],
  },
  {
    title: 'sections.approvals',
    counters: [
      counter('resApprovals', 'calendar-clock', 'accent', ({ singles }) => singles.reservationApprovals),
      counter('userApprovals', 'user-check', 'accent', ({ singles }) => singles.userApprovals),
    ],
  },
  {
    title: 'sections.other',
    counters: [
      counter('adminVisits', 'truck', 'accent', ({ singles }) => singles.adminVisits),
      counter('broadcasts', 'megaphone', 'accent', ({ singles }) => singles.broadcasts),
      counter('calendarEvents', 'calendar-days', 'accent', ({ singles }) => singles.calendarEvents),
      counter('accountStatements', 'receipt', 'accent', ({ singles }) => singles.accountStatements),
      counter('aiDocuments', 'file-spreadsheet', 'accent', ({ singles }) => singles.aiDocuments),
      counter('patrolRoutes', 'shield', 'accent', ({ singles }) => singles.patrolRoutes),
      counter('protocols', 'clipboard-list', 'accent', ({ singles }) => singles.protocols),
      counter('providers', 'package', 'accent', ({ singles }) => singles.providers),
    ],
  },
];

/** What an entry is about. */
export function whatOf({ type, meta = {} }: JournalItem, t: Translate<'adminActivity'>): string {
  if (type === 'EXPEDIENTE_CREATED') {
    const kind = t(meta.expedienteType === 'MULTA' ? 'metric.expMultas' : 'metric.expLlamados');
    // A fine titled "Ruido" reads as its translated kind followed by ": Ruido"; without a title
    // the kind stands alone, with no colon left over.
    return meta.title ? `${kind}: ${meta.title}` : kind;
  }
  const { title, name, space, visitor, periodLabel, category, status } = meta;
  // Leaves early so that a title in `meta` can't take the place of the space.
  if (type === 'RESERVATION_APPROVED') return space ?? '';
  // The first text that isn't empty wins, in this order. `||` rather than `??` matters here: an
  // empty title with the name "Gas" gives "Gas".
  return title || name || space || visitor || periodLabel || category || status || '';
}

/** The person or unit that an entry concerns. */
export function whoOf({ type, meta = {} }: JournalItem): string {
  // Dropping missing parts before joining avoids a stray separator: Ana in 5B gives "Ana · 5B",
  // and a unit alone gives "5B".
  if (type === 'RESERVATION_APPROVED') return [meta.reserver, meta.unit].filter(Boolean).join(' · ');
  // Other types give an empty string, for which the timeline leaves the line out.
  return type === 'EXPEDIENTE_CREATED' ? (meta.unit ?? '') : '';
}

/** Days in Panama, like the times beside the entries. */
export const byDay = (items: JournalItem[]) => groupBy(items, ({ createdAt }) => panamaDateKey(createdAt));
