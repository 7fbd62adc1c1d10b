/*
 * Exercises toasts, banners and dialogs as an app would use them, through the real store and the
 * real sheets, with only the system's alert replaced. Toasts and banners run on fake timers, since
 * their order and their time on screen are what is checked. The store, the handlers and the hold
 * on dialogs live in modules and outlast a single test, so a test that changes them has to leave
 * them as it found them.
 */
import { useEffect } from 'react';
import { Alert, StyleSheet } from 'react-native';
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { COLORS } from '@/config/theme';
import { initI18n } from '@/i18n/i18n';
import { CardDialog, Sheet } from '../layout/Sheet';
import { choose, confirm, DialogHost, hideToast, showMessage, toast, ToastProvider, useToast } from '.';
import { holdDialogs } from './dialog';
import { showBanner } from './shown';
import { setToastHandler } from './toast';

/**
 * The async function passes on what `change` returns, so a promise, like that of
 * `fireEvent.press`, is settled before `act` ends.
 */
const go = (change: () => void) => act(async () => change());
/**
 * Works only under fake timers. Inside `act`, what the timers change is rendered before the next
 * check.
 */
const wait = (ms: number) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));

/**
 * The first open modal, or undefined if there is none. Tests search inside it, or call its
 * `onRequestClose` as Android's back button does.
 */
const layer = () => screen.container.queryAll(({ type }) => type === 'Modal')[0];

/**
 * Shows one banner on mounting. `showToast` keeps its identity, because the provider's value is a
 * constant of its module; otherwise the effect would queue another banner after a render.
 */
function LiveNotice() {
  const { showToast } = useToast();
  useEffect(() => showToast('', 'En la garita'), [showToast]);
  return null;
}

beforeAll(() => initI18n('es'));

describe('toasts', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  // No renderer is mounted here, so toasts wait in a list that keeps three. The blank one is
  // dropped before it gets there, and the 42 then pushes out 'one'. A duration of -1 is not above
  // 0, so the default of 3000 applies.
  test('the last three wait for whoever shows them; what says nothing is no toast', () => {
    ['one', 'two', 'three'].forEach((message) => toast.info(message, { duration: -1 }));
    toast.success('  ');
    toast.error(42, { duration: 5000 });
    const show = jest.fn();
    // Registering hands over the waiting toasts at once. The second call unregisters the mock
    // again, so that it gets none of the later tests' toasts.
    setToastHandler(show)();
    expect(show.mock.calls.flat()).toEqual([
      { variant: 'info', message: 'two', duration: 3000 },
      { variant: 'info', message: 'three', duration: 3000 },
      { variant: 'error', message: '42', duration: 5000 },
    ]);
  });

  test('one replaces the other and stays for its own time, or until it is pressed', async () => {
    await render(<ToastProvider>{null}</ToastProvider>);
    await go(() => toast.info('Primero'));
    await wait(2900);
    await go(() => toast.error('Segundo', { duration: 5000 }));
    // The first toast's timer had 100 ms left when it was replaced. Had it kept running, it would
    // have hidden the second one long before this point, 4900 ms into its 5000.
    await wait(4900);
    expect(screen.queryByText('Primero')).toBeNull();
    expect(screen.getByLabelText('Error: Segundo')).toBeTruthy();
    await wait(500);
    expect(screen.queryByText('Segundo')).toBeNull();

    await go(() => toast.success('Tercero'));
    await fireEvent.press(screen.getByText('Tercero'));
    await wait(100);
    await go(() => toast.success('Cuarto')); // while the former one still fades
    // Long enough for the former fade to have ended: its end must not remove the toast that came
    // in between.
    await wait(500);
    expect(screen.getByText('Cuarto')).toBeTruthy();
  });

  test('banners that come at once follow each other, so that each can be read', async () => {
    await render(<ToastProvider>{null}</ToastProvider>);
    const isShown = (title: string) => screen.queryByText(title) !== null;
    await go(() => ['Aprobada', 'Rechazada', 'Sin respuesta'].forEach((title) => showBanner(title)));
    // The first banner has its 2000 ms to itself. At 1900 it is still there, and at 2400 the
    // second has replaced it.
    await wait(1900);
    expect([isShown('Aprobada'), isShown('Rechazada')]).toEqual([true, false]);
    await wait(500);
    expect([isShown('Aprobada'), isShown('Rechazada')]).toEqual([false, true]);
    await fireEvent.press(screen.getByText('Rechazada'));
    await fireEvent.press(screen.getByText('Sin respuesta')); // a double tap
    // The press showed this banner at once and started its time: 2000 ms at least, then 4000 more
    // as nothing else waits. So it is still there after 5900.
    await wait(5900);
    expect(isShown('Sin respuesta')).toBe(true);
    await go(() => showBanner('Otra')); // the last one was long enough there
    expect(isShown('Otra')).toBe(true);
    // 6000 ms on screen and 200 of fading out make 6200.
    await wait(6500);
    expect(isShown('Otra')).toBe(false);
  });

  test('while a sheet is open, it shows toasts and the banner itself', async () => {
    const app = (isOpen: boolean) => (
      <ToastProvider>
        <LiveNotice />
        <CardDialog visible={isOpen} title="Rechazar" onClose={jest.fn()} />
      </ToastProvider>
    );
    // The app's own area registers while the sheet is closed. The sheet's area then comes last in
    // the list, which makes it the topmost, and the banner already shown moves there.
    await render(app(false));
    await screen.rerender(app(true));
    await go(() => toast.success('Guardado'));
    const sheet = within(layer());
    ['Guardado', 'Notificación', 'En la garita'].forEach((text) => expect(sheet.getByText(text)).toBeTruthy());
  });
});

