import { del, get, patch, path, post, SLOW } from './client';
import type { TopicCategory } from './enums';
import { appendMedia, Multipart, type FilePart } from './multipart';
import type {
  AiSummaryResponse,
  Reaction,
  Ref,
  Report,
  Topic,
  TopicAudience,
  TopicMessage,
  TopicStatus,
  UserRef,
} from './records';

export interface TopicFields {
  title: string;
  description: string;
  audience?: TopicAudience;
  category?: TopicCategory;
  /** The report it grows from. */
  sourceReportId?: string;
  media?: FilePart[];
}

export interface TopicVote {
  _id: string;
  question: string;
  /** Anything but "OPEN" is closed. */
  status: string;
  total?: number;
  options: { _id: string; label: string; count: number }[];
  myVote?: string | null;
  createdBy?: Ref<UserRef>;
  /** Once it is closed. */
  voters?: { unit: string; optionLabel: string }[];
}

/** A report that a topic handles, as the topic names it. */
export interface LinkedReport extends Pick<Report, '_id' | 'status' | 'isUrgent'> {
  unitLabel: string;
}

type Answer = { topic: Topic };

export const topicsAPI = {
  getAll: (status?: TopicStatus, audience?: TopicAudience) => get<{ topics: Topic[] }>('/topics', { status, audience }),
  getUnreadCount: () => get<{ count: number }>('/topics/unread-count'),
  aiSummary: (refresh?: boolean) =>
    get<AiSummaryResponse>('/topics/ai-summary', { refresh: refresh ? 1 : undefined }, SLOW),
  create: ({ title, description, audience, category, sourceReportId, media }: TopicFields) =>
    post<Answer>(
      '/topics',
      appendMedia(new Multipart({ title, description, audience, category, sourceReportId }), media),
    ),
  getById: (id: string) => get<Answer & { linkedReports?: LinkedReport[]; votes?: TopicVote[] }>(path`/topics/${id}`),
  updateStatus: (id: string, status: TopicStatus, note?: string) =>
    patch<Answer>(path`/topics/${id}/status`, { status, note }),
  updateCategory: (id: string, category: TopicCategory) => patch(path`/topics/${id}/category`, { category }),
  /** A form even without attachments. */
  sendMessage: (id: string, content: string, attachments?: FilePart[]) =>
    post<Answer>(
      path`/topics/${id}/messages`,
      appendMedia(new Multipart({ content: content || undefined }), attachments),
    ),
  getMessages: (id: string) => get<{ messages: TopicMessage[]; votes?: TopicVote[] }>(path`/topics/${id}/messages`),
  /** null takes the reaction back. */
  reactToMessage: (id: string, messageId: string, value: Reaction['value'] | null) =>
    post<{ reactions: Reaction[] }>(path`/topics/${id}/messages/${messageId}/reaction`, { value }),
  deleteMessage: (id: string, messageId: string) => del(path`/topics/${id}/messages/${messageId}`),
  /** A note on how the matter goes on. */
  addUpdate: (id: string, text: string) => post<Answer>(path`/topics/${id}/updates`, { text }),

  createVote: (id: string, question: string, options: string[]) =>
    post(path`/topics/${id}/votes`, { question, options }),
  castVote: (id: string, voteId: string, optionId: string) =>
    post<{ vote: TopicVote }>(path`/topics/${id}/votes/${voteId}/vote`, { optionId }),
  closeVote: (id: string, voteId: string) => post<{ vote: TopicVote }>(path`/topics/${id}/votes/${voteId}/close`),
};
