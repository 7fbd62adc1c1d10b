/*
 * Talks to the assistant and handles the questions it could not answer. A message brings a reply;
 * when that reply proposes an action, its toolCallId and sessionId go back through a confirmation
 * or a rejection. Separately, the administration lists the open questions and answers them, with
 * files if need be.
 */
import { get, path, post, SLOW } from './client';
import type { AIMessageRole } from './enums';
import { messageBody, type FilePart, type Multipart } from './multipart';
import type { Attachment, UserRef } from './records';

export interface AISource {
  documentName: string;
}

export interface AIMessage {
  _id: string;
  role: AIMessageRole;
  content: string;
  timestamp: string;
  media?: Attachment[];
  sources?: AISource[];
}

export interface AISession {
  _id: string;
  messages?: AIMessage[];
}

interface AIReply {
  /** "confirmation_required": the assistant proposes an action, which runs once it is confirmed. */
  type: string;
  message: string;
  /**
   * Optional here but required by confirmAction and rejectAction, as is toolCallId, so check both
   * before offering the choice.
   */
  sessionId?: string;
  toolCallId?: string;
  displayData?: { confirmationMessage?: string; type?: string };
  sources?: AISource[];
}

/** What the assistant could not answer, for the administration. */
export interface AIQuestion {
  _id: string;
  status: 'PENDING' | 'ANSWERED';
  question: string;
  askedById?: UserRef;
  askedByUnit?: string;
  createdAt: string;
  answer?: string;
  answerMedia?: Attachment[];
}

type Outcome = { message: string };

export const aiAPI = {
  // Sends no session id: the session that a message belongs to is not chosen by the caller.
  sendMessage: (message: string) => post<AIReply>('/ai/message', { message }, SLOW),
  confirmAction: (toolCallId: string, sessionId: string) =>
    post<Outcome>(path`/ai/confirm/${toolCallId}`, { sessionId }, SLOW),
  rejectAction: (toolCallId: string, sessionId: string) =>
    post<Outcome>(path`/ai/reject/${toolCallId}`, { sessionId }, SLOW),
  getActiveSession: () => get<{ session?: AISession }>('/ai/session'),
  newSession: () => post<{ session: AISession }>('/ai/session/new'),
  /** The recording is the part "audio". */
  speechToText: (form: Multipart) => post<{ text: string }>('/ai/speech-to-text', form),
  // Without a status no filter is given; "PENDING" asks for those still waiting.
  getQuestions: (status?: AIQuestion['status']) => get<{ questions?: AIQuestion[] }>('/ai/questions', { status }),
  answerQuestion: (id: string, answer: string, attachments?: FilePart[]) =>
    post(path`/ai/questions/${id}/answer`, messageBody('answer', answer, attachments)),
};
