/*
 * Tests the events at two levels. The first tests call plain functions for style, picture,
 * standing, numbers and form, with events built around a fixed time, and need neither screen nor
 * server. The later ones open screens against the local server and look for what a user finds
 * there, by role and Spanish text. Their data is changed straight in the server's store or by
 * requests of another user.
 */
import { act, screen } from '@testing-library/react-native';
import type { LocalServer } from '../../../../server/app';
import { reservationTable } from '../../../../server/domains/reservations';
import { gone, openScreen, press } from '../../../../tests/openScreen';
import type { Event } from '@/api/events';
import type { Translate } from '@/i18n/text';
import { reloadInSight } from '@/kit/loading/useAsyncData';
import { navigationRef } from '@/navigation/ref';
import { fieldsOf, formOf, problemsOf, type EventForm } from './EditEventScreen/eventForm';
import { eventCoverUri } from './EventCover';
import { readOwnPeople, readPeople, standingOf } from './standing';
import { normalizeEventStyle } from './styles';

/** Gives a text's key and the values filled into it. */
const t: Translate<'events'> = (key, values = {}) => [key, ...Object.values(values)].join(' ');
/**
 * Handed to `standingOf` in place of the real clock, so the cases below give the same result on
 * any day.
 */
const NOW = Date.parse('2027-03-01T12:00:00-05:00');
/**
 * Negative hours lie in the past: `at(-1)` is 11:00 of the same morning in the zone of `NOW`.
 */
const at = (hours: number) => new Date(NOW + hours * 3_600_000).toISOString();
/**
 * By default a class of one hour that begins in 24. `fields` comes last, so a key given as
 * `undefined` overrides too, which is how a case takes the end away.
 */
const event = (fields: Partial<Event> = {}): Event => ({
  _id: 'e1',
  description: 'Yoga',
  startTime: at(24),
  endTime: at(25),
  ...fields,
});

// The comparison is exact: the capital in 'Neon' is enough to miss 'neon'.
test('an unknown style is the classic one', () =>
  expect([undefined, '', 'Neon', 'poster'].map(normalizeEventStyle)).toEqual([
    'classic',
    'classic',
    'classic',
    'poster',
  ]));

test('an event shows its own picture, else that of its area', () => {
  const spaceImageUrl = 'https://example.com/area.jpg';
  // A cover address of blanks counts as none.
  expect(eventCoverUri({ coverUrl: ' ', spaceImageUrl })).toBe(spaceImageUrl);
  // An address without a scheme gets https.
  expect(eventCoverUri({ coverUrl: '//example.com/own.jpg', spaceImageUrl })).toBe('https://example.com/own.jpg');
  expect(eventCoverUri({})).toBeNull();
});

// `toMatchObject` compares only the fields a case names. With a cut-off of 24 hours the limit is
// exactly `NOW`, which is not yet past; 24.01 hours put it 36 seconds earlier, so it is. A missing
// end counts as long ago, so such an event is over as soon as it begins. With no places left and
// three people of one's own, the limit is 0 + 3 = 3.
test.each<[string, Partial<Event>, Partial<ReturnType<typeof standingOf>>]>([
  ['a day ahead, with a cut-off of as much', { registrationCutoffHours: 24 }, { cutoffPassed: false, started: false }],
  ['a little later', { registrationCutoffHours: 24.01 }, { cutoffPassed: true, started: false }],
  ['under way', { startTime: at(-1), endTime: at(1) }, { started: true, finished: false }],
  ['begun, without an end', { startTime: at(0), endTime: undefined }, { started: true, finished: true }],
  ['without a start', { startTime: '' }, { started: false, cutoffPassed: false }],
  ['without a limit', {}, { isFull: false, peopleLimit: Infinity, ownLimit: Infinity }],
  ['full', { spotsLeft: 0 }, { isFull: true }],
  [
    'full, with three of ours',
    { spotsLeft: 0, isRegistered: true, myPeopleCount: 3 },
    { isFull: false, peopleLimit: 3 },
  ],
  ['our own, its creator a bare id', { creator: 'me' as never }, { isOrganiser: true }],
])('an event %s', (_, fields, standing) => expect(standingOf(event(fields), 'me', NOW)).toMatchObject(standing));

// Blanks and a leading zero are accepted, so ' 03 ' fits a limit of 3. With a limit of 0 the
// message still names 1, as it never offers less. '1.5' and '' are no counts, and without a limit
// the message can only give the minimum.
test.each<[string, number, string | undefined]>([
  [' 03 ', 3, undefined],
  ['4', 3, 'detail.peopleRange 3'],
  ['1', 0, 'detail.peopleRange 1'],
  ['1.5', Infinity, 'detail.peopleMin'],
  ['', Infinity, 'detail.peopleMin'],
])('"%s" people where %d may come', (typed, limit, error) => expect(readPeople(typed, limit, t).error).toBe(error));

test('an organiser may take part with nobody', () => {
  expect(readOwnPeople('0', 5, t)).toEqual({ count: 0 });
  // Without a limit the message names 99, in place of an infinite number.
  expect(readOwnPeople('x', Infinity, t).error).toBe('detail.ownRange 99');
});

