/*
 * Serves the gym's machines and routines. Generating composes all plans at once but parks them in
 * a table of their own, each with the moment at which it is ready. No timer moves them on: settle
 * does so when somebody next asks, so a route that reads routines has to call it first. Custom
 * routines skip that wait and are stored as drafts right away. Both ways compose inside
 * askAssistant.
 */
import type { GymRoutine } from '@/api/gym';
import {
  ADMINISTRATION,
  domain,
  fail,
  isAdministration,
  list,
  oneOf,
  only,
  optional,
  text,
  type Me,
} from '../../domain';
import { askAssistant } from '../aiConfig';
import { compose, planFor, PLANS, recognise } from './compose';
import { comingTable, machineTable, routineTable } from './records';

export { machineTable, routineTable } from './records';

/** Generating a routine takes this long, as with a real assistant. */
const EACH = 2000;

/** The building's gym: its machines, and routines for them. */
export const gym = domain(({ store, clock }) => {
  const machines = store.table(machineTable);
  const routines = store.table(routineTable);
  const coming = store.table(comingTable);

  /** Adds the generated routines that are ready. They replace drafts of the same title, but no published routines. */
  const settle = () => {
    // The parked row's identity and readyAt are taken off here, so neither ends up in the stored
    // routine.
    for (const { _id, readyAt, ...routine } of coming.where((each) => each.readyAt <= clock.iso())) {
      const former = routines
        .of(routine.propertyId)
        .find(({ title, group, status }) => status === 'DRAFT' && title === routine.title && group === routine.group);
      // The draft is changed in place. A published routine of the same title stays, and the new
      // draft stands beside it.
      if (former) routines.change(former, routine);
      else routines.add(routine);
      // Without this, the next call would add the same routine again.
      coming.remove({ _id });
    }
  };
  /** The routines that somebody can see. Drafts are only for the administration, and come first. */
  const seenBy = (user: Me): GymRoutine[] => {
    settle();
    const all = routines.of(user.propertyId);
    // For anybody else the drafts are left out, so looking one up by its id also ends in "not
    // found".
    const drafts = isAdministration(user) ? all.filter(({ status }) => status === 'DRAFT') : [];
    return [...drafts, ...all.filter(({ status }) => status === 'PUBLISHED')];
  };

  return {
    'GET /gym/equipment': only(ADMINISTRATION, ({ user }) => ({ equipment: machines.of(user.propertyId) })),
    'POST /gym/equipment': only(ADMINISTRATION, ({ user, body, files }) => {
      // A form with one name gives a text and one with several a list; wrapping and flattening
      // turns both into a list.
      const names = list([body.names].flat(), text, 'nombre'); // `list` would parse a text that begins with "["
      const photos = files('photos', ['image']);
      // Names and photos belong together by position, so unequal counts are refused before a
      // machine is added.
      if (!photos.length || names.length !== photos.length) fail(400, 'Ponle un nombre a cada foto.', 'INVALID');
      const { propertyId } = user;
      return { equipment: photos.map(({ url }, at) => machines.add({ name: names[at], imageUrl: url, propertyId })) };
    }),
    'POST /gym/equipment/detect': only(ADMINISTRATION, ({ user, file }) => {
      const photo = file('photo', 'image') ?? fail(400, 'Falta la foto.', 'INVALID');
      return askAssistant(store, user, 'other', photo.originalName, () => ({
        name: recognise(photo.originalName ?? ''),
      }));
    }),
    'DELETE /gym/equipment/:id': only(ADMINISTRATION, ({ user, params }) => {
      machines.remove(machines.need(params.id, user));
    }),

    'GET /gym/routines': ({ user }) => ({ routines: seenBy(user) }),
    'GET /gym/routines/:id': ({ user, params }) => ({
      routine:
        seenBy(user).find(({ _id }) => _id === params.id) ?? fail(404, 'No encontramos esta rutina.', 'NOT_FOUND'),
    }),
    'POST /gym/routines/generate': only(ADMINISTRATION, ({ user }) => {
      // Has to come before the count, or routines that are ready would still pass as under way.
      settle();
      const { propertyId } = user;
      const underWay = coming.of(propertyId).length; // already being generated, perhaps for somebody else
      // A second request starts no second batch. It gets the number still to come, such as 10 once
      // five of fifteen are ready.
      if (underWay) return { total: underWay };
      const present = machines.of(propertyId);
      if (!present.length) fail(409, 'Agrega primero los equipos del gimnasio.', 'NO_EQUIPMENT');
      // The machines are read now; one added while the routines are under way doesn't change them.
      const composed = askAssistant(store, user, 'gym', present, () => PLANS.map((plan) => compose(plan, present)));
      composed.forEach((routine, at) => {
        // One after another: the first is ready after 2 seconds, the fifteenth after 30. The same
        // moment serves as its time of creation.
        const readyAt = clock.iso((at + 1) * EACH);
        coming.add({
          ...routine,
          status: 'DRAFT',
          propertyId,
          createdAt: readyAt,
          updatedAt: readyAt,
          readyAt,
        });
      });
      return { total: PLANS.length };
    }),
    'POST /gym/routines/generate-custom': only(ADMINISTRATION, ({ user, body, file }) => {
      const description = text(body.description, 'descripción');
      const { propertyId } = user;
      const plan = planFor(description);
      // A title from the form wins over the one read off the description.
      const title = optional(body.title, text, 'título', 80) ?? plan.title;
      // With a photo, compose leaves the machines aside and shows this picture at each step.
      const photo = file('photo', 'image')?.url;
      const composed = askAssistant(store, user, 'gym', description, () =>
        compose({ ...plan, title }, machines.of(propertyId), photo),
      );
      return { routine: routines.add({ ...composed, status: 'DRAFT', propertyId, updatedAt: clock.iso() }) };
    }),
    'PATCH /gym/routines/:id': only(ADMINISTRATION, ({ user, params, body }) => {
      const routine = routines.need(params.id, user);
      const status = oneOf(body.status, ['DRAFT', 'PUBLISHED'], 'estado');
      // Only the status and the time change; the steps stay as they were composed.
      return { routine: routines.change(routine, { status, updatedAt: clock.iso() }) };
    }),
    'DELETE /gym/routines/:id': only(ADMINISTRATION, ({ user, params }) => {
      routines.remove(routines.need(params.id, user));
    }),
  };
});
