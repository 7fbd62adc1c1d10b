/*
 * Checks that an error thrown while a lazy screen renders is caught within that screen, and that a
 * retry renders it again.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { initI18n } from '@/i18n/i18n';
import { lazy } from './lazy';

beforeAll(() => initI18n('es'));

test('a screen that breaks says so in its own place, and can be tried again', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => undefined); // React reports it there as well
  let broken = true;
  const Broken = lazy(async () => ({
    default: () => {
      if (broken) throw new TypeError('Cannot read properties of null');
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
  screen.getByText('The tabs');
  // Must change before the press: the retry renders the component again, which would throw once
  // more.
  broken = false;
  await fireEvent.press(retry);
  await screen.findByText('The screen');
});
