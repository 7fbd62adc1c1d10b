import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { CameraView, useCameraPermissions } from 'expo-camera';
import type { FilePart } from '@/api/multipart';
import { logFailure } from '@/config/log';
import { SPACING, TEXTS } from '@/config/theme';
import { toFilePart } from '../files/file';
import { tell, tellRefusal, type Notice } from '../files/pickFiles';
import { useIsInFront } from '../layout/focus';
import { DOUBLE_TAP } from '../useDoubleTapGuard';
import { useLatest } from '../useLatest';
import { Shutter, type CameraState } from './Shutter';

export interface TakePhotoProps {
  onPhoto: (photo: FilePart) => void;
  /** Called when no photo can be taken; the person has been told why by then. */
  onCancel: () => void;
  /** Shown until the camera is ready. */
  opening: string;
  refused: Notice;
  failed: Notice;
  torch?: boolean;
}

/**
 * Takes one photo, with a camera within the app. While the phone's own camera app is open, Android may close this app
 * if memory is short, and all steps before the photo would be lost. A photo that comes after unmounting is ignored.
 */
export function TakePhoto({ opening, torch = false, ...props }: TakePhotoProps) {
  const inFront = useIsInFront();
  const [, ask] = useCameraPermissions();
  const latest = useLatest({ ...props, ask });
  const isWanted = useRef(true);
  const [isAllowed, setAllowed] = useState(false);

  const giveUp = useLatest((error: Error) => {
    logFailure('Error launching camera:', error);
    if (!isWanted.current) return;
    tell(latest.current.failed);
    latest.current.onCancel();
  });
  useEffect(() => {
    isWanted.current = true;
    latest.current.ask().then(
      ({ granted, canAskAgain }) => {
        if (!isWanted.current) return;
        if (granted) return setAllowed(true);
        void tellRefusal({ from: 'camera', refused: latest.current.refused }, !canAskAgain);
        latest.current.onCancel();
      },
      (error: Error) => giveUp.current(error),
    );
    return () => void (isWanted.current = false);
  }, [giveUp, latest]);

  return (
    <View style={styles.place}>
      {isAllowed && inFront ? (
        <LiveCamera
          opening={opening}
          torch={torch}
          onPhoto={(photo) => isWanted.current && latest.current.onPhoto(photo)}
          onFailure={(error) => giveUp.current(error)}
        />
      ) : (
        <Text style={styles.text}>{opening}</Text>
      )}
    </View>
  );
}

/** Sharp enough to read a gauge. All that a newer camera sees would take more memory than some phones have. */
const PICTURE_SIZE = '2560x1920';

interface LiveCameraProps {
  opening: string;
  torch: boolean;
  onPhoto: (photo: FilePart) => void;
  onFailure: (error: Error) => void;
}

function LiveCamera({ opening, torch, onPhoto, onFailure }: LiveCameraProps) {
  const { height } = useWindowDimensions();
  const camera = useRef<CameraView>(null);
  const [state, setState] = useState<CameraState>('opening');

  const take = async () => {
    setState('taking');
    try {
      const [{ uri }] = await Promise.all([
        camera.current!.takePictureAsync({ quality: 0.7 }),
        // The second touch of a double tap would press what comes here next.
        new Promise((resolve) => setTimeout(resolve, DOUBLE_TAP)),
      ]);
      onPhoto(toFilePart({ uri, type: 'image/jpeg' }));
    } catch (error) {
      // Unmounting the camera makes its photo fail: then there is nothing to report.
      if (camera.current) onFailure(error as Error);
    }
  };

  return (
    <>
      <CameraView
        ref={camera}
        facing="back"
        ratio="4:3"
        pictureSize={PICTURE_SIZE}
        enableTorch={torch}
        flash="auto" // rounds are walked at night, too
        // Called again when the person comes back from another app.
        onCameraReady={() => setState((was) => (was === 'opening' ? 'live' : was))}
        onMountError={({ message }) => onFailure(new Error(message))}
        style={[styles.picture, { height: height * 0.45 }]}
      />
      <Shutter state={state} opening={opening} onPress={take} />
    </>
  );
}

const styles = StyleSheet.create({
  place: { alignSelf: 'stretch', alignItems: 'center', gap: SPACING.md },
  picture: { maxWidth: '100%', aspectRatio: 3 / 4 },
  text: { ...TEXTS.quiet, textAlign: 'center' },
});
