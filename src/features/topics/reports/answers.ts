import type { Message } from '@/api/intercom';
import type { Report } from '@/api/report';

// The server wraps its answers in more than one way.

/** The reports in the answer to a list. */
export const reportsIn = (answer: Report[] | { reports?: Report[] } | undefined): Report[] =>
  (Array.isArray(answer) ? answer : answer?.reports) ?? [];

export type ReportAnswer = Report | { report: Report };
export const reportIn = (answer: ReportAnswer): Report => ('report' in answer ? answer.report : answer);

/** The messages in the answer to `getMessages` or `sendMessage`; undefined where it has none. */
export const messagesIn = (
  answer: Message[] | { messages?: Message[]; report?: Report } | undefined,
): Message[] | undefined => (Array.isArray(answer) ? answer : (answer?.report?.messages ?? answer?.messages));
