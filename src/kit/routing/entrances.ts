import type { NotificationData } from '@/api/notifications';
import type { Opens, PlainRoute } from './openRoute';
import type { Routes } from './screens';

// All that leads to a screen from outside: a new kind of notice, tap or link gets its line here, and the compiler holds
// it to the parameters of its screen.

type Entrance = Opens<'screen'>;
type ByNotice = Record<string, (data: NotificationData) => Entrance | undefined>;

const to = <N extends keyof Routes>(screen: N, ...[params]: N extends PlainRoute ? [Routes[N]?] : [Routes[N]]) =>
  (params ? { screen, params } : { screen }) as Entrance;

const report = (reportId: string) => to('ReportDetail', { reportId });
const expediente = (expedienteId: string) => to('ExpedienteDetail', { expedienteId });
const broadcast = (messageId: string) => to('BroadcastDetail', { messageId });
const statement = (statementId?: string) => to('FinancialReport', statementId ? { statementId } : undefined);
const topic = (topicId: string, vote?: string) => to('TopicDetail', { topicId, ...(vote && { focusVoteId: vote }) });

/** Taps on a notification of the phone: the first of these keys that its data hold decides. */
export const TAPS: [key: string, lead: (id: string, vote?: string) => Entrance][] = [
  ['reportId', report],
  ['chatId', (chatId) => to('Chat', { chatId })],
  ['eventCode', (code) => to('EventDetail', { code })],
  ['eventId', (eventId) => to('EventDetail', { eventId })],
  ['financialStatementId', statement],
  ['expedienteId', expediente],
  ['topicId', topic],
  ['broadcastId', broadcast],
  ['reservationId', () => to('Reservations')],
  ['packageId', () => to('MyPackages')],
  ['visitId', () => to('Visits')],
];

/** Links into the app: telqahome://ir/tema/123?vote=4 */
export const LINKS: Record<string, (id?: string, vote?: string) => Entrance> = {
  calendario: () => to('Calendar'),
  tema: (id, vote) => (id ? topic(id, vote) : to('TemasAbiertos')),
  comunicados: () => to('MainTabs', { screen: 'Broadcasts' }),
  expedientes: (id) => (id ? expediente(id) : to('ExpedienteList')),
  pagos: () => to('PaymentNotices'),
  // This screen redirects the administration to the list of all units.
  'estado-cuenta': () => to('MyAccountStatement'),
  'informe-financiero': statement,
};

const ofTopic = ({ topicId, focusVoteId }: NotificationData) =>
  topicId ? topic(topicId, focusVoteId) : to('TemasAbiertos');
const ofReport = ({ reportId }: NotificationData) => (reportId ? report(reportId) : to('Reports'));
const ofExpediente = ({ expedienteId }: NotificationData) => (expedienteId ? expediente(expedienteId) : undefined);
const ofStatement = ({ financialStatementId }: NotificationData) => statement(financialStatementId);
const ofEvent = ({ eventId, eventCode }: NotificationData) =>
  eventId ? to('EventDetail', { eventId, ...(eventCode && { code: eventCode }) }) : to('EventsList');

/** Notices in the inbox, by their type. Those that aren't here only inform. */
export const NOTICES: ByNotice = {
  MEMBERSHIP_INVITATION: () => to('Invitations'),
  MEMBERSHIP_REQUEST: () => to('ManageUsers'),
  VISIT_CHECKED_IN: () => to('Visits'),
  VISIT_APPROVED: () => to('Visits'),
  VISIT_REJECTED: () => to('Visits'),
  RESERVATION_CREATED: () => to('Reservations'),
  RESERVATION_APPROVED: () => to('Reservations'),
  RESERVATION_REJECTED: () => to('Reservations'),
  EVENT_REGISTERED: ofEvent,
  EVENT_CANCELLED: ofEvent,
  CALENDAR_REMINDER: () => to('Calendar'),
  PACKAGE_ARRIVED: () => to('MyPackages'),
  PACKAGE_DELIVERED: () => to('MyPackages'),
  INTERCOM_MESSAGE: ({ chatId }) => (chatId ? to('Chat', { chatId }) : to('Messages')),
  INTERCOM_REPORT: ({ chatId }) => (chatId ? to('Chat', { chatId }) : undefined),
  BROADCAST: ({ broadcastId }) => (broadcastId ? broadcast(broadcastId) : undefined),
  PAYMENT_REQUEST: () => to('PaymentNotices'),
  ACCOUNT_STATEMENT: () => to('MyAccountStatement'),
  FINANCIAL_STATEMENT: ofStatement,
  TOPIC_CREATED: ofTopic,
  TOPIC_MESSAGE: ofTopic,
  TOPIC_VOTE: ofTopic,
  REPORT_CREATED: ofReport,
  REPORT_MESSAGE: ofReport,
  REPORT_URGENT: ofReport,
  SERVICE_REPORTED: ({ reportId }) => (reportId ? report(reportId) : undefined),
  EXPEDIENTE_ISSUED: ofExpediente,
  EXPEDIENTE_DESCARGO: ofExpediente,
  EXPEDIENTE_SHARED: ofExpediente,
  AI_QUESTION: () => to('AIQuestions'),
  AI_ANSWER: () => to('AIAssistant'),
};

/** Some notices name their screen in their data, which comes before their type. */
export const NAMED_SCREENS: ByNotice = {
  ExpedienteDetail: ofExpediente,
  ReportDetail: ({ reportId }) => (reportId ? report(reportId) : undefined),
  Invitations: () => to('Invitations'),
  ManageUsers: () => to('ManageUsers'),
  FinancialReport: ofStatement,
  CalendarReservations: () => to('CalendarReservations'),
};
