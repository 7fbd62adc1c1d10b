/*
 * Drives the camera component without a real camera, by two ways in: `feedCode` hands a code
 * straight to the mounted component, and the mocked `CameraView` gives up the props it was
 * rendered with, so that a test can call its scan handler. The first test covers repeats and
 * pauses, the second which text of a scan is used, and the third the way from a refused permission
 * to the system's settings.
 */
import { Linking, Text } from 'react-native';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { CameraViewProps } from 'expo-camera';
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
  const { rerender, unmount } = await render(camera(true));
  // The children are drawn only once the device check and the permission have both been answered.
  await screen.findByText('Ingreso manual');
  await see('A');
  await see('A');
  await see('B');
  // While inactive, C is dropped without being remembered. B therefore still counts as the last
  // code, and is held back as a repeat once the camera is active again.
  await rerender(camera(false));
  await see('C');
  await rerender(camera(true));
  await see('B');

  // One millisecond past the 4000 for which a repeat is held back, so the same B counts as new.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 4001);
  await see('B');
  clock.mockRestore();
  await unmount();
  await see('D');
  // A once, B at first sight and B after the wait. C came while the screen was busy, and D after
  // unmounting, when no camera listens.
  expect(onCode.mock.calls.flat()).toEqual(['A', 'B', 'B']);
});

test('a code is taken as it was written, not as the phone sums it up', async () => {
  const camera = jest.spyOn(jest.requireMock('expo-camera'), 'CameraView');
  const onCode = jest.fn();
  await render(<CodeCamera {...texts} onCode={onCode} />);
  await waitFor(() => expect(camera).toHaveBeenCalled());
  const { onBarcodeScanned } = camera.mock.lastCall![0] as CameraViewProps;
  const at = { bounds: { origin: { x: 0, y: 0 }, size: { width: 0, height: 0 } }, cornerPoints: [] };
  // Here `raw` and `data` differ, and `raw` wins with its line breaks kept. The QR code after it
  // has no `raw`, so its `data` is used.
  onBarcodeScanned!({ ...at, type: 'pdf417', data: 'ESTE NORTE', raw: 'DAQX1\nDCSNORTE\nDACESTE' });
  onBarcodeScanned!({ ...at, type: 'qr', data: 'FV-1' });
  expect(onCode.mock.calls.map(([{ text }]) => text)).toEqual(['DAQX1\nDCSNORTE\nDACESTE', 'FV-1']);
});

test('the settings open only for a camera that the system refuses without asking', async () => {
  // The hook keeps giving this state, so the component takes the camera as refused for good in
  // both presses. What `ask` answers then decides alone whether the settings open.
  const refused = { status: 'denied', granted: false, canAskAgain: false };
  const ask = jest.fn().mockResolvedValue({ status: 'granted', granted: true, canAskAgain: true });
  jest.spyOn(jest.requireMock('expo-camera'), 'useCameraPermissions').mockReturnValue([refused, ask]);
  const openSettings = jest.spyOn(Linking, 'openSettings').mockResolvedValue();
  await render(<CodeCamera {...texts} onCode={() => undefined} />);
  const button = await screen.findByText('Permitir');
  const allow = () => act(async () => void (await fireEvent.press(button)));

  // Allowed "only this time" before: Android calls that refused too.
  await allow();
  expect(ask).toHaveBeenCalled();
  expect(openSettings).not.toHaveBeenCalled();

  // Now the answer to asking also says that the system won't ask again. Both conditions hold, and
  // the settings open.
  ask.mockResolvedValue(refused);
  await allow();
  expect(openSettings).toHaveBeenCalled();
});
