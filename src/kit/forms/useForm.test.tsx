/*
 * Mounts a small form in a real navigator and tests the hook both through the page and through the
 * form object. The screen passes that object to `rendered`, and `now()` returns the latest, so a
 * test can call `set`, `add` or `submit` directly. The calls of the `send` mock show what would
 * have been stored.
 */
import { Text } from 'react-native';
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { initI18n } from '@/i18n/i18n';
import { Button } from '../Button';
import { toast } from '../feedback';
import { DateField } from '../fields/DateField';
import { Input } from '../fields/Input';
import { useForm, type FormEntry } from './useForm';

interface Task {
  title: string;
  minutes: string;
}
interface Round {
  name: string;
  from: string;
  until: string;
  tasks: Task[];
}

const Stack = createNativeStackNavigator();
const send = jest.fn(async (_round: Round) => undefined as unknown);
/** Gets the form at each render. */
const rendered = jest.fn<void, [ReturnType<typeof useForm<Round, unknown>>]>();
/**
 * Call it again after a change: a form object kept from before still holds the values of its own
 * render.
 */
const now = () => rendered.mock.lastCall![0];

/**
 * Days written year first compare as text in the order of time, so the start values fail:
 * '2027-02-01' < '2027-02-02'. Errors of tasks lie at the index of their task; an empty list gets
 * one text for the whole.
 */
const check = ({ name, from, until, tasks }: Round) => ({
  name: !name && 'Falta el nombre',
  until: until < from && 'Termina antes de empezar',
  tasks: tasks.length ? tasks.map(({ title }) => ({ title: !title && 'Falta el título' })) : 'Falta una tarea',
});

function RoundScreen() {
  const form = useForm<Round, unknown>(
    { name: '', from: '2027-02-02', until: '2027-02-01', tasks: [{ title: '', minutes: '' }] },
    { check, send, failure: () => ({ name: 'Ese nombre ya existe' }) },
  );
  rendered(form);
  return (
    <>
      <Input label="Nombre" {...form.field('name')} />
      <DateField label="Desde" {...form.field('from')} />
      <DateField label="Hasta" {...form.field('until')} />
      {form.entries('tasks').map((task) => (
        <TaskFields key={task.key} task={task} />
      ))}
      <Text>{form.field('tasks').error}</Text>
      <Button title="Guardar" loading={form.busy} onPress={form.submit} />
    </>
  );
}
/**
 * The title is part of the label, so 'Tarea ' finds a task only while its title is empty.
 */
const TaskFields = ({ task }: { task: FormEntry<Task> }) => (
  <Input label={`Tarea ${task.values.title}`} {...task.field('title')} />
);

const save = () => fireEvent.press(screen.getByRole('button', { name: 'Guardar' }));
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
/**
 * A message that begins with another word wouldn't be counted.
 */
const errors = () => screen.queryAllByText(/^(Falta|Termina|Ese)/).map((line) => line.props.children);

beforeAll(() => initI18n('es'));
beforeEach(async () => {
  jest.clearAllMocks();
  await render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Round" component={RoundScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
});

test('errors are shown on sending, and disappear when the field is edited or valid', async () => {
  expect(errors()).toEqual([]);
  await save();
  expect(errors()).toEqual(['Falta el nombre', 'Termina antes de empezar', 'Falta el título']);
  expect(send).not.toHaveBeenCalled();

  // `until` stays 2027-02-01, which is no longer before `from`, so its error goes although only
  // `from` was edited.
  await act(async () => now().set({ from: '2027-01-31' })); // mends the other day
  expect(errors()).toEqual(['Falta el nombre', 'Falta el título']);
  await type('Nombre', 'R');
  await type('Nombre', ''); // wrong again, but judged on sending only
  expect(errors()).toEqual(['Falta el título']);
});

test('an entry keeps its key and its error when the list is reordered', async () => {
  await type('Tarea ', 'Portón');
  await act(async () => now().add('tasks', { title: '', minutes: '5' }));
  await save();
  // Both entries are used again after the reversal, which moves `nameless` from 1 to 0, so they
  // must follow the key and not the index. The minutes '5' prove at the end that the right one was
  // edited.
  const [gate, nameless] = now().entries('tasks');
  expect(nameless.field('title').error).toBe('Falta el título');
  await act(async () => now().edit('tasks', (all) => [...all].reverse()));
  await act(async () => now().add('tasks', { title: '', minutes: '' })); // not judged yet
  expect(
    now()
      .entries('tasks')
      .map(({ key, field }) => [key, field('title').error]),
  ).toEqual([
    [nameless.key, 'Falta el título'],
    [gate.key, undefined],
    [expect.any(String), undefined],
  ]);
  await act(async () => gate.remove());
  await act(async () => nameless.field('title').onChange('Piscina'));
  expect(now().values.tasks).toEqual([
    { title: 'Piscina', minutes: '5' },
    { title: '', minutes: '' },
  ]);
});

test('an entry stays the same object while others are edited', async () => {
  await act(async () => now().add('tasks', { title: 'Dos', minutes: '' }));
  const [, second] = now().entries('tasks');
  await type('Tarea ', 'Uno');
  await type('Nombre', 'Noche');
  // `toBe` compares identity, so a memoized component that gets this entry needn't render again
  // for edits elsewhere.
  expect(now().entries('tasks')[1]).toBe(second);
});

test('its fields are disabled while it is sent, and a refusal is shown at the field that it is about', async () => {
  await type('Nombre', 'Noche');
  await type('Tarea ', 'Portón');
  await act(async () => now().set({ until: '2027-02-03' }));
  expect(now().dirty).toBe(true);
  let refuse = () => undefined as void;
  // The request stays open until `refuse` rejects it, which leaves time to see the disabled field.
  send.mockImplementationOnce(() => new Promise((_, fail) => (refuse = () => fail(new Error('Network Error')))));
  void save();
  await waitFor(() => expect(screen.getByLabelText('Nombre').props.editable).toBe(false));
  await act(async () => refuse());
  await screen.findByText('Ese nombre ya existe');
  expect(screen.getByLabelText('Nombre').props.editable).toBe(true);

  // `check` has nothing against 'Noche', so the refusal stays until the field is edited.
  await type('Nombre', 'Noche 2');
  expect(errors()).toEqual([]);
  await save();
  expect(send.mock.lastCall![0]).toMatchObject({ name: 'Noche 2' });
  expect(now().dirty).toBe(false); // nothing left to lose
});

test('what is set and sent at once is sent as it was set', async () => {
  await type('Nombre', 'Noche');
  await act(async () => {
    // Nothing is rendered between these two calls. With the rendered values, `until` would still
    // be 2027-02-01 and the check would stop the form.
    now().set({ until: '2027-02-05', tasks: [{ title: 'Portón', minutes: '' }] });
    now().submit();
  });
  expect(send.mock.lastCall![0]).toMatchObject({ until: '2027-02-05' });
});

test('an error without a field on the page is shown in a toast', async () => {
  const told = jest.spyOn(toast, 'error');
  await type('Nombre', 'Noche');
  // The list's error is the only one left. No field is registered under `tasks`, so there is
  // nothing to focus and the toast gets the text.
  await act(async () => now().set({ until: '2027-02-05', tasks: [] }));
  await save();
  expect(told).toHaveBeenCalledWith('Falta una tarea');
});
