/*
 * Plays a server in memory and tests what happens when a form is sent again after its answer was
 * lost. `bookings` is what the server has stored, and `openForm` renders the hook with a `send`
 * and a `list` that work or fail as the test says. The function it returns sends once and tells
 * the outcome: the record, 'no' or 'failed'. The tests then compare the stored names and the
 * questions asked, which shows whether a repeat was sent, recognized as the earlier one, or left
 * to the person.
 */
import { Alert } from 'react-native';
import { renderHook } from '@testing-library/react-native';
import { setInMemoryToken } from '@/api/client';
import { initI18n } from '@/i18n/i18n';
import { ThoughtBetter } from './useAction';
import { useSendOnce } from './useSendOnce';

// The user is 'ana' throughout; tests in which somebody else signs in change the token instead.
jest.mock('@/session/session', () => ({ useAuth: () => ({ user: { _id: 'ana' } }) }));

interface Fields {
  name: string;
  people?: number;
}
interface Booking extends Fields {
  _id: string;
  createdAt: string;
}
/**
 * 'loses the answer' stores the booking and then fails, while 'hears nothing' fails without
 * storing. 'comes too late' fails too, but leaves `late` behind to store it afterwards. 'refuses'
 * runs that `late` first and then throws the 409, so it needs an earlier 'comes too late'. 'says
 * OK' stores, but answers without the record.
 */
type Way = 'answers' | 'loses the answer' | 'hears nothing' | 'comes too late' | 'refuses' | 'says OK';

const cutOff = new Error('Network Error');
const taken = { response: { status: 409, data: { message: 'Ya está reservado.' } } };

/**
 * Goes up before each test, which gives it a kind and ids of its own: the first booking of the
 * first test is '1 0'.
 */
let kinds = 0;
let bookings: Booking[];
/**
 * While true, `list` fails as well, so nobody can look up what arrived.
 */
let isCutOff: boolean;
/** Keeps bookings of "Salón" waiting. */
let held: Promise<void> | undefined;
/** Finishes what came too late. */
let late: () => void;
let asked: unknown[][];
/**
 * 'yes' presses the last button of the question, 'no' the first.
 */
let answer: 'yes' | 'no';

/**
 * `new Date()` doesn't call `Date.now`, so a test that moves the clock with a spy leaves
 * `createdAt` at the real time.
 */
const book = (fields: Fields) => {
  const booking = { ...fields, _id: `${kinds} ${bookings.length}`, createdAt: new Date().toISOString() };
  bookings.push(booking);
  return booking;
};

beforeAll(() => initI18n('es'));
beforeEach(() => {
  kinds++;
  [bookings, asked, isCutOff, answer, held] = [[], [], false, 'yes', undefined];
  jest.spyOn(Alert, 'alert').mockImplementation((title, message, buttons) => {
    asked.push([title, message]);
    buttons?.at(answer === 'yes' ? -1 : 0)?.onPress?.();
  });
});

/** A form; each call sends what it holds then. */
async function openForm({ saysWhen = true, needsRecord = true } = {}) {
  let way: Way = 'answers';
  let looks = true;
  const { result } = await renderHook(() =>
    useSendOnce({
      kind: `booking ${kinds}`,
      send: async (fields: Fields): Promise<{ booking?: Booking }> => {
        // Copied before the wait below, since a later call of the same form may change `way`
        // meanwhile.
        const now = way;
        if (fields.name === 'Salón') await held;
        isCutOff = !looks;
        if (now === 'comes too late') late = () => book(fields);
        if (now === 'refuses') {
          late();
          throw taken;
        }
        if (now === 'hears nothing' || now === 'comes too late') throw cutOff;
        const booking = book(fields);
        if (now === 'loses the answer') throw cutOff;
        return now === 'says OK' ? ('OK' as unknown as object) : { booking };
      },
      recordIn: needsRecord ? ({ booking }) => booking : undefined,
      list: async () => {
        if (isCutOff) throw cutOff;
        return bookings;
      },
      // Compares names only: 20 and 40 people in 'Salón' count as alike here, so the tests can
      // tell this apart from an unchanged form.
      isSame: (booking, sent) => booking.name === sent.name,
      madeAt: saysWhen ? ({ createdAt }) => createdAt : undefined,
      nameOf: ({ name }) => name,
    }),
  );
  // After a lost answer the list can't be read either, unless the test passes true; in the other
  // ways it can. The connection is back once the call has ended.
  return async (fields: Fields, sending: Way = 'answers', looksAfter = sending !== 'loses the answer') => {
    [way, looks] = [sending, looksAfter];
    const told = await result.current(fields).catch((failure) => (failure instanceof ThoughtBetter ? 'no' : 'failed'));
    isCutOff = false;
    return told;
  };
}