// Each case changes a form for at most 12 people that is otherwise in order. A minimum of 20 is
// wrong against those 12, but when the maximum is itself wrong, as '0' is, only the maximum is
// reported. An emptied minimum or cut-off is fine, a fraction or a negative number is not.
test.each<[Partial<EventForm>, (keyof EventForm)[]]>([
  [{}, []],
  [{ description: '  ' }, ['description']],
  [{ costType: 'PER_PERSON' }, ['cost']],
  [{ costType: 'GLOBAL', cost: null }, ['cost']],
  [{ costType: 'GLOBAL', cost: 12.5 }, []],
  [{ minCapacity: '', cutoff: '' }, []],
  [{ minCapacity: '1.5', cutoff: '-1' }, ['minCapacity', 'cutoff']],
  [{ minCapacity: '20' }, ['minCapacity']],
  [{ maxCapacity: '0', minCapacity: '20' }, ['maxCapacity']],
])('the form with %j is wrong in %j', (changes, wrong) => {
  const problems = problemsOf({ ...formOf(event({ maxCapacity: 12 })), ...changes }, t);
  // A field in order may still have a key with a falsy value, so the keys are filtered by truth
  // before they are compared.
  expect(Object.keys(problems).filter((name) => problems[name as keyof EventForm])).toEqual(wrong);
});

// A missing limit stays missing from the event to the form and back, while a typed 0 is an error
// and no way to say "no limit".
test('an event without a limit can be changed without setting one', () => {
  const form = formOf(event());
  expect(problemsOf(form, t).maxCapacity).toBe(false);
  expect(fieldsOf(form).maxCapacity).toBeUndefined();
  expect(problemsOf({ ...form, maxCapacity: '0' }, t).maxCapacity).toBeTruthy();
});

// The type of cost decides: the 5 of the event is sent as 0 under `NONE` and as 5 under `GLOBAL`.
// The script title is sent although the style is now poster, so changing the style doesn't lose
// it.
test('what is sent of the form', () => {
  const form = formOf(event({ cost: 5, maxCapacity: 12, style: 'neon', scriptTitle: 'Om' }));
  const sent = { costType: 'NONE', cost: 0, minCapacity: 0, maxCapacity: 12, registrantsPublic: false };
  expect(fieldsOf({ ...form, minCapacity: '', description: ' Yoga ', style: 'poster' })).toMatchObject({
    ...sent,
    description: 'Yoga',
    style: 'poster',
    scriptTitle: 'Om',
  });
  expect(fieldsOf({ ...form, costType: 'GLOBAL' }).cost).toBe(5);
});

test('a class that is over stands among the bookings of who had joined it, and no longer among those to come', async () => {
  await openScreen('Reservations', { as: 'owner' });
  await screen.findByText('Clase inscrita: Respirar y estirar');
  screen.getByRole('button', { name: /^Sala de yoga, Terminada/ });
  await act(() => navigationRef.navigate('EventsList'));
  // Has to come before the check for absence, which a list still loading would pass without
  // proving anything.
  await screen.findByRole('button', { name: /^Yoga para todos/ });
  expect(screen.queryAllByRole('button', { name: /^Respirar y estirar/ })).toHaveLength(0);
});

/**
 * Looks the booking up in the server's store at each call, by the description of its event.
 */
const yogaIn = ({ store }: LocalServer) =>
  store.table(reservationTable).find(({ event }) => event?.description === 'Yoga para todos')!;
/**
 * `void` drops the assigned value, so the function returns nothing.
 */
const makeItWait = (server: LocalServer) => void (yogaIn(server).status = 'PENDING');

// The second value is the text the page shows after the decision.
test.each([
  ['approve', 'Compartir'],
  ['reject', 'Este evento ya no está disponible.'],
])(
  'a class that waits for approval says so in the list and on its page, until somebody decides: %s',
  async (decide, then) => {
    const server = await openScreen('EventsList', { as: 'director', before: makeItWait });
    await screen.findByRole('button', { name: /^Yoga para todos.*, Por aprobar$/ });
    await press(/^Yoga para todos/);
    await screen.findByRole('heading', { name: 'Por aprobar' });
    await screen.findByText(/^Entra sin zapatos/); // a rule of its area

    // `times: 1` lets the reload below use the fault up. Otherwise the `patch` further down, on
    // the same path, could meet it.
    server.faults.set({ mode: 'error', path: '/reservations/', times: 1 }); // it doesn't look open for that
    await act(reloadInSight);
    await screen.findByText('No pudimos actualizar');
    screen.getByRole('heading', { name: 'Por aprobar' });

    // Nothing is pressed on the page after this, so the heading has to go through an update the
    // page gets by itself.
    await server.as('admin').patch(`/reservations/${yogaIn(server)._id}/${decide}`);
    await gone(() => screen.queryByRole('heading', { name: 'Por aprobar' }));
    screen.getByText(then);
  },
);

// The screen stays on the list throughout, and the test calls no reload: another user's approval
// alone must change the card.
test('the list stops calling a class “Por aprobar” by itself once it is approved', async () => {
  const server = await openScreen('EventsList', { as: 'director', before: makeItWait });
  const waiting = { name: /^Yoga para todos.*, Por aprobar$/ };
  await screen.findByRole('button', waiting);
  await server.as('admin').patch(`/reservations/${yogaIn(server)._id}/approve`);
  await gone(() => screen.queryByRole('button', waiting));
});
