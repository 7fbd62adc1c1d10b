/*
 * Presses buttons that run `useAction` inside a real stack navigator, and checks what the person
 * sees and which screens stay open. Before each test, the form lies on top of Home with 'Ana'
 * typed and one save under way. The test settles that save through `answer`, at the moment that
 * matters to it: before, during or after leaving the form. Tests of messages and of repeating
 * render `Bare` instead, with a request of their own.
 */
import { useState } from 'react';
import { Alert, Text } from 'react-native';
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { setInMemoryToken } from '@/api/client';
import { initI18n } from '@/i18n/i18n';
import { Button } from '../Button';
import { toast, ToastProvider } from '../feedback';
import { Input } from '../fields/Input';
import { useAsyncData } from '../loading/useAsyncData';
import { useAction } from './useAction';
import { useUnsavedChanges } from './useUnsavedChanges';

const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef<Record<string, undefined>>();
/**
 * The async `act` lets promises and the renders that follow them finish before the next line looks
 * at the screen.
 */
const go = (change: () => void) => act(async () => change());

/**
 * Settles the latest call of `send`. Each call replaces it, and until it is used the save stays
 * busy.
 */
let answer: { ok: () => void; fail: (error: unknown) => void };
const send = jest.fn(() => new Promise<void>((ok, fail) => (answer = { ok, fail })));
/**
 * The number of its calls tells how often Home has loaded: once when it opens, and once more for
 * each reload.
 */
const loadHome = jest.fn(async () => 'home');
const remove = jest.fn();

function Home() {
  const { data } = useAsyncData(loadHome, []);
  return <Text>{data}</Text>;
}

function Form() {
  const [name, setName] = useState('');
  // Any text counts as unsaved, and a save doesn't empty the field. The form can thus close after
  // a save only because `useAction` leaves it without asking.
  const { allowLeave } = useUnsavedChanges(name !== '');
  const save = useAction(send, {
    failure: 'No se guardó.',
    successElsewhere: 'Guardado',
    whenInFront: () => navigation.goBack(),
  });
  // It has no `failure` text and shows its failures in a dialog, so the question and the report
  // both go through `Alert.alert`.
  const removal = useAction(remove, { ask: () => ({ title: '¿Eliminar?', confirmText: 'Sí' }), show: 'dialog' });
  return (
    <>
      <Input label="Nombre" value={name} onChange={setName} />
      <Button title="Guardar" loading={save.busy} onPress={save.run} />
      <Button title="Eliminar" loading={removal.busy} onPress={() => void removal.run()} />
      <Button title="Ya no pregunta" onPress={allowLeave} />
    </>
  );
}

interface BareProps {
  send: () => Promise<{ record?: { name: string } }>;
  failure?: string;
  repeatable?: boolean;
}
function Bare({ send, ...options }: BareProps) {
  // An answer without a record makes this throw after the request has succeeded, which one of the
  // tests below relies on.
  const { run } = useAction(send, { ...options, success: ({ record }) => record!.name });
  return <Button title="Enviar" onPress={run} />;
}

let dialog: jest.SpiedFunction<typeof Alert.alert>;
/**
 * Plays the tap on a button of the latest dialog. The mocked `Alert.alert` shows nothing and
 * answers nothing by itself, so a question stays open until this is called.
 */
const pressInDialog = (text: string) =>
  go(() => {
    const [, , buttons = []] = dialog.mock.lastCall as Parameters<typeof Alert.alert>;
    buttons.find((button) => button.text === text)!.onPress!();
  });

const routes = () => navigation.getRootState()!.routes.map((route) => route.name);

beforeAll(() => initI18n('es'));
beforeEach(async () => {
  dialog = jest.spyOn(Alert, 'alert').mockImplementation(() => undefined);
  // This clears the recorded calls but keeps the implementations, so the dialog stays mocked and
  // `send` still returns its pending promise.
  jest.clearAllMocks();
  await render(
    <ToastProvider>
      <NavigationContainer ref={navigation}>
        <Stack.Navigator>
          <Stack.Screen name="Start">{() => null}</Stack.Screen>
          <Stack.Screen name="Home" component={Home} />
          <Stack.Screen name="Form" component={Form} />
          <Stack.Screen name="Help">{() => null}</Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </ToastProvider>,
  );
  // Home has to be opened first: it then lies beneath the form and has loaded once, from which the
  // tests count.
  await go(() => navigation.navigate('Home'));
  await go(() => navigation.navigate('Form'));
  await fireEvent.changeText(screen.getByLabelText('Nombre'), 'Ana');
  // Twice, before the button is re-rendered as busy.
  await go(() => [1, 2].forEach(() => fireEvent.press(screen.getByText('Guardar'))));
  // `run` notes its key in a ref before it waits for anything, so the second press returns at
  // once. The `busy` state would come too late, since it needs a render.
  expect(send).toHaveBeenCalledTimes(1);
});