const QUESTION = ['¿Enviar este también?', 'Tu primer intento sí llegó: Salón'];
const names = () => bookings.map(({ name }) => name);

describe.each([true, false])('when records say when they were made: %s', (saysWhen) => {
  test('the same form, unchanged, is the earlier one, also a day later; the next one is another', async () => {
    const send = await openForm({ saysWhen });
    expect(await send({ name: 'Salón' }, 'loses the answer')).toBe('failed');
    // 86,400,000 ms are 24 hours. The repeat gets `bookings[0]` and settles the matter, so the
    // third, equal call is a new booking.
    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 86_400_000);
    expect(await send({ name: 'Salón' })).toBe(bookings[0]);
    clock.mockRestore();
    expect(await send({ name: 'Salón' })).toBe(bookings[1]);
    expect([names(), asked]).toEqual([['Salón', 'Salón'], []]);
  });

  test('a newly opened form asks, though it holds the same: after a no nothing is sent', async () => {
    const first = await openForm({ saysWhen });
    await first({ name: 'Salón' }, 'loses the answer');
    const second = await openForm({ saysWhen });
    answer = 'no';
    expect(await second({ name: 'Salón' })).toBe('no');
    expect([names(), asked]).toEqual([['Salón'], [QUESTION]]);
    answer = 'yes';
    // The no before has settled nothing, so the question comes again. The yes settles it, and
    // 'Sauna' goes through without one.
    expect(await second({ name: 'Salón' })).toBe(bookings[1]);
    expect(await second({ name: 'Sauna' })).toBe(bookings[2]); // the question was asked once
    expect(asked).toEqual([QUESTION, QUESTION]);
    expect(await first({ name: 'Salón' })).toBe(bookings[0]); // still open, it knows its own
  });
});

test('what has arrived stays as it was when the same form sends something else, which is asked about', async () => {
  const send = await openForm();
  await send({ name: 'Salón', people: 20 }, 'loses the answer');
  answer = 'no';
  expect(await send({ name: 'Sauna' })).toBe('no');
  expect(await send({ name: 'Salón', people: 20 })).toBe(bookings[0]); // back to what it was

  // The repeat above was settled, so this is a second booking for 20, and the 40 below become the
  // third.
  await send({ name: 'Salón', people: 20 }, 'loses the answer');
  answer = 'yes';
  expect(await send({ name: 'Salón', people: 40 })).toBe(bookings[2]);
  expect([bookings.map(({ people }) => people), asked]).toEqual([
    [20, 20, 40],
    [QUESTION, QUESTION],
  ]);
});

test('the same sent by two forms, of which one arrived late, is there once and counts as done', async () => {
  const first = await openForm();
  await first({ name: 'Salón' }, 'comes too late');
  const second = await openForm();
  // Neither the answer nor the list gets through, so this form can't know yet that nothing was
  // stored. The booking that `late` adds next is the first form's, but it serves for both.
  expect(await second({ name: 'Salón' }, 'hears nothing', false)).toBe('failed');
  late();
  expect(await second({ name: 'Salón' })).toBe(bookings[0]);
  expect([names(), asked]).toEqual([['Salón'], []]);
});

test('what arrived isn’t taken for one alike that never did', async () => {
  const first = await openForm({ needsRecord: false });
  await first({ name: 'Salón', people: 20 }, 'hears nothing');
  const second = await openForm({ needsRecord: false });
  // The list can be read here, so the lost answer turns into a success at once, although the
  // unanswered 20 people bear the same name.
  expect(await second({ name: 'Salón', people: 40 }, 'loses the answer', true)).toBe(bookings[0]);
});

test('what got no answer is asked about, though another form has sent something since', async () => {
  const [first, second, third] = [await openForm(), await openForm(), await openForm()];
  let goOn = () => {};
  held = new Promise((resolve) => (goOn = resolve));
  const end = first({ name: 'Salón' }, 'loses the answer');
  // Only 'Salón' waits for `held`, so this one is stored and answered while the first is still on
  // its way.
  await second({ name: 'Sauna' });
  goOn();
  expect(await end).toBe('failed');
  answer = 'no';
  expect(await third({ name: 'Salón' })).toBe('no');
  expect([names(), asked]).toEqual([['Sauna', 'Salón'], [QUESTION]]);
});

test('what got no answer isn’t forgotten over an earlier request that fails after it', async () => {
  const [first, second, third] = [await openForm(), await openForm(), await openForm()];
  let goOn = () => {};
  held = new Promise((resolve) => (goOn = resolve));
  const end = first({ name: 'Salón' }, 'hears nothing');
  // Fails before the first form does, although it was sent later. The first one's failure must not
  // replace what is remembered of this one.
  await second({ name: 'Sauna' }, 'loses the answer');
  goOn();
  expect(await end).toBe('failed');
  answer = 'no';
  expect([await third({ name: 'Sauna' }), names()]).toEqual(['no', ['Sauna']]);
});

