import type { ProtocolExecution, ProtocolStep } from '@/api/protocols';
import { logFailure } from '@/config/log';
import { storage } from '@/platform/storage';
import { NOTHING, type Entered } from './run';

// What a guard has entered at a step is kept on this device until the step is sent: in an emergency they leave the page,
// or the phone ends the app behind its camera.

interface Kept {
  step: string;
  entered: Entered;
}

const nameOf = (runId: string) => `protocol_run_v1:${runId}`;

/** Names the step at which a run stands. One that leads back to an earlier step begins it anew. */
export const standingOf = ({ executedSteps = [] }: ProtocolExecution, { stepId }: ProtocolStep) =>
  `${executedSteps.length} ${stepId}`;

/** One after the other, so that the newest stays. */
let writing = Promise.resolve();
const write = (work: () => Promise<void>) =>
  void (writing = writing.then(work).catch((failure: unknown) => logFailure('Keeping a step:', failure)));

export const keepStep = (runId: string, step: string, entered: Entered) =>
  write(() => storage.set(nameOf(runId), JSON.stringify({ step, entered } satisfies Kept)));

export const forgetStep = (runId: string) => write(() => storage.remove(nameOf(runId)));

/** What was entered there before, or nothing. */
export async function keptStep(runId: string, step: string): Promise<Entered> {
  await writing;
  try {
    const kept = JSON.parse((await storage.get(nameOf(runId))) ?? 'null') as Kept | null;
    return kept?.step === step ? { ...NOTHING, ...kept.entered } : NOTHING;
  } catch (failure) {
    logFailure('Reading a kept step:', failure);
    return NOTHING;
  }
}
