/*
 * Decides where a tapped notice leads and which icon it shows. `getNavTarget` first trusts a
 * screen named in the data, then falls back on the type, and uses the ids in the data to choose
 * between a detail screen and a list. `to` builds each result, so the compiler checks every screen
 * against its parameters. The icon depends on the type alone.
 */
import type { Notification } from '../../api/records';
import { COLORS } from '../../config/theme';
import type { IconName } from '../../kit/Icon';
import type { Opens } from './target';

type Routes = ReactNavigation.RootParamList;

/**
 * `N` ties the parameters to the screen that is named. Without parameters the `params` key is left
 * out altogether, not set to undefined.
 */
const to = <N extends keyof Routes>(screen: N, params?: Routes[N]) => (params ? { screen, params } : { screen });

/** The screen that a notice opens. Notices of an older server name the screen in their data, the others are told
 * apart by type; some only inform, and lead nowhere. */
export function getNavTarget({ type, data }: Pick<Notification, 'type' | 'data'>): Opens<'screen'> | undefined {
  // A notice without data is read as an empty object, so every id is undefined and the type alone
  // decides.
  const { screen, expedienteId, reportId, financialStatementId, chatId, topicId, focusVoteId, eventId, eventCode } =
    data ?? {};

  // A detail screen counts only together with its id. A notice that names `ReportDetail` without a
  // `reportId` goes on to the switch, where `REPORT_CREATED` still leads to `Reports`.
  if (screen === 'ExpedienteDetail' && expedienteId) return to('ExpedienteDetail', { expedienteId });
  if (screen === 'ReportDetail' && reportId) return to('ReportDetail', { reportId });
  if (screen === 'Invitations') return to('Invitations');
  if (screen === 'ManageUsers') return to('ManageUsers');
  // Either sign is enough. The id is called `financialStatementId` in the notice but `statementId`
  // in the route.
  if (screen === 'FinancialReport' || type === 'FINANCIAL_STATEMENT') {
    return to('FinancialReport', financialStatementId ? { statementId: financialStatementId } : undefined);
  }

  // There is no default: a type that isn't listed returns undefined, which means that the notice
  // leads nowhere.
  switch (type) {
    case 'MEMBERSHIP_INVITATION':
      return to('Invitations');
    case 'MEMBERSHIP_REQUEST':
      return to('ManageUsers');
    case 'INTERCOM_MESSAGE':
      return chatId ? to('Chat', { chatId }) : to('Messages');
    case 'TOPIC_CREATED':
    case 'TOPIC_MESSAGE':
    case 'TOPIC_VOTE':
      // Spreading an undefined `focusVoteId` adds nothing, so the key exists only when there is a
      // vote to focus on.
      return topicId ? to('TopicDetail', { topicId, ...(focusVoteId && { focusVoteId }) }) : to('TemasAbiertos');
    case 'REPORT_CREATED':
    case 'REPORT_MESSAGE':
    case 'REPORT_URGENT':
      return reportId ? to('ReportDetail', { reportId }) : to('Reports');
    case 'SERVICE_REPORTED':
      // Without the id this leads nowhere, whereas the report types above fall back on the list.
      return reportId ? to('ReportDetail', { reportId }) : undefined;
    case 'EXPEDIENTE_ISSUED':
    case 'EXPEDIENTE_DESCARGO':
    case 'EXPEDIENTE_SHARED':
      return expedienteId ? to('ExpedienteDetail', { expedienteId }) : undefined;
    case 'AI_QUESTION':
      return to('AIQuestions');
    case 'AI_ANSWER':
      return to('AIAssistant');
    case 'EVENT_REGISTERED':
    case 'EVENT_CANCELLED':
      // The code is passed on only beside an `eventId`; alone it isn't used, and the list opens.
      return eventId ? to('EventDetail', { eventId, ...(eventCode && { code: eventCode }) }) : to('EventsList');
    case 'RESERVATION_CREATED':
    case 'RESERVATION_APPROVED':
    case 'RESERVATION_REJECTED':
      return to('Reservations');
    case 'PACKAGE_ARRIVED':
    case 'PACKAGE_DELIVERED':
      return to('MyPackages');
    case 'VISIT_CHECKED_IN':
    case 'VISIT_APPROVED':
    case 'VISIT_REJECTED':
      return to('Visits');
    case 'PAYMENT_REQUEST':
      return to('PaymentNotices');
    case 'ACCOUNT_STATEMENT':
      return to('AccountStatements');
  }
}

const ICONS: Record<string, [IconName, string]> = {
  VISIT_VALIDATION: ['triangle-alert', COLORS.warning],
  VISIT_APPROVED: ['circle-check', COLORS.success],
  VISIT_REJECTED: ['circle-x', COLORS.error],
  PACKAGE_ARRIVED: ['package', COLORS.accent],
  PACKAGE_DELIVERED: ['circle-check', COLORS.success],
  INTERCOM_MESSAGE: ['bell', COLORS.info],
  AI_QUESTION: ['circle-question-mark', COLORS.accent],
  AI_ANSWER: ['circle-question-mark', COLORS.accent],
};

export function getNotificationIcon(type: string): { name: IconName; color: string } {
  // Types outside the table get the bell in the accent colour, so a new type needs no entry to be
  // drawn.
  const [name, color] = ICONS[type] ?? ['bell', COLORS.accent];
  return { name, color };
}
