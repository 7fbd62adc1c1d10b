import { timeNow } from '@/api/client';
import {
  protocolsAPI,
  type ProtocolExecution,
  type ProtocolStep,
  type StepAnswer,
  type StepFields,
} from '@/api/protocols';
import { logFailure, logSlip } from '@/config/log';
import { toAsyncDataError } from '@/kit/loading/asyncDataError';

/** What a guard enters at a step. */
export interface Entered {
  /** Which of the step's ways out they take. */
  way: number;
  textInput: string;
  notes: string;
  /** In the order in which they were ticked. */
  checkedItems: readonly string[];
  photos: readonly { url: string }[];
}

export const NOTHING: Entered = { way: 0, textInput: '', notes: '', checkedItems: [], photos: [] };

/** What is sent for a step. Fields that were left empty are absent. */
export function fieldsOf({ stepId, transitions = [] }: ProtocolStep, entered: Entered): StepFields {
  const { way, textInput, notes, checkedItems, photos } = entered;
  const taken = transitions[way];
  return {
    stepId,
    ...(taken && { selectedTransition: { label: taken.label, nextStepId: taken.nextStepId } }),
    ...(textInput.trim() && { textInput: textInput.trim() }),
    ...(checkedItems.length && { checkedItems: [...checkedItems] }),
    ...(notes.trim() && { notes: notes.trim() }),
    ...(photos.length && { photoUrls: photos.map(({ url }) => url) }),
  };
}

/** The percentage ends at 100: a branch may lead back, and the run then takes more steps than the protocol has. */
export function progressOf(done: number, total: number) {
  const current = done + 1;
  return { current, total, percentage: Math.min(100, (current / Math.max(1, total)) * 100) };
}

const HOUR = 3_600_000;

/**
 * When something was last done in a run, if that was over an hour ago: the emergency may be over. `enteredAt` is when
 * something was entered at the current step, which the server doesn't know yet.
 */
export function restingSince({ startedAt, executedSteps = [] }: ProtocolExecution, enteredAt = 0): number | undefined {
  const last = Math.max(Date.parse(executedSteps.at(-1)?.completedAt ?? startedAt), enteredAt);
  return timeNow() - last > HOUR ? last : undefined;
}

/** Logs a failure and throws it again: what went wrong in an emergency is looked into later. */
export const noting = (prefix: string) => (failure: unknown) => {
  logFailure(prefix, failure);
  throw failure;
};

/**
 * The server refuses a step with 409 if the guard has completed it, or ended the run, on another phone. The page then
 * goes on with the run's current state.
 */
export const orWhereItStands = (protocolId: string, runId: string) => async (failure: unknown) => {
  if (toAsyncDataError(failure).status !== 409) throw failure;
  try {
    const { execution } = await protocolsAPI.getExecutionById(runId);
    if (execution.status !== 'IN_PROGRESS') return { isComplete: true, execution };
    const now = await protocolsAPI.startExecution(protocolId);
    return { isComplete: false, execution: now.execution, nextStep: now.currentStep } satisfies StepAnswer;
  } catch (another) {
    logSlip(another);
    throw failure;
  }
};
