/*
 * Handles the requests about a building's areas, from the list to suspensions, image and manuals.
 * A handler finds the area for the user, changes its stored row and answers through `show`, which
 * fits the row to the user's role and to today. Suspensions take a path of their own: a request
 * names one `suspension`, while the row holds a list of `closings`, so the closing book works
 * between the two and reports how many reservations it cancelled.
 */
import { changes, domain, fail, flag, MANAGERS, onlyRole, sum, type Me } from '../../domain';
import { closingBook } from './closings';
import { checkPackages, FIELDS, suspension } from './fields';
import { shownClosing, spaceFor, spaceTable, type StoredSpace } from './records';

export { spaceTable } from './records';

export const spaces = domain((tools) => {
  const { store, clock, uploads } = tools;
  const closings = closingBook(tools);
  const spaces = store.table(spaceTable);

  const show = (user: Me, space: StoredSpace) => spaceFor(user, space, clock.day());

  return {
    'GET /spaces': ({ user, query }) => {
      // Opening the list lets the next lifting of a suspension reach the one that follows. Without
      // this call, a second lifting in a row counts as the first one sent again.
      closings.openAnew(user);
      const all = spaces.of(user.propertyId).filter((space) => space.isActive || !flag(query.activeOnly));
      return { spaces: all.map((space) => show(user, space)) };
    },

    'GET /spaces/:id': ({ user, params }) => ({ space: show(user, spaces.need(params.id, user)) }),

    'POST /spaces': onlyRole(MANAGERS, ({ user, body }) => {
      const { suspension, ...fields } = changes(body, FIELDS);
      const { name } = fields;
      if (!name) fail(400, 'Escribe el nombre del área.', 'INVALID');
      checkPackages(fields);
      // The order of the spread matters: a field of the request may overrule `isActive`, but not
      // the building, which is set after it.
      const space = spaces.add({ isActive: true, ...fields, name, propertyId: user.propertyId });
      if (suspension) closings.suspend(space, suspension, user);
      return { space: show(user, space) };
    }),

    /** With a suspension, the reservations on those days are cancelled, also when it is sent again. */
    'PATCH /spaces/:id': onlyRole(MANAGERS, ({ user, params, body }) => {
      const space = spaces.need(params.id, user);
      const { suspension, ...fields } = changes(body, FIELDS);
      // A request may bring just one of two fields that depend on each other, so the stored ones
      // fill in the rest. A refusal here leaves the area unchanged.
      checkPackages({ ...space, ...fields });
      // The schedule is changed first: `changeShown` needs it to find the reservations of those days.
      spaces.change(space, fields);
      // Undefined means that the request said nothing about a suspension, so all stay; null lifts
      // the one shown.
      const cancelledReservations = suspension === undefined ? 0 : closings.changeShown(space, suspension, user);
      return { space: show(user, space), cancelledReservations };
    }),

    'POST /spaces/suspend-all': onlyRole(MANAGERS, ({ user, body }) => {
      const all = spaces.of(user.propertyId);
      if (flag(body.clear)) {
        // Counted before the closings are emptied, since afterwards no area would show one.
        const suspended = all.filter((space) => shownClosing(space, clock.day()));
        all.forEach((space) => spaces.change(space, { closings: [] }));
        return { updated: suspended.length };
      }
      const days = suspension(body);
      const active = all.filter((space) => space.isActive);
      return {
        updated: active.length,
        cancelledReservations: sum(active, (space) => closings.suspend(space, days, user)),
      };
    }),

    'POST /spaces/:id/image': onlyRole(MANAGERS, ({ user, params, file }) => {
      const space = spaces.need(params.id, user);
      const image = file('image', 'image') ?? fail(400, 'Elige una foto.', 'INVALID');
      return { space: show(user, spaces.change(space, { imageUrl: image.url })) };
    }),

    'POST /spaces/:id/manuals': onlyRole(MANAGERS, ({ user, params, files }) => {
      const space = spaces.need(params.id, user);
      const { manuals = [] } = space;
      const added = files('files', ['pdf', 'image', 'word']);
      if (!added.length) fail(400, 'Elige un archivo.', 'INVALID');
      return { space: show(user, spaces.change(space, { manuals: [...manuals, ...added] })) };
    }),

    'DELETE /spaces/:id/manuals/:manualId': onlyRole(MANAGERS, ({ user, params }) => {
      const space = spaces.need(params.id, user);
      const { manuals = [] } = space;
      const gone = manuals.find(({ _id }) => _id === params.manualId);
      // With an unknown id, `gone` is undefined and the list keeps all its manuals.
      spaces.change(space, { manuals: manuals.filter((each) => each !== gone) });
      uploads.remove(gone?.url);
      return { space: show(user, space) };
    }),
  };
});
