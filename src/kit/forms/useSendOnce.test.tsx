import { Alert } from 'react-native';
import { act, renderHook } from '@testing-library/react-native';
import { initI18n } from '@/i18n/i18n';
import { ThoughtBetter } from './useAction';
import { useSendOnce } from './useSendOnce';

jest.mock('@/session/session', () => ({ useAuth: () => ({ user: { _id: 'ana' } }) }));

interface Fields {
  name: string;
  people?: number;
}
interface Booking extends Fields {
  _id: string;
  createdAt: string;
}
type Way = 'answers' | 'loses the answer' | 'hears nothing' | 'comes too late' | 'refuses' | 'says OK';

const cutOff = new Error('Network Error');
const taken = { response: { status: 409, data: { message: 'Ya está reservado.' } } };

let kinds = 0;
let bookings: Booking[];
let isCutOff: boolean;
/** Finishes what came too late. */
let late: () => void;
let asked: unknown[][];
let answer: 'yes' | 'no';

const book = (fields: Fields) => {
  const booking = { ...fields, _id: `${kinds} ${bookings.length}`, createdAt: new Date().toISOString() };
  bookings.push(booking);
  return booking;
};

beforeAll(() => initI18n('es'));
beforeEach(() => {
  kinds++;
  [bookings, asked, isCutOff, answer] = [[], [], false, 'yes'];
  jest.spyOn(Alert, 'alert').mockImplementation((title, message, buttons) => {
    asked.push([title, message]);
    buttons?.at(answer === 'yes' ? -1 : 0)?.onPress?.();
  });
});

/** A form; each call sends what it holds then. */
async function openForm(options: { corrects?: boolean; saysWhen?: boolean; needsRecord?: boolean } = {}) {
  const { corrects = false, saysWhen = true, needsRecord = true } = options;
  let way: Way = 'answers';
  let looks = true;
  const { result } = await renderHook(() =>
    useSendOnce({
      kind: `booking ${kinds}`,
      send: async (fields: Fields): Promise<{ booking?: Booking }> => {
        isCutOff = !looks;
        if (way === 'comes too late') late = () => book(fields);
        if (way === 'refuses') {
          late();
          throw taken;
        }
        if (way === 'hears nothing' || way === 'comes too late') throw cutOff;
        const booking = book(fields);
        if (way === 'loses the answer') throw cutOff;
        return way === 'says OK' ? ('OK' as unknown as object) : { booking };
      },
      recordIn: needsRecord ? ({ booking }) => booking : undefined,
      list: async () => {
        if (isCutOff) throw cutOff;
        return bookings;
      },
      isSame: (booking, sent) => booking.name === sent.name,
      madeAt: saysWhen ? ({ createdAt }) => createdAt : undefined,
      correct: corrects
        ? async ({ _id }, fields) =>
            void Object.assign(
              bookings.find((b) => b._id === _id)!,
              fields,
            )
        : undefined,
      nameOf: ({ name }) => name,
    }),
  );
  return async (fields: Fields, sending: Way = 'answers', looksAfter = sending !== 'loses the answer') => {
    [way, looks] = [sending, looksAfter];
    let told: Booking | string | undefined;
    await act(async () => {
      told = await result.current(fields).catch((failure) => (failure instanceof ThoughtBetter ? 'no' : 'failed'));
    });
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
    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 86_400_000);
    expect(await send({ name: 'Salón' })).toBe(bookings[0]);
    clock.mockRestore();
    expect(await send({ name: 'Salón' })).toBe(bookings[1]);
    expect([names(), asked]).toEqual([['Salón', 'Salón'], []]);
  });

  test('a newly opened form asks, though it holds the same: after a no nothing is sent', async () => {
    const first = await openForm({ saysWhen, corrects: true });
    await first({ name: 'Salón' }, 'loses the answer');
    const second = await openForm({ saysWhen, corrects: true });
    answer = 'no';
    expect(await second({ name: 'Salón' })).toBe('no');
    expect([names(), asked]).toEqual([['Salón'], [QUESTION]]);
    answer = 'yes';
    expect(await second({ name: 'Salón' })).toBe(bookings[1]);
    expect(await second({ name: 'Sauna' })).toBe(bookings[2]); // the question was asked once
    expect(asked).toEqual([QUESTION, QUESTION]);
    expect(await first({ name: 'Salón' })).toBe(bookings[0]); // still open, it knows its own
  });
});

test('what was corrected in the same form is brought up to date, or asked about where it can’t be', async () => {
  const correcting = await openForm({ corrects: true });
  await correcting({ name: 'María', people: 20 }, 'loses the answer');
  expect(await correcting({ name: 'María Paz', people: 40 })).toMatchObject({ name: 'María Paz', people: 40 });
  expect([names(), asked]).toEqual([['María Paz'], []]);

  const asking = await openForm();
  await asking({ name: 'Salón', people: 20 }, 'loses the answer');
  expect(await asking({ name: 'Salón', people: 40 })).toBe(bookings[2]);
  expect([names(), asked]).toEqual([['María Paz', 'Salón', 'Salón'], [QUESTION]]);
});

test('what the server finishes after the next one was sent isn’t taken for that', async () => {
  const first = await openForm();
  await first({ name: 'Salón' }, 'comes too late');
  const second = await openForm();
  expect(await second({ name: 'Salón' }, 'hears nothing', false)).toBe('failed');
  late();
  answer = 'no';
  expect(await second({ name: 'Salón' })).toBe('no');
  expect(asked).toEqual([QUESTION]);
});

test('what never arrived isn’t taken for what was sent after it', async () => {
  const form = await openForm({ needsRecord: false });
  expect(await form({ name: 'Salón', people: 20 }, 'hears nothing')).toBe('failed');
  await form({ name: 'Salón', people: 40 });
  await (
    await openForm({ needsRecord: false })
  )({ name: 'Sauna' });
  expect([names(), asked]).toEqual([['Salón', 'Sauna'], []]);
});

test('a refusal for what the first try has just made is a success', async () => {
  const send = await openForm();
  await send({ name: 'Salón', people: 20 }, 'comes too late');
  expect(await send({ name: 'Salón', people: 20 }, 'refuses')).toBe(bookings[0]);
  expect(asked).toEqual([]);
});

test.each([
  ['is looked up', true],
  ['is done without it, where it can’t be', false],
])('an answer without the record %s', async (_, looks) => {
  const send = await openForm();
  expect(await send({ name: 'Salón' }, 'says OK', looks)).toBe(looks ? bookings[0] : undefined);
  await (
    await openForm()
  )({ name: 'Sauna' });
  expect([names(), asked]).toEqual([['Salón', 'Sauna'], []]);
});