test('another form asks for a day at most', async () => {
  const first = await openForm();
  await first({ name: 'Enero' }, 'loses the answer');
  // 25 hours, one more than the day within which another form would ask.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 25 * 3_600_000);
  const second = await openForm();
  await second({ name: 'Febrero' });
  clock.mockRestore();
  expect([names(), asked]).toEqual([['Enero', 'Febrero'], []]);
});

test.each([
  ['arrived', 'answers', 'no'],
  ['didn’t arrive', 'hears nothing', 'sent'],
] as const)('the same waits for one on its way; when that %s, it is asked about or sent', async (_, way, outcome) => {
  const [first, second, third] = [await openForm(), await openForm(), await openForm()];
  let goOn = () => {};
  held = new Promise((resolve) => (goOn = resolve));
  answer = 'no';
  // The second call is held back by the first, not by the server: if the first arrived, it asks
  // and gets a no; if not, it is stored as `bookings[1]`, after 'Sauna'.
  const ends = [first({ name: 'Salón' }, way), second({ name: 'Salón' })];
  await third({ name: 'Sauna' }); // anything else waits for nobody
  expect(names()).toEqual(['Sauna']);
  goOn();
  const [, told] = await Promise.all(ends);
  expect(told).toEqual(outcome === 'no' ? 'no' : bookings[1]);
  if (outcome === 'no') expect(await second({ name: 'Salón' })).toBe('no');
  const fourth = await openForm();
  await fourth({ name: 'Cancha' }); // the first one had its answer: nobody else is asked about it
  expect([names(), asked]).toEqual([['Sauna', 'Salón', 'Cancha'], outcome === 'no' ? [QUESTION, QUESTION] : []]);
});

test('what still waits isn’t sent in the name of whoever signs in meanwhile', async () => {
  const [first, second] = [await openForm(), await openForm()];
  let goOn = () => {};
  held = new Promise((resolve) => (goOn = resolve));
  const ends = [first({ name: 'Salón' }, 'hears nothing'), second({ name: 'Salón' })];
  // The token changes while the second call waits. Once the first has failed it would be its turn,
  // but it fails unsent.
  setInMemoryToken('Eva');
  goOn();
  expect([await Promise.all(ends), bookings]).toEqual([['failed', 'failed'], []]);
});

test('a yes from somebody who was signed out behind the question sends nothing', async () => {
  const send = await openForm();
  await send({ name: 'Salón' }, 'loses the answer');
  setInMemoryToken('Ana');
  jest.mocked(Alert.alert).mockImplementation((_title, _message, buttons) => {
    // Signs out before the button is pressed, so the yes comes when the person is already gone and
    // counts as a no.
    setInMemoryToken(null);
    buttons?.at(-1)?.onPress?.();
  });
  expect([await send({ name: 'Sauna' }), names()]).toEqual(['no', ['Salón']]);
});

test('what never arrived isn’t taken for what was sent after it', async () => {
  const form = await openForm({ needsRecord: false });
  expect(await form({ name: 'Salón', people: 20 }, 'hears nothing')).toBe('failed');
  // Has the same name as the unanswered 20 and does arrive. If it were taken for them, the next
  // form would ask about it.
  await form({ name: 'Salón', people: 40 });
  await (
    await openForm({ needsRecord: false })
  )({ name: 'Sauna' });
  expect([names(), asked]).toEqual([['Salón', 'Sauna'], []]);
});

test('a refusal for what the first try has just made is a success', async () => {
  const send = await openForm();
  await send({ name: 'Salón', people: 20 }, 'comes too late');
  // The booking is stored just before the refusal, so the list already has it when the 409 comes.
  expect(await send({ name: 'Salón', people: 20 }, 'refuses')).toBe(bookings[0]);
  expect(asked).toEqual([]);
});

test.each([
  ['is looked up', true],
  ['is done without it, where it can’t be', false],
])('an answer without the record %s', async (_, looks) => {
  const send = await openForm();
  // Taking `booking` from the text 'OK' gives undefined, so the record has to come from the list.
  // If that fails too, the call still succeeds, with undefined, and the next form isn't asked
  // about it.
  expect(await send({ name: 'Salón' }, 'says OK', looks)).toBe(looks ? bookings[0] : undefined);
  await (
    await openForm()
  )({ name: 'Sauna' });
  expect([names(), asked]).toEqual([['Salón', 'Sauna'], []]);
});
