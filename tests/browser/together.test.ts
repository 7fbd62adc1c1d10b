/*
 * Checks for ten edit forms that saving sends only what was changed in them. For each, a record is
 * read through the server, its form is opened in the browser and one field is typed, somebody
 * else's change is saved meanwhile, and then the form is saved. Both changes must be in the record
 * afterwards. The cases are plain data from formsOf, and a single loop runs them one after
 * another, since cases of the same person share a page.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import type { DemoPerson } from '../../server/demo';
import { startApp } from './app';
import { button, field } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

type Fields = Record<string, any>;

/**
 * One case of the table. Without `as` the administrator does the editing, without `save` the
 * button is called "Guardar cambios", and without `staysOpen` the form is expected to close after
 * saving.
 */
interface Form {
  as?: DemoPerson;
  /** The call that reads the record: alone, or as the first of a list. */
  from: string;
  /** The call that changes it. */
  to: (id: string) => string;
  /**
   * Gives the route and its parameters for navigateTo. They travel as JSON, so they may hold only
   * what survives that.
   */
  opens: (record: Fields) => [route: string, params: object];
  /** What somebody else saves while the form is open. */
  theirs: Fields;
  /** A field's label, its name in the record, and what is typed there. */
  typed: [label: string, name: string, text: string];
  save?: string;
  staysOpen?: boolean;
}

/**
 * A function and not a constant, because the ids and dates come from the running server, which
 * does not exist until the before hook is done.
 */
const formsOf = ({ building, second, people, clock }: typeof app.server): Record<string, Form> => ({
  'an area': {
    from: '/spaces',
    to: (id) => `/spaces/${id}`,
    opens: ({ _id }) => ['EditSpace', { spaceId: _id }],
    theirs: { suspension: { startDate: clock.day(3), endDate: clock.day(4), reason: 'Pintura' } },
    typed: ['Descripción', 'description', 'Con vista al mar'],
  },
  'a user': {
    from: `/users/${people.neighbor._id}`,
    to: (id) => `/users/${id}`,
    opens: ({ _id }) => ['EditUser', { userId: _id }],
    theirs: { isActive: false },
    typed: ['Teléfono', 'phone', '6000-1234'],
  },
  'a resident': {
    as: 'owner',
    from: '/residents',
    to: (id) => `/residents/${id}`,
    // Here the whole record is the parameter, not just its id. The form starts from the values
    // read before the colleague's change, so sending them all back would undo that change.
    opens: (resident) => ['EditResident', { resident }],
    theirs: { firstName: 'Camila', lastName: 'Ríos Him', phone: people.resident.phone },
    typed: ['Teléfono', 'phone', '6000-4321'],
  },
  'a building of the service': {
    as: 'operator',
    from: `/properties/${second._id}`,
    to: (id) => `/properties/${id}`,
    opens: ({ _id }) => ['EditProperty', { propertyId: _id }],
    theirs: { address: 'Vía Argentina 12' },
    typed: ['Ciudad', 'city', 'Panamá'],
    save: 'Guardar',
  },
  'a provider': {
    from: '/providers',
    to: (id) => `/providers/${id}`,
    opens: (provider) => ['ProviderEdit', { provider }],
    theirs: { name: 'Ascensores del Istmo', hasContract: false, contacts: [] },
    typed: ['Notas (opcional)', 'notes', 'Llamar antes de las 4'],
    save: 'Guardar',
  },
  'a certification': {
    from: '/certifications',
    to: (id) => `/certifications/${id}`,
    opens: (certification) => ['CertificationEdit', { certification }],
    theirs: { lastCertifiedAt: clock.day(-1), inProgress: true },
    typed: ['Nota (opcional)', 'note', 'Certificado 2215'],
    save: 'Guardar',
  },
  'an announcement': {
    from: '/broadcasts/sent',
    to: (id) => `/broadcasts/${id}`,
    opens: ({ _id }) => ['EditBroadcast', { messageId: _id }],
    theirs: { title: 'Mañana sin agua de 9:00 a 14:00', keyFacts: { when: 'Mañana, de 9:00 a. m. a 2:00 p. m.' } },
    typed: ['Mensaje', 'content', 'Se limpiarán los tanques.'],
  },
  'a calendar entry': {
    from: '/calendar',
    to: (id) => `/calendar/${id}`,
    opens: (entry) => ['CalendarEdit', { entry }],
    theirs: { time: '14:00' },
    typed: ['Descripción (opcional)', 'description', 'Uno por torre'],
  },
  'a protocol': {
    from: '/protocols',
    to: (id) => `/protocols/${id}`,
    opens: ({ _id }) => ['EditProtocol', { protocolId: _id }],
    theirs: { name: 'Incendio o humo' },
    typed: ['Descripción', 'description', 'Primero la gente'],
  },
  'one’s own building': {
    from: '/properties/my-property',
    to: (id) => `/properties/${id}`,
    opens: () => ['EditBuildingProfile', {}],
    theirs: { address: 'Avenida Balboa 48' },
    typed: ['Ciudad', 'city', 'Panamá'],
    save: 'Guardar edificio',
    staysOpen: true,
  },
});

test('whoever saves a form leaves alone what somebody else has changed since it was opened', async (t) => {
  // Holds one page per person, opened on first use and kept for later cases. The subtests are
  // awaited in turn; run side by side, two of them would navigate the same page.
  const pages = new Map<DemoPerson, Promise<Page>>();
  for (const [what, form] of Object.entries(formsOf(app.server))) {
    await t.test(what, async () => {
      const { as = 'admin', from, to, opens, theirs, typed, save = 'Guardar cambios', staysOpen } = form;
      const colleague = app.server.as(as);
      const read = async (): Promise<Fields> => {
        // The response wraps its content in an object, and the first property counts, whatever its
        // name. From a list the first entry is taken, so the second reading finds the same record
        // only while the order stays as it was.
        const [found] = Object.values(await colleague.get(from)) as [Fields | Fields[]];
        return Array.isArray(found) ? found[0] : found;
      };
      const record = await read();
      if (!pages.has(as)) pages.set(as, app.open({ as }));
      const page = await pages.get(as)!;
      await page.getByRole('tab').first().waitFor();

      const [label, name, text] = typed;
      await page.evaluate(`navigateTo(...${JSON.stringify(opens(record))})`);
      await field(page, label).first().fill(text);
      // The order matters: the form is open and filled before this change is saved. Done earlier,
      // the form could already have loaded the new values, and even one that sends back everything
      // would pass.
      await colleague.patch(to(record._id ?? record.id), theirs);
      // Begins to wait before the click, so that a quick response is not missed. The colleague's
      // own PATCH does not go through this page and cannot be mistaken for it.
      const saved = page.waitForResponse((answer) => answer.request().method() === 'PATCH');
      await button(page, save).click();
      assert.ok((await saved).ok());
      // Only the fields named here are compared. For the area these are the colleague's suspension
      // and the typed description. The resident's `theirs` has a phone too, and the typed
      // 6000-4321 replaces it in what is expected.
      assert.partialDeepStrictEqual(await read(), { ...theirs, [name]: text });
      if (!staysOpen) await field(page, label).first().waitFor({ state: 'detached' });
    });
  }
});
