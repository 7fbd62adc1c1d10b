import { timeNow } from '@/api/client';
import type { ProtocolExecution, ProtocolStep } from '@/api/protocols';
import { logFailure } from '@/config/log';
import { storage } from '@/platform/storage';
import { NOTHING, type Entered } from './run';

// What a guard has entered at a step is kept on this device until the step is sent: in an emergency they leave the page,
// or the phone ends the app behind its camera.

export interface Kept {
  step: string;
  entered: Entered;
  /** When something was last entered at the step. */
  at?: number;
}
export const justEntered = (step: string, entered: Entered): Kept => ({ step, entered, at: timeNow() });

const nameOf = (runId: string) => `protocol_run_v1:${runId}`;

/** Identifies a run's current step. With the count, a step that a branch leads back to starts empty again. */
export const standingOf = ({ executedSteps = [] }: ProtocolExecution, { stepId }: ProtocolStep) =>
  `${executedSteps.length} ${stepId}`;

/** Writes run one after the other, so that the newest one wins. */
let writing = Promise.resolve();
const write = (work: () => Promise<void>) =>
  void (writing = writing.then(work).catch((failure: unknown) => logFailure('Keeping a step:', failure)));

const store = (runId: string, kept: Kept) => storage.set(nameOf(runId), JSON.stringify(kept));
async function read(runId: string, step: string): Promise<Kept | undefined> {
  const kept = JSON.parse((await storage.get(nameOf(runId))) ?? 'null') as Kept | null;
  return kept?.step === step ? { ...kept, entered: { ...NOTHING, ...kept.entered } } : undefined;
}

const newest = new Map<string, Kept>();
/** Called for each letter: only the newest entry is written. One that was merely restored keeps its time. */
export function keepStep(runId: string, step: string, entered: Entered, before?: Kept) {
  const kept = entered === before?.entered ? before : justEntered(step, entered);
  newest.set(runId, kept);
  write(async () => void (newest.get(runId) === kept && (await store(runId, kept))));
}

export const forgetStep = (runId: string) => write(() => storage.remove(nameOf(runId)));

/** What was entered at the step before the page was left. */
export async function keptStep(runId: string, step: string): Promise<Kept> {
  await writing;
  const kept = await read(runId, step).catch((failure: unknown) => logFailure('Reading a kept step:', failure));
  return kept || { step, entered: NOTHING };
}

type Photos = Entered['photos'];
/** The callbacks of mounted pages, by run and step. */
const pages = new Map<string, (photos: Photos) => void>();

/** Calls back with photos whose upload ended only after an earlier page of the same step was left. */
export function receivePhotos(runId: string, step: string, receive: (photos: Photos) => void) {
  const name = `${runId} ${step}`;
  pages.set(name, receive);
  return () => void (pages.get(name) === receive && pages.delete(name));
}

/** Called by a page that was left, for a late upload. By now the guard may be back at the step, or have sent it. */
export const addPhotos = (runId: string, step: string, photos: Photos) =>
  write(async () => {
    const receive = pages.get(`${runId} ${step}`);
    if (receive) return receive(photos);
    const { entered } = (await read(runId, step)) ?? {};
    if (entered) await store(runId, justEntered(step, { ...entered, photos: withPhotos(entered.photos, photos) }));
  });

export const withPhotos = (photos: Photos, more: Photos): Photos => [
  ...photos,
  ...more.filter(({ url }) => !photos.some((each) => each.url === url)),
];
