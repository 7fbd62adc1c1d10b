/*
 * Runs the photo step through its two ways to fail, a refused permission and a camera that doesn't
 * start. Both must end alike: one message to the person, and one call to `onCancel`.
 */
import { render, screen, waitFor } from '@testing-library/react-native';
import type { CameraViewProps } from 'expo-camera';
import { initI18n } from '@/i18n/i18n';
import { toast } from '../feedback';
import { TakePhoto } from './TakePhoto';

// The button is looked up by its Spanish name below, so the texts must be loaded first.
beforeAll(() => void initI18n('es'));

test.each([
  ['the person refuses', 'Permite la cámara.'],
  ['another app holds', 'No se pudo abrir la cámara.'],
])('a camera that %s leads to a message, and the step is cancelled', async (why, told) => {
  const camera = jest.requireMock<{ useCameraPermissions: () => unknown; CameraView: unknown }>('expo-camera');
  const granted = why !== 'the person refuses';
  // The component ignores the first item, the known permission, and goes by what asking returns.
  jest.spyOn(camera, 'useCameraPermissions').mockReturnValue([null, async () => ({ granted, canAskAgain: true })]);
  const view = jest.spyOn(camera as { CameraView: (props: CameraViewProps) => null }, 'CameraView');
  // Draws nothing and never reports that it is ready, so the shutter stays in its opening state.
  // The spy still records the props.
  view.mockReturnValue(null);
  jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  const error = jest.spyOn(toast, 'error').mockImplementation(() => undefined);
  const onCancel = jest.fn();
  const texts = { opening: '…', refused: 'Permite la cámara.', failed: 'No se pudo abrir la cámara.' };
  await render(<TakePhoto {...texts} onPhoto={jest.fn()} onCancel={onCancel} />);
  if (granted) {
    expect(await screen.findByRole('button', { name: 'Tomar foto' })).toBeDisabled(); // without a picture there is no photo
    // Plays the system's part: the camera was allowed but could not start.
    view.mock.lastCall![0].onMountError!({ message: 'in use' });
  }
  await waitFor(() => expect(onCancel).toHaveBeenCalledTimes(1));
  expect(error.mock.calls).toEqual([[told]]);
});
