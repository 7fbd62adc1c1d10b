import type { Suspension } from '@/api/spaces';
import { changes, domain, fail, flag, MANAGERS, onlyRole, sum, type Me } from '../../domain';
import { activityTable } from '../adminActivity/activities';
import { cancelBooking } from '../reservations/ending';
import { reservationBook } from '../reservations/records';
import { slotBook } from '../reservations/slots';
import { checkPackages, FIELDS, suspension } from './fields';
import { spaceFor, spaceTable, type StoredSpace } from './records';

export { spaceTable } from './records';

export const spaces = domain((tools) => {
  const { store, clock, uploads } = tools;
  const book = slotBook(tools, reservationBook(tools));
  const spaces = store.table(spaceTable);

  /** Suspends an area. Cancels its reservations on those days, also current ones, and returns how many there were. */
  function suspend(space: StoredSpace, days: Suspension, user: Me): number {
    const { propertyId, name, suspension: former } = space;
    // Logged only if the days are new: the area's form sends its suspension each time it is saved.
    if (days.startDate !== former?.startDate || days.endDate !== former.endDate) {
      const done = { type: 'SPACE_SUSPENDED', actorId: user._id, meta: { space: name } };
      store.table(activityTable).add({ propertyId, ...done });
    }
    spaces.change(space, { suspension: days });
    const reason = days.reason || 'El área no se puede reservar esos días.';
    const hit = book
      .heldIn(space)
      .filter(
        ({ startTime, endTime }) => endTime > clock.iso() && book.suspensionOn(space, book.dayOf(space, startTime)),
      );
    hit.forEach((each) => cancelBooking(tools, each, { by: user._id, reason }));
    return hit.length;
  }

  return {
    'GET /spaces': ({ user, query }) => ({
      spaces: spaces
        .of(user.propertyId)
        .filter((space) => space.isActive || !flag(query.activeOnly))
        .map((space) => spaceFor(user, space)),
    }),

    'GET /spaces/:id': ({ user, params }) => ({ space: spaceFor(user, spaces.need(params.id, user)) }),

    'POST /spaces': onlyRole(MANAGERS, ({ user, body }) => {
      const fields = changes(body, FIELDS);
      const { name } = fields;
      if (!name) fail(400, 'Escribe el nombre del área.', 'INVALID');
      checkPackages(fields);
      return { space: spaces.add({ isActive: true, ...fields, name, propertyId: user.propertyId }) };
    }),

    /** With a suspension, the reservations on those days are cancelled, also when it is sent again. */
    'PATCH /spaces/:id': onlyRole(MANAGERS, ({ user, params, body }) => {
      const space = spaces.need(params.id, user);
      const { suspension, ...fields } = changes(body, FIELDS, space);
      checkPackages({ ...space, ...fields });
      // The schedule is changed first: `suspend` needs it to find the reservations of those days.
      spaces.change(space, suspension ? fields : { ...fields, suspension });
      return { space, cancelledReservations: suspension ? suspend(space, suspension, user) : 0 };
    }),

    'POST /spaces/suspend-all': onlyRole(MANAGERS, ({ user, body }) => {
      const all = spaces.of(user.propertyId);
      if (flag(body.clear)) {
        const suspended = all.filter((space) => space.suspension);
        suspended.forEach((space) => spaces.change(space, { suspension: null }));
        return { updated: suspended.length };
      }
      const days = suspension(body);
      const active = all.filter((space) => space.isActive);
      // Areas that are already suspended for longer keep their suspension.
      const isCovered = ({ suspension: former }: StoredSpace) =>
        !!former && former.startDate <= days.startDate && days.endDate <= former.endDate;
      return {
        updated: active.length,
        cancelledReservations: sum(active, (space) => (isCovered(space) ? 0 : suspend(space, days, user))),
      };
    }),

    'POST /spaces/:id/image': onlyRole(MANAGERS, ({ user, params, file }) => {
      const space = spaces.need(params.id, user);
      const image = file('image', 'image') ?? fail(400, 'Elige una foto.', 'INVALID');
      return { space: spaces.change(space, { imageUrl: image.url }) };
    }),

    'POST /spaces/:id/manuals': onlyRole(MANAGERS, ({ user, params, files }) => {
      const space = spaces.need(params.id, user);
      const { manuals = [] } = space;
      const added = files('files', ['pdf', 'image', 'word']);
      if (!added.length) fail(400, 'Elige un archivo.', 'INVALID');
      return { space: spaces.change(space, { manuals: [...manuals, ...added] }) };
    }),

    'DELETE /spaces/:id/manuals/:manualId': onlyRole(MANAGERS, ({ user, params }) => {
      const space = spaces.need(params.id, user);
      const { manuals = [] } = space;
      const gone = manuals.find(({ _id }) => _id === params.manualId);
      uploads.remove(gone?.url);
      return { space: spaces.change(space, { manuals: manuals.filter((each) => each !== gone) }) };
    }),
  };
});
