/*
 * Starts, advances and ends guards' runs of protocols, and lists them. A run carries its own
 * snapshot of the protocol, and later step lookups read that snapshot, never the stored protocol.
 * `currentStepId` marks the position: the step route moves it along the chosen transition and sets
 * `status` and `endedAt` with it. Routes that change a run go through `own`, which admits only
 * whoever started it, while reading follows the wider `isShown`.
 */
import { ExecutionStatus } from '@/api/enums';
import type { ProtocolExecution, ProtocolStep, StepTransition } from '@/api/protocols';
import {
  fail,
  list,
  MANAGERS,
  MINUTE,
  need,
  newest,
  oneOf,
  only,
  optional,
  paged,
  record,
  table,
  text,
  type Call,
  type Me,
  type Place,
  type Tools,
} from '../../domain';
import { demoRuns } from './demoRuns';
import { protocolTable, snapshotOf, stepOf, type Snapshot } from './records';

/**
 * `stepId` is what tells a resent step from a new one; `show` strips it from responses.
 */
type StoredStep = NonNullable<ProtocolExecution['executedSteps']>[number] & { stepId: string };

export interface StoredRun extends Omit<ProtocolExecution, 'protocolSnapshot' | 'executedBy' | 'durationFormatted'> {
  propertyId: string;
  executedBy: string;
  protocolSnapshot: Snapshot;
  executedSteps: StoredStep[];
  /** Null once the protocol has ended. */
  currentStepId: string | null;
  endedAt?: string;
}

export const runTable = table<StoredRun>(demoRuns);

const isOpen = ({ status }: StoredRun) => status === 'IN_PROGRESS';

/** Somebody's unfinished run of a protocol. */
export const openRunOf = (runs: StoredRun[], protocolId: string, user: Me) =>
  runs.findLast((run) => isOpen(run) && run.executedBy === user._id && run.protocolSnapshot._id === protocolId);

/** Aborts the unfinished runs of somebody who is no longer a guard in the building: nobody else can continue them. */
export function leaveRuns({ store, clock }: Pick<Tools, 'store' | 'clock'>, { userId, propertyId }: Place) {
  const runs = store.table(runTable);
  // A place in another building, or another role in this one, doesn't keep the runs going.
  if (store.placesOf(userId).some((place) => place.propertyId === propertyId && place.role === 'SECURITY')) return;
  for (const run of runs.of(propertyId).filter((each) => isOpen(each) && each.executedBy === userId)) {
    const abortReason = 'Quien lo ejecutaba ya no trabaja en el edificio';
    runs.change(run, { status: 'ABORTED', abortReason, endedAt: clock.iso() });
  }
}

function durationOf({ startedAt, endedAt }: StoredRun): string | undefined {
  if (!endedAt) return undefined;
  // Rounds to the nearest minute but never below 1: a run of 20 seconds would otherwise give 0 and
  // leave the text empty.
  const minutes = Math.max(1, Math.round((Date.parse(endedAt) - Date.parse(startedAt)) / MINUTE));
  const hours = Math.floor(minutes / 60);
  // A part that is 0 is falsy and drops out: 125 minutes give "2 h 5 min", 120 give "2 h" and 45
  // give "45 min".
  return [hours && `${hours} h`, minutes % 60 && `${minutes % 60} min`].filter(Boolean).join(' ');
}

/**
 * A list that wasn't sent stays undefined, distinct from one sent empty.
 */
const listOf = (sent: unknown, each: (item: unknown) => string) => (sent === undefined ? undefined : list(sent, each));

/** The transition that the guard chose; steps that aren't a decision have only one. */
function wayOut({ type, transitions }: ProtocolStep, sent: unknown): StepTransition | undefined {
  // Whatever was sent is ignored here. Without transitions the result is undefined, which ends the
  // run.
  if (type !== 'DECISION' || !transitions.length) return transitions[0];
  // An option that ends the protocol may arrive without `nextStepId`; it is read as null so that
  // it matches a transition whose own is null. Label and target must both match, so options with
  // equal labels stay distinct.
  const { label, nextStepId = null } = record(sent, 'decisión');
  const taken = transitions.find((each) => each.label === label && each.nextStepId === nextStepId);
  return taken ?? fail(400, 'Esta opción no es parte del paso.', 'OTHER_OPTION');
}

