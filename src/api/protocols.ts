/*
 * Calls and records for protocols and their runs. A protocol is a graph: its steps are joined by
 * transitions that name the next step's id, beginning at `startStepId`. Starting a run gives an
 * execution id, which each later step, photo or abort needs. Every submitted step answers with the
 * run and, where there is one, the step that follows.
 */
import { del, get, patch, path, post } from './client';
import type { ExecutionStatus, ProtocolCategory, StepType } from './enums';
import { appendUpload, Multipart, type PickedFile } from './multipart';
import type { Pagination, UserRef } from './records';

export interface StepTransition {
  label: string;
  /** null ends the protocol. */
  nextStepId: string | null;
  style?: string;
}

export interface ProtocolStep {
  /**
   * Transitions and `startStepId` point at this id. If it changes, they have to change with it, or
   * they lead nowhere.
   */
  stepId: string;
  title: string;
  instructions: string;
  type: StepType;
  transitions: StepTransition[];
  checklistItems?: string[];
  allowPhoto?: boolean;
  allowNotes?: boolean;
}

/** What the guards do step by step in an emergency, for maintenance or every day. */
export interface Protocol {
  _id: string;
  name: string;
  description?: string;
  category: ProtocolCategory;
  steps: ProtocolStep[];
  startStepId: string;
  isActive?: boolean;
  version?: number | string;
}

export type ProtocolFields = Pick<Protocol, 'name' | 'description' | 'category' | 'steps' | 'startStepId'>;

export interface ExecutedStep {
  stepTitle: string;
  completedAt?: string;
  /**
   * `nextStepId` is null here too when the chosen answer ended the protocol; `normalized` keeps
   * that null while dropping others.
   */
  selectedTransition?: Pick<StepTransition, 'label' | 'nextStepId'>;
  textInput?: string;
  checkedItems?: string[];
  notes?: string;
  photoUrls?: string[];
}

/** One run of a protocol, which keeps the name and category it had then. */
export interface ProtocolExecution {
  _id: string;
  status: ExecutionStatus;
  protocolSnapshot: { name: string; category?: ProtocolCategory };
  executedBy?: UserRef;
  startedAt: string;
  durationFormatted?: string;
  abortReason?: string;
  finalNotes?: string;
  executedSteps?: ExecutedStep[];
}

/**
 * A finished step as the app sends it: named by its id, without the title and the time of
 * completion that the record carries.
 */
export type StepFields = { stepId: string } & Omit<ExecutedStep, 'stepTitle' | 'completedAt'>;

interface HistoryQuery {
  limit: number;
  page: number;
  status?: ExecutionStatus;
  protocolId?: string;
}

export interface StartAnswer {
  /** As it was when the run began. */
  protocol: Pick<Protocol, 'name' | 'steps'>;
  execution: ProtocolExecution;
  currentStep?: ProtocolStep;
}
export interface StepAnswer {
  isComplete: boolean;
  execution: ProtocolExecution;
  nextStep?: ProtocolStep;
}

export const protocolsAPI = {
  getAll: (query?: object) => get<{ protocols?: Protocol[] }>('/protocols', query),
  getById: (id: string) => get<{ protocol: Protocol }>(path`/protocols/${id}`),
  create: (fields: ProtocolFields) => post('/protocols', fields),
  // Either the whole definition or just the switch. The fields of a definition can't be sent one
  // by one: a new name goes together with all the steps.
  update: (id: string, fields: ProtocolFields | { isActive: boolean }) =>
    patch<{ protocol: Protocol }>(path`/protocols/${id}`, fields),
  delete: (id: string) => del(path`/protocols/${id}`),
  duplicate: (id: string, newName?: string) =>
    post<{ protocol: Protocol }>(path`/protocols/${id}/duplicate`, { newName }),

  /** Goes on with the user's open run, if there is one. */
  startExecution: (id: string) => post<StartAnswer>(path`/protocols/${id}/execute`),
  submitStep: (executionId: string, fields: StepFields) =>
    post<StepAnswer>(path`/protocols/executions/${executionId}/step`, fields),
  abortExecution: (executionId: string, abortReason: string) =>
    patch(path`/protocols/executions/${executionId}/abort`, { abortReason }),
  // StepFields takes photo addresses, not files, so a photo is uploaded first and the `url` from
  // the answer can then go into `photoUrls`.
  uploadStepPhoto: (executionId: string, photo: PickedFile) =>
    post<{ url: string }>(
      path`/protocols/executions/${executionId}/photos`,
      appendUpload(new Multipart(), 'photo', photo, 'evidencia.jpg'),
    ),
  getHistory: (query: HistoryQuery) =>
    get<{ executions?: ProtocolExecution[]; pagination?: Pagination }>('/protocols/executions/history', query),
  getExecutionById: (executionId: string) =>
    get<{ execution: ProtocolExecution }>(path`/protocols/executions/${executionId}`),
};
