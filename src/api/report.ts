/*
 * Sends a resident's reports and their messages to the server and reads them back. Files picked
 * for a new report or a message first pass through one helper that fills in missing names and
 * types, then travel in the request body with the text. Answers are handed on just as they arrive,
 * and several calls allow more than one shape, so callers have to unwrap them.
 */
import { get, patch, path, post, SLOW } from './client';
import type { ReportCategory, ReportStatus } from './enums';
import type { Message } from './intercom';
import { appendMedia, messageBody, Multipart, type FilePart, type PickedFile } from './multipart';
import type { Attachment, Ref, Unit, UserRef } from './records';
import type { AiSummaryResponse, Topic } from './topics';

/** A resident's report to the administration. */
export interface Report {
  _id: string;
  category: ReportCategory;
  status: ReportStatus;
  isUrgent?: boolean;
  description: string;
  createdAt: string;
  reporterId?: Ref<UserRef> | null;
  unitId?: Ref<Unit> | null;
  media?: Attachment[];
  /** The topic that handles it; without one it is handled by hand. */
  linkedTopicId?: Ref<Topic> | null;
  messages?: Message[];
}

export interface ReportFields {
  category: ReportCategory;
  description: string;
  isUrgent: boolean;
  media?: PickedFile[];
}

interface Query {
  /** "ACTIVE": all that still need attention. */
  status?: ReportStatus | 'ACTIVE';
  category?: ReportCategory;
  /**
   * There is no value for "not urgent": leave the filter out to get both kinds.
   */
  isUrgent?: 'true';
}

/**
 * Either the bare list or an object around it, whose list may be missing; check with
 * `Array.isArray` before reading `reports`.
 */
type List = Report[] | { reports?: Report[] };
type Answer = Report | { report: Report };

/**
 * `||` replaces an empty name or type as well as a missing one: a file with neither, handled at
 * clock time 1700000000000, becomes "media_1700000000000" of type "image/jpeg". Without files the
 * result is an empty list, so callers needn't check.
 */
const named = (files: PickedFile[] = []): FilePart[] =>
  files.map(({ uri, name, type }) => ({ uri, name: name || `media_${Date.now()}`, type: type || 'image/jpeg' }));

export const reportAPI = {
  create: ({ category, description, isUrgent, media }: ReportFields) =>
    post('/reports', appendMedia(new Multipart({ category, description, isUrgent }), named(media))),
  getMyReports: (status?: Query['status']) => get<List>('/reports/my-reports', { status }),
  getAll: (query?: Query) => get<List>('/reports/all', query),
  getUnreadCount: () => get<{ count: number; latestReportId?: string }>('/reports/unread-count'),
  aiSummary: (refresh?: boolean) =>
    get<AiSummaryResponse>('/reports/ai-summary', { refresh: refresh ? 1 : undefined }, SLOW),
  getById: (id: string) => get<Answer>(path`/reports/${id}`),
  updateStatus: (id: string, status: ReportStatus, note?: string) =>
    patch<Answer>(path`/reports/${id}/status`, { status, note }),
  /** null takes the report out of its topic. */
  setTopic: (id: string, topicId: string | null) => patch<{ report: Report }>(path`/reports/${id}/topic`, { topicId }),
  sendMessage: (id: string, content: string, attachments?: PickedFile[]) =>
    post<{ report?: Report; messages?: Message[] }>(
      path`/reports/${id}/messages`,
      messageBody('content', content, named(attachments)),
    ),
  getMessages: (id: string) => get<Message[] | { messages?: Message[] }>(path`/reports/${id}/messages`),
};
