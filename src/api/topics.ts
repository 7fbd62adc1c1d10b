import { del, get, patch, path, post, SLOW } from './client';
import type { TopicCategory } from './enums';
import type { Message } from './intercom';
import { appendMedia, Multipart, type FilePart } from './multipart';
import type { Attachment, Ref, UserRef } from './records';
import type { Report } from './report';

export type TopicStatus = 'ABIERTO' | 'EN_PROCESO' | 'CERRADO';

/** Who reads it: everybody in the building, or the board and the administration. */
export type TopicAudience = 'PUBLIC' | 'BOARD';

/** A matter of the building, with a thread of its own. */
export interface Topic {
  _id: string;
  title: string;
  description?: string;
  status: TopicStatus;
  /** Read through `topicCategoryOf`. */
  category?: TopicCategory;
  audience?: TopicAudience;
  createdAt?: string;
  lastMessageAt?: string;
  /** Messages that the person has yet to read. */
  unreadCount?: number;
  messageCount?: number;
  mediaCount?: number;
  hasOpenVote?: boolean;
  linkedReportsCount?: number;
  /** What came with it when it was opened. */
  media?: Attachment[];
  /** Oldest first. */
  updates?: TopicUpdate[];
  /** The building's e-mail that it was made from. */
  sourceMail?: { gmailLink?: string; subject?: string } | null;
  messages?: TopicMessage[];
}

/** A note on how the matter goes on. */
export interface TopicUpdate {
  _id: string;
  text: string;
  createdAt: string;
}

export interface TopicMessage extends Message {
  reactions?: Reaction[];
  readBy?: { userId: Ref<UserRef>; at?: string }[];
  /** Of a message of the kind "VOTE": the vote that it shows. */
  voteId?: string;
}

export interface Reaction {
  userId: Ref<UserRef>;
  value: 'UP' | 'DOWN';
  at?: string;
}

/** What the assistant makes of the open topics or reports. */
export interface AiSummaryResponse {
  /** The last digest that was made; none before the first. */
  summary?: AiSummaryDigest | null;
  generatedAt?: string;
  /** What is open has changed since. */
  stale?: boolean;
  /** Nothing is open. */
  empty?: boolean;
  /** The building has no assistant. */
  aiDisabled?: boolean;
}

export interface AiSummaryDigest {
  estadoGeneral: string;
  /** Figures by their name, in the order in which they are shown. */
  counts: Record<string, number>;
  /** What to handle first. */
  prioridad: AiSummaryPriority[];
  sinMovimiento: { id: string; titulo: string; dias: number }[];
}

/** All its ids are of topics in a digest of topics, and of reports in one of reports. */
export interface AiSummaryPriority {
  id: string;
  titulo: string;
  urgencia: 'alta' | 'media' | 'baja';
  porQue?: string;
  accionSugerida?: string;
  temas?: AiSummaryRef[];
  reportes?: AiSummaryRef[];
}

export interface AiSummaryRef {
  id: string;
  titulo: string;
  unidad?: string;
  status: string;
  isUrgent?: boolean;
}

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
  getAll: (status?: TopicStatus, audience?: TopicAudience) =>
    get<{ topics?: Topic[] }>('/topics', { status, audience }),
  getUnreadCount: () => get<{ count: number }>('/topics/unread-count'),
  aiSummary: (refresh?: boolean) =>
    get<AiSummaryResponse>('/topics/ai-summary', { refresh: refresh ? 1 : undefined }, SLOW),
  create: ({ title, description, audience, category, sourceReportId, media }: TopicFields) =>
    post<Answer>(
      '/topics',
      appendMedia(new Multipart({ title, description, audience, category, sourceReportId }), media),
    ),
  getById: (id: string) => get<Answer & { linkedReports?: LinkedReport[]; votes?: TopicVote[] }>(path`/topics/${id}`),
  /** The note becomes an update of the topic. */
  updateStatus: (id: string, status: TopicStatus, note?: string) =>
    patch<Answer>(path`/topics/${id}/status`, { status, note }),
  updateCategory: (id: string, category: TopicCategory) => patch(path`/topics/${id}/category`, { category }),
  /** Sent as a form even without attachments. */
  sendMessage: (id: string, content: string, attachments?: FilePart[]) =>
    post<Answer>(
      path`/topics/${id}/messages`,
      appendMedia(new Multipart({ content: content || undefined }), attachments),
    ),
  getMessages: (id: string) => get<{ messages?: TopicMessage[]; votes?: TopicVote[] }>(path`/topics/${id}/messages`),
  /** null takes the reaction back. */
  reactToMessage: (id: string, messageId: string, value: Reaction['value'] | null) =>
    post<{ reactions?: Reaction[] }>(path`/topics/${id}/messages/${messageId}/reaction`, { value }),
  deleteMessage: (id: string, messageId: string) => del(path`/topics/${id}/messages/${messageId}`),
  /** A note on how the matter goes on. */
  addUpdate: (id: string, text: string) => post<Answer>(path`/topics/${id}/updates`, { text }),

  createVote: (id: string, question: string, options: string[]) =>
    post(path`/topics/${id}/votes`, { question, options }),
  castVote: (id: string, voteId: string, optionId: string) =>
    post<{ vote: TopicVote }>(path`/topics/${id}/votes/${voteId}/vote`, { optionId }),
  closeVote: (id: string, voteId: string) => post<{ vote: TopicVote }>(path`/topics/${id}/votes/${voteId}/close`),
};