test('a sheet makes room for its own failures alone, not for what failed before it opened', async () => {
  const app = (isOpen: boolean) => (
    <ToastProvider>
      <Sheet visible={isOpen} title="Foto" onClose={jest.fn()} />
    </ToastProvider>
  );
  // The padding below the content of the first scroll view, where the sheet adds its room for a
  // toast.
  const room = () =>
    StyleSheet.flatten(screen.container.queryAll(({ type }) => type === 'RCTScrollView')[0].props.contentContainerStyle)
      .paddingBottom;
  await render(app(true));
  const usual = room();
  await screen.rerender(app(false));
  await go(() => toast.error('No se pudo guardar'));
  // Opening the sheet updates the store, and its readers look at the toast shown at that moment.
  // An error still on screen could then count as the sheet's own.
  await go(hideToast);
  await screen.rerender(app(true));
  expect(room()).toBe(usual);
  await go(() => toast.error('No se pudo subir'));
  expect(room()).toBeGreaterThan(usual);
});

describe("the system's dialog", () => {
  let alert: jest.SpiedFunction<typeof Alert.alert>;
  beforeEach(() => void (alert = jest.spyOn(Alert, 'alert').mockImplementation(() => undefined)));
  // Both helpers read the latest alert: its third argument holds the buttons, its fourth the
  // options with `onDismiss`.
  const buttons = () => alert.mock.lastCall![2]!;
  const press = (text: string) => buttons().find((button) => button.text === text)!.onPress!();
  const dismiss = () => alert.mock.lastCall![3]!.onDismiss!();

  const options = ['Ana', 'Eva'].map((text) => ({ text, value: text }));
  const withCancel = [...options, { text: 'Nadie', value: 'Nadie', style: 'cancel' as const }];
  const remove = { title: '¿Eliminar?', confirmText: 'Eliminar', destructive: true };

  // Each row has a name, the question, the buttons expected, the answer given and the result.
  // Dismissing gives the index -1, which `confirm` turns into false and `choose` into null.
  test.each([
    ['a message', () => showMessage('Listo'), ['Entendido'], dismiss, undefined],
    ['a yes', () => confirm(remove), ['Cancelar', 'Eliminar'], () => press('Eliminar'), true],
    ['a no', () => confirm(remove), ['Cancelar', 'Eliminar'], () => press('Cancelar'), false],
    ['a question left open', () => confirm(remove), ['Cancelar', 'Eliminar'], dismiss, false],
    ['a choice', () => choose({ title: '', options }), ['Ana', 'Eva', 'Cancelar'], () => press('Eva'), 'Eva'],
    ['none', () => choose({ title: '', options }), ['Ana', 'Eva', 'Cancelar'], () => press('Cancelar'), null],
    ['no none', () => choose({ title: '', options, cancelable: false }), ['Ana', 'Eva'], dismiss, null],
    [
      'its own none',
      () => choose({ title: '', options: withCancel }),
      ['Ana', 'Eva', 'Nadie'],
      () => press('Nadie'),
      null,
    ],
  ])('%s', async (_, ask, texts, answer, result) => {
    // Not awaited yet: the alert is already up when the call returns, but the promise stays open
    // until a button or a dismissal answers it.
    const answered = ask();
    expect(buttons().map(({ text }) => text)).toEqual(texts);
    answer();
    dismiss(); // Android tells of it after a press too
    expect(await answered).toBe(result);
  });
});

test('more than three buttons need the app’s own dialog: one at a time, back answers none', async () => {
  const options = ['A', 'B', 'C'].map((text) => ({ text, value: text }));
  await render(<DialogHost />);
  let answers: Promise<(string | null)[]>;
  // Three options and the added 'Cancelar' make four buttons. The answers are only collected here,
  // since awaiting them inside `go` would never end.
  await go(() => {
    answers = Promise.all(['Uno', 'Dos'].map((title) => choose({ title, options })));
  });
  expect(screen.queryByText('Dos')).toBeNull();
  await go(() => fireEvent.press(screen.getByRole('button', { name: 'C' })));
  expect(screen.getByText('Dos')).toBeTruthy();
  await go(() => layer().props.onRequestClose());
  expect(screen.queryByRole('button')).toBeNull();
  expect(await answers!).toEqual(['C', null]);
});

test('only the question that confirms fills its dangerous answer with red, not the menu before it', async () => {
  // A single destructive option gets no `primaryIndex`, so its text is red but its button isn't
  // filled. `confirm` always makes its second button the main one.
  const options = [{ text: 'Eliminar', value: 'remove', style: 'destructive' as const }];
  await render(<DialogHost />);
  holdDialogs(true); // else the system shows them
  await go(() => {
    void choose({ title: 'Rosa', options });
    void confirm({ title: '¿Eliminar?', confirmText: 'Eliminar', destructive: true });
  });
  // Where a dialog goes is decided when it is asked, so both questions stay in the host. Left on,
  // the hold would carry over to later tests.
  holdDialogs(false);
  const remove = () => screen.getByRole('button', { name: 'Eliminar' });
  expect(remove()).not.toHaveStyle({ backgroundColor: COLORS.danger });
  expect(screen.getByText('Eliminar')).toHaveStyle({ color: COLORS.danger });
  await go(() => fireEvent.press(remove()));
  expect(remove()).toHaveStyle({ backgroundColor: COLORS.danger });
});