test('a save closes its form without a question, and the screen beneath loads again', async () => {
  await go(() => answer.ok());
  // In front, only `success` would be told, and the form has none: `successElsewhere` is for those
  // who have left.
  expect(screen.queryByText('Guardado')).toBeNull();
  expect(routes()).toEqual(['Start', 'Home']);
  expect(dialog).not.toHaveBeenCalled();
  expect(loadHome).toHaveBeenCalledTimes(2);
});

test('what asks first is done after a yes alone', async () => {
  // The no comes first, to show as well that it frees the action: a key still held in `running`
  // would swallow the second press.
  for (const [answered, times] of [
    ['Cancelar', 0],
    ['Sí', 1],
  ] as const) {
    await fireEvent.press(screen.getByText('Eliminar'));
    await pressInDialog(answered);
    expect(remove).toHaveBeenCalledTimes(times);
  }
});

test('no button is busy behind the dialog that reports its failure', async () => {
  remove.mockRejectedValueOnce(new Error('Network Error'));
  const isBusy = () => screen.getByRole('button', { name: 'Eliminar' }).props.accessibilityState.busy;
  await fireEvent.press(screen.getByText('Eliminar'));
  await pressInDialog('Sí');
  // The first is the question, the second the failure. The key leaves the busy ones before the
  // failure is told, as `finally` runs only after `tell` has ended.
  expect(dialog).toHaveBeenCalledTimes(2);
  expect(isBusy()).toBe(false);
});

test('a save that ends while the leave question is open closes one screen', async () => {
  await go(() => navigation.goBack());
  expect(dialog).toHaveBeenCalledTimes(1);
  await go(() => answer.ok());
  expect(routes()).toEqual(['Start', 'Home']);
  // The question is out of date by now, because the save has closed the form. Leaving once more
  // would close Home, too.
  await pressInDialog('Salir');
  expect(routes()).toEqual(['Start', 'Home']);
});

test('a form that allows it is left without a question, until it is edited anew', async () => {
  await fireEvent.press(screen.getByText('Ya no pregunta'));
  // With an empty field nothing is unsaved, which ends the permission to leave. 'Eva' is then a
  // new edit, and going back asks again.
  await fireEvent.changeText(screen.getByLabelText('Nombre'), '');
  await fireEvent.changeText(screen.getByLabelText('Nombre'), 'Eva');
  await go(() => navigation.goBack());
  expect(dialog).toHaveBeenCalledTimes(1);
  expect(routes()).toEqual(['Start', 'Home', 'Form']);
  await pressInDialog('Seguir editando');
  await fireEvent.press(screen.getByText('Ya no pregunta'));
  await go(() => navigation.goBack());
  // Still the one question from before: the renewed permission let the form close without another.
  expect(dialog).toHaveBeenCalledTimes(1);
  expect(routes()).toEqual(['Start', 'Home']);
});

test('a failure without a connection says so, and disappears when another attempt begins', async () => {
  await go(() => answer.fail(new Error('Network Error')));
  // The full stop of 'No se guardó.' is taken off before the hint about the connection is joined
  // on, so there is only one.
  expect(screen.getByText('No se guardó. Revisa tu conexión.')).toBeTruthy();
  // This second save gets no answer, so the message must go when the attempt begins, not when it
  // succeeds.
  await go(() => void fireEvent.press(screen.getByText('Guardar')));
  await waitFor(() => expect(screen.queryByText(/No se guardó/)).toBeNull());
});

// The first text mentions a connection but doesn't ask to check it, so the hint is added. The
// second has 'Revisa' before 'conexión' and stays as it is.
test.each([
  ['No se pudo iniciar la conexión', 'No se pudo iniciar la conexión. Revisa tu conexión.'], // to a mailbox, say
  ['Revisa las credenciales y tu conexión.', 'Revisa las credenciales y tu conexión.'],
])('the reason is told once: %s', async (failure, said) => {
  const told = jest.spyOn(toast, 'error');
  await render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Bare">
          {() => <Bare send={() => Promise.reject(new Error('Network Error'))} failure={failure} />}
        </Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await fireEvent.press(screen.getByText('Enviar'));
  expect(told).toHaveBeenCalledWith(said);
});

test('a save that ends after the person has left closes no other screen; a failure is still shown', async () => {
  const told = jest.spyOn(toast, 'error');
  await go(() => navigation.goBack());
  await pressInDialog('Salir');
  expect(routes()).toEqual(['Start', 'Home']);
  // The server's own message takes the place of the `failure` text. It gets no hint about the
  // connection, since an answer did arrive.
  await go(() => answer.fail({ response: { status: 409, data: { message: 'Ya existe' } } }));
  expect(routes()).toEqual(['Start', 'Home']);
  expect(told).toHaveBeenCalledWith('Ya existe');
  // The calls are the opening, the return from the form, and the reload after the refusal.
  expect(loadHome).toHaveBeenCalledTimes(3); // it may be there by now
});

