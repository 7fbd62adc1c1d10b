/*
 * Runs one scenario on four edit screens: while a record is open in a form, another of its fields
 * changes on the server, and saving the form must not undo that. Each case names the screen, looks
 * up the record in the local server's store and gives two changes to different fields. The lookups
 * run afresh at each use, so the last checks see what the store holds after the save.
 */
import { waitFor } from '@testing-library/react-native';
import type { LocalServer } from '../../../server/app';
import { frequentVisitorTable } from '../../../server/domains/frequentVisitors';
import { reservationTable } from '../../../server/domains/reservations';
import { serviceTable } from '../../../server/domains/serviceCatalog';
import { programmeTable } from '../../../server/domains/smartHome/programmes';
import type { DemoPerson } from '../../../server/demo';
import { openScreen, press, type } from '../../../tests/openScreen';
import type { Routes } from '../routing/screens';

interface Case {
  name: keyof Routes;
  as: DemoPerson;
  params: (server: LocalServer) => object;
  /** What the form changes, as the server has it. */
  stored: (server: LocalServer) => object;
  /** Somebody else changes this while the form is open. */
  theirs: object;
  label: string | RegExp;
  /**
   * One field only: its value is also what gets typed, as text. So 25 is typed as "25", but has to
   * be stored as a number to match.
   */
  own: object;
  button: string;
}

/**
 * Found by a text that neither change of its case touches, so that the same lookup still works
 * after the save.
 */
const yoga = ({ store }: LocalServer) =>
  store.table(reservationTable).find(({ event }) => event?.description === 'Yoga para todos')!;
const program = ({ store }: LocalServer) => store.table(programmeTable).get('ac-yoga')!.config;
const beto = ({ store }: LocalServer) => store.table(serviceTable).find(({ name }) => name === 'Don Beto')!;
const nereida = ({ store }: LocalServer) =>
  store.table(frequentVisitorTable).find(({ name }) => name === 'Nereida Ibarra')!;

test.each<Case>([
  {
    name: 'EditEvent',
    as: 'admin',
    params: (server) => ({ eventId: yoga(server)._id }),
    stored: (server) => yoga(server).event!,
    theirs: { notes: 'Trae tu mat' },
    label: 'Instructor',
    own: { instructor: 'Ana' },
    button: 'Guardar cambios',
  },
  {
    name: 'AcProgram',
    as: 'admin',
    params: () => ({ deviceId: 'ac-yoga' }),
    stored: program,
    theirs: { hourlyOff: true },
    label: 'Minutos antes',
    own: { preMinutes: 25 },
    button: 'Guardar programación',
  },
  {
    name: 'CreateService',
    as: 'twohomes',
    // A copy, or else the change made to the stored record would show up in the screen's params
    // too, and the form would seem to have been opened with it.
    params: (server) => ({ listing: { ...beto(server) } }),
    stored: beto,
    theirs: { phone: '6999-0000' },
    label: 'Comentario',
    own: { comment: 'Solo de día' },
    button: 'Guardar cambios',
  },
  {
    name: 'CreateFrequentVisitor',
    as: 'neighbor',
    params: (server) => ({ visitor: { ...nereida(server) } }),
    stored: nereida,
    theirs: { note: 'Trae a su hija' },
    label: /^Teléfono/,
    own: { phone: '6999-0000' },
    button: 'Guardar cambios',
  },
])('$name leaves alone what somebody else has changed meanwhile', async (form) => {
  // Handed over empty and filled in `before`, which is given the server whose records the params
  // come from. It must stay this same object.
  const params = {};
  const before = (server: LocalServer) => Object.assign(params, form.params(server));
  const server = await openScreen(form.name, { as: form.as, params: params as never, before });
  await type(form.label, String(Object.values(form.own)[0]));
  Object.assign(form.stored(server), form.theirs);
  await press(form.button);
  await waitFor(() => expect(form.stored(server)).toMatchObject(form.own));
  // Only means something after the wait above: before the save has arrived, their change would be
  // there in any case.
  expect(form.stored(server)).toMatchObject(form.theirs);
});
