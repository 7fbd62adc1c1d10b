/*
 * Checks what a screen wrapped in `lazy` shows when its code can't be loaded or breaks while
 * rendering, and what is logged. `console.error` is silenced before each test and its calls are
 * read instead.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { initI18n } from '@/i18n/i18n';
import { lazy } from './lazy';

beforeAll(() => initI18n('es'));

let logged: jest.SpiedFunction<typeof console.error>;
beforeEach(() => void (logged = jest.spyOn(console, 'error').mockImplementation(() => undefined)));

const bug = new TypeError('Cannot read properties of null');
/**
 * The name sets this failure apart: it brings the advice about the connection and isn't logged,
 * while the `TypeError` is.
 */
const unfetched = Object.assign(new Error('Loading module /12.js failed.'), { name: 'AsyncRequireError' });
test.each([
  ['that could not be fetched', unfetched, 'Revisa tu conexión e inténtalo de nuevo.', []],
  ['that throws while it is loaded', bug, 'Intenta de nuevo.', [[bug]]],
])("a screen's code %s", async (_what, failure, said, written) => {
  const Screen = lazy<object>(() => Promise.reject(failure));
  await render(<Screen />);
  await screen.findByText(said);
  expect(logged.mock.calls).toEqual(written);
});

test('a screen that breaks says so in its own place, and can be tried again', async () => {
  // Lives outside the component, so that the retry renders the same code with another outcome.
  let broken = true;
  const Broken = lazy(async () => ({
    default: () => {
      if (broken) throw bug;
      return <Text>The screen</Text>;
    },
  }));
  await render(
    <>
      <Broken />
      <Text>The tabs</Text>
    </>,
  );
  const retry = await screen.findByText('Reintentar');
  // The sibling is still there, so the failure was caught within the screen.
  screen.getByText('The tabs');
  screen.getByText('Intenta de nuevo.');
  expect(logged).toHaveBeenCalledWith(expect.any(String), expect.stringContaining('LazyScreen'));
  broken = false;
  await fireEvent.press(retry);
  await screen.findByText('The screen');
});
