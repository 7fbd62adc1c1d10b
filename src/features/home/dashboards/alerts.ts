/*
 * Turns the server's alerts into what a dashboard lists, counts and opens. `ALERT_META` is the
 * single source for look and destination: `visibleAlerts` keeps the types that it owns, and
 * `navigateFromAlert` reads the screen from it unless the alert's details call for a more precise
 * one. Both apply the same `isHidden` rule, so an alert that is left out of the list can't be
 * opened either.
 */
import type { AttentionAlert } from '@/api/stats';
import type { NameIn } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import { openRoute, type Navigation, type Opens } from '@/kit/routing/openRoute';

/**
 * The intersection with `Opens` supplies `screen` and `params` as a pair, so an entry is checked
 * for parameters that fit its own screen.
 */
type AlertMeta = Opens<'screen'> & {
  icon: IconName;
  tone: 'danger' | 'warning';
  /** Under `dashboard.attention.` */
  i18nKey: NameIn<'adminUsers', 'dashboard.attention'>;
};

/** The alerts of the administration and the board, by the server's type. Other types aren't shown. */
export const ALERT_META: Record<string, AlertMeta> = {
  pendingUsers: { icon: 'user-plus', tone: 'danger', i18nKey: 'pendingUsers', screen: 'Users' },
  bouncedEmails: {
    icon: 'mail-warning',
    tone: 'danger',
    i18nKey: 'bouncedEmails',
    screen: 'Users',
    params: { emailFilter: 'BOUNCED' },
  },
  pendingReservations: {
    icon: 'calendar-clock',
    tone: 'warning',
    i18nKey: 'pendingReservations',
    screen: 'PendingReservations',
  },
  certsToRenew: { icon: 'shield-check', tone: 'warning', i18nKey: 'certsToRenew', screen: 'Certifications' },
  pendingProofs: { icon: 'receipt', tone: 'warning', i18nKey: 'pendingProofs', screen: 'PaymentsReceived' },
  openReports: {
    icon: 'triangle-alert',
    tone: 'warning',
    i18nKey: 'openReports',
    screen: 'Reports',
    params: { statusFilter: 'ACTIVE' },
  },
  unreadMessages: { icon: 'message-square', tone: 'warning', i18nKey: 'unreadMessages', screen: 'Messages' },
  topicMessages: { icon: 'messages-square', tone: 'warning', i18nKey: 'topicMessages', screen: 'TemasAbiertos' },
  pendingVisits: { icon: 'user-check', tone: 'warning', i18nKey: 'pendingVisits', screen: 'AdminVisitsLog' },
  pendingAIQuestions: {
    icon: 'circle-question-mark',
    tone: 'warning',
    i18nKey: 'aiQuestions',
    screen: 'AIQuestions',
  },
  expedientesDescargo: {
    icon: 'file-text',
    tone: 'warning',
    i18nKey: 'expedientesDescargo',
    screen: 'ExpedienteList',
  },
  expedienteVotos: { icon: 'gavel', tone: 'danger', i18nKey: 'expedienteVotos', screen: 'ExpedienteList' },
  activeAssemblies: { icon: 'vote', tone: 'warning', i18nKey: 'assemblies', screen: 'AssembliesList' },
  newIncidents: { icon: 'shield-alert', tone: 'warning', i18nKey: 'incidents', screen: 'AdminIncidentLog' },
  uploadStatement: {
    icon: 'file-spreadsheet',
    tone: 'danger',
    i18nKey: 'uploadStatement',
    screen: 'AccountStatements',
  },
  myPendingReservations: {
    icon: 'calendar-clock',
    tone: 'warning',
    i18nKey: 'myPendingReservations',
    screen: 'Reservations',
  },
};

/** The board neither handles reports nor uploads statements. */
const BOARD_HIDDEN_ALERTS = ['openReports', 'uploadStatement'];

/**
 * Only the exact role `BOARD` hides anything; with no role, every known type stays visible.
 */
const isHidden = (type: string, role?: string) => role === 'BOARD' && BOARD_HIDDEN_ALERTS.includes(type);

/**
 * `Object.hasOwn` rather than `in` or a plain lookup: a type such as `toString` would otherwise be
 * found on the prototype and pass as known. The server's order is kept, and alerts with a count of
 * 0 are not removed here.
 */
export const visibleAlerts = (alerts: AttentionAlert[], role?: string) =>
  alerts.filter(({ type }) => Object.hasOwn(ALERT_META, type) && !isHidden(type, role));

/**
 * A missing or NaN count adds 0 instead of turning the whole sum into NaN: counts 2, undefined and
 * 3 give 5. It filters nothing, so a total that must match the list needs the result of
 * `visibleAlerts`.
 */
export const totalOf = (alerts: AttentionAlert[]) => alerts.reduce((sum, { count }) => sum + (count || 0), 0);

/** `asStaff`: the administration's count of visits covers the whole building, everybody else's only their unit. */
export function navigateFromAlert(
  navigation: Navigation,
  { type, count, latestId }: AttentionAlert,
  asStaff: boolean,
  role?: string,
) {
  // Must come before the lookup below: an unknown type would make the destructuring throw, and an
  // inherited name would yield no screen.
  if (!Object.hasOwn(ALERT_META, type) || isHidden(type, role)) return;
  const { screen, params } = ALERT_META[type];
  // Any count will do here: 5 open reports with a `latestId` open that latest one, and only
  // without it does the list open, filtered to `ACTIVE`.
  if (type === 'openReports' && latestId) navigation.navigate('ReportDetail', { reportId: latestId });
  else if (type === 'topicMessages' && count === 1 && latestId) {
    // Unlike reports, topics open directly only when a single message waits. With a count of 2 the
    // list opens, since the messages may belong to different topics.
    navigation.navigate('TopicDetail', { topicId: latestId });
  } else if (type === 'pendingVisits' && !asStaff) navigation.navigate('Visits');
  else openRoute(navigation, screen, params);
}