export function runRoutes({ store, clock, embed, uploads }: Tools) {
  const protocols = store.table(protocolTable);
  const runs = store.table(runTable);

  // The duration is computed from the stored run, because `endedAt` is no longer in `rest`.
  const show = (run: StoredRun) => {
    const { currentStepId, endedAt, protocolSnapshot, executedSteps, ...rest } = embed(run, 'executedBy');
    return {
      ...rest,
      protocolSnapshot: { name: protocolSnapshot.name, category: protocolSnapshot.category },
      executedSteps: executedSteps.map(({ stepId, ...step }) => step),
      durationFormatted: durationOf(run),
    };
  };
  const own = (id: string, user: Me) => {
    const run = runs.need(id, user, 'No encontramos esta ejecución.');
    need(run.executedBy === user._id, 'Solo quien inició el protocolo puede continuarlo.');
    return run;
  };
  /** Guards also see each other's unfinished runs. */
  const isShown = (run: StoredRun, user: Me) =>
    run.executedBy === user._id || user.is(...MANAGERS) || (isOpen(run) && user.is('SECURITY'));

  return {
    'POST /protocols/:id/execute': only(['SECURITY'], ({ user, params }) => {
      const protocol = protocols.need(params.id, user, 'Este protocolo ya no existe.');
      // Looking for an unfinished run comes before the checks below, so starting twice resumes the
      // same run, and a guard can still finish a protocol that was deleted or deactivated
      // meanwhile.
      let run = openRunOf(runs.of(user.propertyId), protocol._id, user);
      if (!run) {
        if (protocol.isDeleted) fail(404, 'Este protocolo ya no existe.', 'NOT_FOUND');
        if (!protocol.isActive) fail(400, 'Este protocolo está inactivo.', 'INACTIVE');
        // A `startStepId` that names no step falls back to the first one, so only a protocol with
        // an empty list of steps is refused.
        const first = stepOf(protocol, protocol.startStepId) ?? protocol.steps[0];
        if (!first) fail(400, 'Este protocolo no tiene pasos.', 'NO_STEPS');
        run = runs.add({
          propertyId: user.propertyId,
          executedBy: user._id,
          protocolSnapshot: snapshotOf(protocol),
          executedSteps: [],
          currentStepId: first.stepId,
          status: 'IN_PROGRESS',
          startedAt: clock.iso(),
        });
      }
      // Taken from the run, so a resumed one shows its own copy of the steps and the position it
      // had reached.
      const { protocolSnapshot, currentStepId } = run;
      return { protocol: protocolSnapshot, execution: show(run), currentStep: stepOf(protocolSnapshot, currentStepId) };
    }),

    'GET /protocols/executions/history': ({ user, query }: Call) => {
      const status = optional(query.status, oneOf, ExecutionStatus, 'estado');
      const shown = runs
        .of(user.propertyId)
        .filter((run) => isShown(run, user) && (!status || run.status === status))
        .filter(({ protocolSnapshot }) => !query.protocolId || protocolSnapshot._id === query.protocolId);
      // Paging comes after the filters, so pages are cut only from runs that this user may see.
      const { rows, pagination } = paged(newest(shown, 'startedAt'), query);
      return { executions: rows.map(show), pagination };
    },
    'GET /protocols/executions/:id': ({ user, params }: Call) => {
      const run = runs.need(params.id, user, 'No encontramos esta ejecución.');
      need(isShown(run, user) || user.is('SECURITY')); // guards who saw it unfinished may see how it ended
      return { execution: show(run) };
    },

    'POST /protocols/executions/:id/step': only(['SECURITY'], ({ user, params, body }) => {
      const run = own(params.id, user);
      const { protocolSnapshot, executedSteps } = run;
      const stepId = text(body.stepId, 'paso');
      // The last step sent again, after a lost response: it is replaced, since the guard may have chosen otherwise now.
      const isLast = stepId !== run.currentStepId && stepId === executedSteps.at(-1)?.stepId;
      // Replacing the last step can reopen a finished run. That is allowed only while the guard
      // has no other open run of this protocol, so that `openRunOf` has a single one to find.
      const isAgain = isLast && (isOpen(run) || !openRunOf(runs.of(user.propertyId), protocolSnapshot._id, user));
      if (run.status === 'ABORTED' || (!isOpen(run) && !isAgain)) fail(409, 'Este protocolo ya terminó.', 'RUN_OVER');
      // With A and B recorded and C current, C is a new step, B replaces its earlier record and A
      // is refused.
      const step = isAgain || stepId === run.currentStepId ? stepOf(protocolSnapshot, stepId) : undefined;
      if (!step) fail(409, 'Este paso ya quedó registrado.', 'STEP_DONE');

      const way = wayOut(step, body.selectedTransition);
      // Every field is checked while this object is built, before the run is touched, so a
      // rejected one leaves the run as it was.
      const done: StoredStep = {
        stepId,
        stepTitle: step.title,
        completedAt: clock.iso(),
        selectedTransition: way && { label: way.label, nextStepId: way.nextStepId },
        textInput: optional(body.textInput, text, 'información', Infinity),
        checkedItems: listOf(body.checkedItems, (item) => oneOf(item, step.checklistItems ?? [], 'puntos')),
        notes: optional(body.notes, text, 'notas', Infinity),
        photoUrls: listOf(body.photoUrls, (url) => uploads.own(url, 'fotos')),
      };
      if (step.type === 'PHOTO' && !done.photoUrls?.length) fail(400, 'Este paso necesita una foto.', 'NO_PHOTO');
      // With three steps recorded, a resend runs `splice(-1, 1, done)` and replaces the third; a
      // new step runs `splice(3, 1, done)`, which finds nothing to remove and appends.
      executedSteps.splice(isAgain ? -1 : executedSteps.length, 1, done);

      const nextStep = stepOf(protocolSnapshot, way?.nextStepId);
      // All three fields are derived anew, for a resend too: another choice can reopen a completed
      // run and clear its end, or complete an open one. A target that isn't in the snapshot also
      // completes it.
      run.currentStepId = nextStep?.stepId ?? null;
      run.status = nextStep ? 'IN_PROGRESS' : 'COMPLETED';
      run.endedAt = nextStep ? undefined : done.completedAt;
      return { isComplete: !nextStep, execution: show(run), nextStep };
    }),

    'POST /protocols/executions/:id/photos': only(['SECURITY'], ({ user, params, file }) => {
      // Called only for its checks. The photo joins the run later, when the step route receives
      // its URL in `photoUrls`.
      own(params.id, user);
      const photo = file('photo', 'image') ?? fail(400, 'Falta la foto.', 'INVALID');
      return { url: photo.url };
    }),

    'PATCH /protocols/executions/:id/abort': only(['SECURITY'], ({ user, params, body }) => {
      const run = own(params.id, user);
      if (run.status === 'COMPLETED') fail(409, 'Este protocolo ya se completó.', 'RUN_OVER');
      // Aborting again changes nothing and needs no reason, so the first reason and end time
      // stand.
      if (!isOpen(run)) return;
      const abortReason = text(body.abortReason, 'motivo', 500);
      runs.change(run, { status: 'ABORTED', abortReason, endedAt: clock.iso() });
    }),
  };
}