test('the screen in front shows a save that ends after the person has left the form', async () => {
  await go(() => navigation.goBack());
  await pressInDialog('Salir');
  expect(loadHome).toHaveBeenCalledTimes(2);
  await go(() => answer.ok());
  // Going back had loaded Home before the save ended, so that list lacked the change. A success
  // away from the form's screen loads it again.
  expect(loadHome).toHaveBeenCalledTimes(3);
  expect(screen.getByText('Guardado')).toBeTruthy(); // no screen opens that would show it
});

test('with another screen on top the form waits, and closes when the person returns to it', async () => {
  await go(() => navigation.navigate('Help'));
  // Going back right now would close Help instead of the form. The step is kept in `onReturn` and
  // runs when the form is in front again.
  await go(() => answer.ok());
  expect(routes()).toEqual(['Start', 'Home', 'Form', 'Help']);
  await go(() => navigation.goBack());
  await waitFor(() => expect(routes()).toEqual(['Start', 'Home']));
});

test('staying keeps what was typed', async () => {
  await go(() => answer.fail(new Error('Network Error')));
  await go(() => navigation.goBack());
  // The question is still open, so this must neither open a second one nor leave.
  await go(() => navigation.goBack()); // asks no second time
  expect(dialog).toHaveBeenCalledTimes(1);
  await pressInDialog('Seguir editando');
  expect(routes()).toEqual(['Start', 'Home', 'Form']);
  expect(screen.getByLabelText('Nombre').props.value).toBe('Ana');
});

test('a failure without a reason is blamed on the connection only if that is lost, and a bug is logged', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  const told = jest.spyOn(toast, 'error');
  const bug = new TypeError('x is not a function');
  const fails = jest.fn();
  await render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Bare">{() => <Bare send={fails} />}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // In turn: no connection, a refusal without a message, and an error in the code. `Bare` passes
  // no `failure`, so only general texts are left to show.
  for (const failure of [new Error('Network Error'), { response: { status: 400 } }, bug]) {
    fails.mockRejectedValueOnce(failure);
    await fireEvent.press(screen.getByText('Enviar'));
  }
  expect(told.mock.calls.flat()).toEqual([
    'Revisa tu conexión e inténtalo de nuevo.',
    'Intenta de nuevo.',
    'Intenta de nuevo.',
  ]);
  expect(logged.mock.calls).toContainEqual([bug]);

  // An answer without the record that the page goes on with: it was done all the same.
  const success = jest.spyOn(toast, 'success');
  // The `success` function fails on this answer. As it is no plain text that could be shown
  // instead, the general 'Listo' is told.
  fails.mockResolvedValueOnce({});
  await fireEvent.press(screen.getByText('Enviar'));
  expect(success).toHaveBeenCalledWith('Listo');
  // The same three as in the loop above: the incomplete answer added no failure.
  expect(told).toHaveBeenCalledTimes(3);
  expect(logged).toHaveBeenLastCalledWith(expect.any(TypeError));
});

test('what may be repeated is sent once more if no answer came, and its second answer counts', async () => {
  const attempts = jest.fn();
  await render(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Bare">{() => <Bare send={attempts} failure="No se guardó." repeatable />}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // Both kinds of toast are watched together, so a failure told before the second answer would
  // show up as an extra message.
  const told = [jest.spyOn(toast, 'success'), jest.spyOn(toast, 'error')];
  const answers = async () => ({ record: { name: 'Guardado' } });
  const isCutOff = () => Promise.reject(new Error('Network Error'));
  const refuses = () => Promise.reject({ response: { status: 409, data: { message: 'Ya está cerrado' } } });
  // The change happens while the request is under way, after `run` has begun to watch the session,
  // and only then does the connection fail.
  const cutOffAfter = (change: () => void) => () => Promise.resolve().then(change).then(isCutOff);
  const choosesBuilding = cutOffAfter(() => setInMemoryToken('Ana, elsewhere'));
  // Signing out and in again makes the session somebody else's. Its failure is then told to
  // nobody, which is why the last case has no text.
  const makesRoom = cutOffAfter(() => {
    setInMemoryToken(null);
    setInMemoryToken('Eva');
  });
  // It is set once, before the loop: each press watches the session anew, so the token left by one
  // case is where the next one starts.
  setInMemoryToken('Ana');
  for (const [ways, said] of [
    [[isCutOff, answers], 'Guardado'],
    [[isCutOff, refuses], 'Ya está cerrado'],
    [[isCutOff, isCutOff], 'No se guardó. Revisa tu conexión.'],
    [[refuses], 'Ya está cerrado'],
    // Sent once more, it would be done in the other building, or to the next person.
    [[choosesBuilding], 'No se guardó. Revisa tu conexión.'],
    [[makesRoom]],
  ] as const) {
    jest.clearAllMocks();
    ways.forEach((way) => attempts.mockImplementationOnce(way));
    await fireEvent.press(screen.getByText('Enviar'));
    expect(told.flatMap(({ mock }) => mock.calls)).toEqual(said ? [[said]] : []);
    // One way for each request expected: two where the first was cut off in an unchanged session,
    // one after a refusal, which is an answer, or after a change of the token.
    expect(attempts).toHaveBeenCalledTimes(ways.length);
  }
});
