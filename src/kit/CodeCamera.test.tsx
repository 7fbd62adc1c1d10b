/*
 * Feeds made-up codes into a rendered `CodeCamera` through `feedCode`, so scanning is checked
 * without a real camera, and then checks the way out when permission is denied.
 */
import { Linking, Text } from 'react-native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { CodeCamera, feedCode } from './CodeCamera';

const texts = { waiting: '…', access: { title: 'Cámara', message: 'Para leer', action: 'Permitir' } };
const see = (text: string) => act(() => feedCode({ type: 'qr', text }));

test('a code held before the camera is reported once, and none while the screen is busy', async () => {
  const onCode = jest.fn();
  const camera = (active: boolean) => (
    <CodeCamera {...texts} active={active} onCode={({ text }) => onCode(text)}>
      <Text>Ingreso manual</Text>
    </CodeCamera>
  );
  const { rerender, unmount } = render(camera(true));
  await screen.findByText('Ingreso manual');
  see('A');
  see('A');
  see('B');
  rerender(camera(false));
  see('C');
  rerender(camera(true));
  // B was the last code reported before the pause, so becoming active again must not report it a
  // second time.
  see('B');

  // With the clock 4001 ms ahead, the same B counts as a new scan: it is the second B in the
  // expected list.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 4001);
  see('B');
  clock.mockRestore();
  unmount();
  see('D');
  expect(onCode.mock.calls.flat()).toEqual(['A', 'B', 'B']);
});

test('a camera refused for good is allowed in the settings, since the system asks no more', async () => {
  // The hook's result holds no request function, so the press can only lead to the settings.
  const refused = { status: 'denied', granted: false, canAskAgain: false };
  jest.spyOn(jest.requireMock('expo-camera'), 'useCameraPermissions').mockReturnValue([refused]);
  const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue();
  render(<CodeCamera {...texts} onCode={() => undefined} />);
  fireEvent.press(await screen.findByText('Permitir'));
  expect(openSettings).toHaveBeenCalled();
});
