/*
 * Saves a form against a fake server, the variable `stored`, while others change the same record,
 * and checks what ends up there. `reread` hands out the record as it is at that moment, and `send`
 * replaces it whole. The screen passes its form to `rendered` at each render, which is how the
 * tests reach it from outside.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react-native';
import { initI18n } from '@/i18n/i18n';
import { toast } from '../feedback';
import { useForm } from './useForm';

const FIRST = { name: 'Noche', guard: 'Efraín', from: '20:00', until: '22:00', points: [{ place: 'Portón' }] };
type Round = typeof FIRST;

/** As the server has it. */
let stored: Round;
const reread = jest.fn(async (): Promise<Round | undefined> => stored);
/**
 * This overwrites the whole record, so an old value sent along would undo the change of others,
 * and the comparison with `stored` would show it.
 */
const send = jest.fn(async (values: Round) => void (stored = values));
/** Gets the form at each render. */
const rendered = jest.fn<void, [ReturnType<typeof useForm<Round, void, Round>>]>();
const form = () => rendered.mock.lastCall![0];

function RoundScreen() {
  const form = useForm<Round, void, Round>((round) => round, {
    record: FIRST,
    reread,
    together: [['from', 'until']],
    check: ({ name, guard }) => ({ guard: name === 'Día' && guard === 'Efraín' && 'Efraín trabaja de noche' }),
    send,
    failure: 'No se guardó',
  });
  rendered(form);
  return null;
}
const Stack = createNativeStackNavigator();

const edit = (changes: Partial<Round>) => act(async () => form().set(changes));
const save = () => act(async () => form().submit());
/**
 * Makes a new object, since `stored` starts as `FIRST` itself, which the expectations need
 * unchanged.
 */
const others = (changes: Partial<Round>) => void (stored = { ...stored, ...changes });

beforeAll(() => initI18n('es'));
beforeEach(async () => {
  jest.clearAllMocks();
  stored = FIRST;
  await render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Round" component={RoundScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
});

// The columns are the person's change, that of others, and what then differs from `FIRST`. In the
// third case `from` brings `until` along: 21:00 to 22:00, where merging field by field would give
// 21:00 to 20:30.
test.each<[string, Partial<Round>, Partial<Round>, Partial<Round>]>([
  [
    'other fields',
    { name: 'Ronda' },
    { guard: 'Ana', until: '23:00' },
    { name: 'Ronda', guard: 'Ana', until: '23:00' },
  ],
  ['the same field', { name: 'Ronda' }, { name: 'Otra' }, { name: 'Ronda' }],
  ['one that makes sense only with another', { from: '21:00' }, { until: '20:30' }, { from: '21:00', until: '22:00' }],
  ['a list', { name: 'Ronda' }, { points: [{ place: 'Piscina' }] }, { name: 'Ronda', points: [{ place: 'Piscina' }] }],
  ['a list that the person changed, too', { points: [] }, { points: [{ place: 'Piscina' }] }, { points: [] }],
])('others change %s while the form is open', async (_, own, theirs, expected) => {
  await edit(own);
  others(theirs);
  await save();
  expect(stored).toEqual({ ...FIRST, ...expected });
  expect(form().values).toEqual(stored);
  expect(form().dirty).toBe(false);

  // The second save must compare with what the first one stored. Measured against `FIRST`, the
  // 'Ana' of the first case would count as changed here and overwrite 'Luis'.
  others({ guard: 'Luis' }); // the form has stayed open
  await edit({ name: 'Tarde' });
  await save();
  expect(stored).toEqual({ ...FIRST, ...expected, guard: 'Luis', name: 'Tarde' });
});

test('nothing is sent while the record can’t be read, and one that is gone is left to the server', async () => {
  const told = jest.spyOn(toast, 'error');
  await edit({ name: 'Ronda' });
  reread.mockRejectedValueOnce(new Error('Network Error'));
  await save();
  expect(told).toHaveBeenCalledWith(expect.stringContaining('No se guardó'));
  expect(send).not.toHaveBeenCalled();

  // Unlike a failed read, an empty one doesn't stop the save: the server's own answer then tells
  // what happened.
  reread.mockResolvedValueOnce(undefined);
  send.mockRejectedValueOnce({ response: { status: 404, data: { message: 'Esa ronda ya no existe' } } });
  await save();
  expect(told).toHaveBeenLastCalledWith('Esa ronda ya no existe');
  expect(form().values.name).toBe('Ronda');
});

test('a change that conflicts with those of others is shown as an error instead of sent', async () => {
  others({ guard: 'Efraín', name: 'Noche' });
  await edit({ guard: 'Ana' });
  await save();
  await edit({ guard: 'Efraín' });
  // Each change is valid alone. Only the merged values, 'Día' with Efraín, fail the `check`, so it
  // has to run after the merge.
  others({ name: 'Día' });
  await save();
  expect(send).toHaveBeenCalledTimes(1);
  expect(form().values.name).toBe('Día');
  expect(form().field('guard').error).toBe('Efraín trabaja de noche');
});

/**
 * The server has stored the values, but to the form it looks like a lost connection.
 */
const losesTheAnswer = async (values: Round) => {
  stored = values;
  throw new Error('Network Error');
};

test('if no answer comes, the form is sent once more, with what others have changed since', async () => {
  await edit({ name: 'Ronda' });
  // Others make their change between the two attempts. Sending the same values again would put
  // Efraín back.
  send.mockImplementationOnce(async (values) => {
    await losesTheAnswer(values).catch(() => others({ guard: 'Ana' }));
    throw new Error('Network Error');
  });
  await save();
  expect(send).toHaveBeenCalledTimes(2);
  expect(stored).toEqual({ ...FIRST, name: 'Ronda', guard: 'Ana' });
  expect(form().dirty).toBe(false);
});

test('after lost responses, a value that may have been stored can be set back', async () => {
  await edit({ name: 'Ronda' });
  send.mockImplementationOnce(losesTheAnswer).mockImplementationOnce(losesTheAnswer);
  await save();
  // The form now starts from 'Noche' again while the server has 'Ronda'. Setting 'Noche' is a
  // change only compared with the attempts that failed.
  await act(async () => form().follow(FIRST)); // the page has loaded it again, but before it was stored
  others({ guard: 'Ana' });
  await edit({ name: 'Noche' });
  await save();
  expect(stored).toEqual({ ...FIRST, guard: 'Ana' });
});
