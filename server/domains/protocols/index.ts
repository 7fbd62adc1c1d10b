/*
 * Answers the requests that list, show, write, copy and delete protocols, and adds the routes for
 * running them. What a client sends is first turned into clean fields by the small readers at the
 * top, which refuse wrong input, and only then stored. A deleted protocol stays in the table with
 * a flag, because open runs still need it in the list. Runs have a table of their own, which is
 * only read here to find out who is still following a deleted protocol.
 */
import { ProtocolCategory, StepType } from '@/api/enums';
import type { ProtocolStep, StepTransition } from '@/api/protocols';
import {
  anyText,
  changes,
  domain,
  fail,
  flag,
  list,
  MANAGERS,
  oneOf,
  only,
  optional,
  record,
  text,
  type Me,
} from '../../domain';
import { activityTable } from '../adminActivity/activities';
import { protocolTable, stepOf, type StoredProtocol } from './records';
import { openRunOf, runRoutes, runTable } from './runs';

const name = (value: unknown) => text(value, 'nombre', 200);
const description = (value: unknown) => anyText(value, 'descripción');

/**
 * A missing nextStepId becomes null, which ends the run. One that names no step of the protocol is
 * let through here and also ends the run when it is taken.
 */
function transitionOf(value: unknown): StepTransition {
  const { label, nextStepId, style } = record(value, 'opciones');
  return {
    label: text(label, 'opciones', 200),
    nextStepId: optional(nextStepId, text, 'opciones') ?? null,
    style: optional(style, text) ?? 'default',
  };
}
/**
 * Copies field by field, so anything else that the client sends along is dropped instead of
 * stored.
 */
function stepFrom(value: unknown): ProtocolStep {
  const step = record(value, 'pasos');
  return {
    stepId: text(step.stepId, 'pasos', 100),
    title: text(step.title, 'título del paso', 200),
    instructions: anyText(step.instructions, 'instrucciones'),
    type: oneOf(step.type, StepType, 'tipo de paso'),
    transitions: list(step.transitions, transitionOf, 'opciones'),
    // Kept for steps of any type, in case one is changed back into a checklist.
    checklistItems: list(step.checklistItems, (item) => anyText(item, 'puntos', 500)).filter(Boolean),
    allowPhoto: flag(step.allowPhoto),
    allowNotes: flag(step.allowNotes),
  };
}
function stepsOf(value: unknown): ProtocolStep[] {
  const steps = list(value, stepFrom, 'pasos');
  if (!steps.length) fail(400, 'El protocolo necesita al menos un paso.', 'NO_STEPS');
  // Transitions and runs point to steps by id alone, so two of the same id couldn't be told apart.
  // The set keeps one of each and comes out smaller than the list.
  if (new Set(steps.map(({ stepId }) => stepId)).size < steps.length) fail(400, 'Hay un paso repetido.', 'INVALID');
  // A step that leads to itself couldn't be told from one that is sent again after a lost response.
  if (steps.some(({ stepId, transitions }) => transitions.some(({ nextStepId }) => nextStepId === stepId))) {
    fail(400, 'Un paso no puede llevar a sí mismo.', 'INVALID');
  }
  return steps;
}

export const protocols = domain((tools) => {
  const { store } = tools;
  const protocols = store.table(protocolTable);
  const runs = store.table(runTable);

  // Takes the flag out of the answer and shows a deleted protocol as switched off, so the app
  // needn't know about deletion.
  const show = ({ isDeleted, ...protocol }: StoredProtocol) => ({
    ...protocol,
    isActive: protocol.isActive && !isDeleted,
  });
  // A deleted protocol gets the same 404 as one that never was, although its record is still
  // there.
  const find = (id: string, user: Me) => {
    const protocol = protocols.need(id, user, 'Este protocolo ya no existe.');
    return protocol.isDeleted ? fail(404, 'Este protocolo ya no existe.', 'NOT_FOUND') : protocol;
  };
  // Shared by creating and duplicating, so a copy also begins at version 1, active, in the user's
  // building and with an entry in the journal.
  const add = (
    user: Me,
    fields: Pick<StoredProtocol, 'name' | 'description' | 'category' | 'steps' | 'startStepId'>,
  ) => {
    const { propertyId, _id: actorId } = user;
    const protocol = protocols.add({ ...fields, propertyId, isActive: true, version: 1 });
    store.table(activityTable).add({ propertyId, type: 'PROTOCOL_ADDED', actorId, meta: { title: protocol.name } });
    return { protocol: show(protocol) };
  };
  // Returns the id only if one of the given steps has it; a missing or unknown one is refused.
  const startOf = (steps: ProtocolStep[], sent: unknown) =>
    stepOf({ steps }, sent as string)?.stepId ?? fail(400, 'El primer paso no existe.', 'INVALID');

  return {
    ...runRoutes(tools),

    'GET /protocols': ({ user }) => {
      const running = runs.of(user.propertyId);
      const shown = protocols
        .of(user.propertyId)
        // Deleted protocols stay listed for those who are still following them, so that they can go on.
        .filter((each) => !each.isDeleted || openRunOf(running, each._id, user));
      return { protocols: shown.map(show) };
    },
    'GET /protocols/:id': ({ user, params }) => ({ protocol: show(find(params.id, user)) }),

    'POST /protocols': only(MANAGERS, ({ user, body }) => {
      // Read first, because the start can only be checked against the steps that will be stored.
      const steps = stepsOf(body.steps);
      return add(user, {
        name: name(body.name),
        description: description(body.description),
        category: oneOf(body.category, ProtocolCategory, 'categoría'),
        steps,
        startStepId: startOf(steps, body.startStepId),
      });
    }),
    'POST /protocols/:id/duplicate': only(MANAGERS, ({ user, params, body }) => {
      const { description, category, steps, startStepId, ...former } = find(params.id, user);
      // A long name is cut to 190 characters, so with the 8 of the ending it has 198 and keeps to
      // the limit of 200. The steps are cloned, so that the copy shares no nested object with the
      // protocol it came from.
      return add(user, {
        name: optional(body.newName, name) ?? `${former.name.slice(0, 190)} (copia)`,
        description,
        category,
        startStepId,
        steps: structuredClone(steps),
      });
    }),
    'PATCH /protocols/:id': only(MANAGERS, ({ user, params, body }) => {
      const protocol = find(params.id, user);
      const edited = changes<StoredProtocol>(body, {
        name,
        description,
        category: (value) => oneOf(value, ProtocolCategory, 'categoría'),
        steps: stepsOf,
        isActive: flag,
      });
      // Checked on each change, also when only the steps are sent. If the former first step isn't
      // among the new ones and no other start is named, the change is refused.
      const startStepId = startOf(edited.steps ?? protocol.steps, body.startStepId ?? protocol.startStepId);
      // Counts changes of the steps only. A new name or switching the protocol off leaves the
      // version as it is.
      const version = edited.steps ? protocol.version + 1 : protocol.version;
      return { protocol: show(protocols.change(protocol, { ...edited, startStepId, version })) };
    }),
    'DELETE /protocols/:id': only(MANAGERS, ({ user, params }) => {
      // Uses need and not find, so that deleting again, after a lost answer, succeeds instead of
      // giving 404.
      protocols.change(protocols.need(params.id, user), { isDeleted: true });
    }),
  };
});
