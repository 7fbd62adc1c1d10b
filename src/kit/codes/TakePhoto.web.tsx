/*
 * Shows the camera's live picture and hands one frame of it to the caller as a JPEG. Mounting
 * requests the camera and puts its stream into the video element; the first loaded frame moves the
 * state from 'opening' to 'live', and a press of the shutter captures what the video shows. A
 * failure to open or to capture ends in `giveUp`. Unmounting clears `isWanted` and stops the
 * tracks, so a late result calls neither `onPhoto` nor `onCancel`.
 */
import { useEffect, useRef, useState, type CSSProperties } from 'react';
import { StyleSheet, View } from 'react-native';
import { logFailure } from '@/config/log';
import { COLORS, RADIUS, SPACING } from '@/config/theme';
import { tell, tellRefusal } from '../files/pickFiles';
import { useLatest } from '../useLatest';
import { Shutter, type CameraState } from './Shutter';
import type { TakePhotoProps } from './TakePhoto';

/** Left to itself, a browser gives 640 × 480, on which nobody reads a gauge. */
const SHARP = { facingMode: 'environment', width: { ideal: 1920 }, height: { ideal: 1080 } };
/**
 * Being `async`, it turns a missing `mediaDevices`, as on a page without HTTPS, into a rejection
 * that the effect handles, not an exception thrown inside it.
 */
const openCamera = async () => navigator.mediaDevices.getUserMedia({ video: SHARP });

/** Not every camera has a lamp. */
const lightUp = (camera: MediaStream) =>
  camera
    .getVideoTracks()[0]
    .applyConstraints({ advanced: [{ torch: true } as MediaTrackConstraintSet] })
    .catch(() => undefined);

async function capture(video: HTMLVideoElement) {
  const canvas = Object.assign(document.createElement('canvas'), {
    width: video.videoWidth,
    height: video.videoHeight,
  });
  canvas.getContext('2d')!.drawImage(video, 0, 0);
  const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.7));
  // `toBlob` reports failure with null, for example for a canvas of 0 × 0 pixels.
  if (!picture) throw new Error('The browser made no picture');
  return { uri: URL.createObjectURL(picture), name: 'photo.jpg', type: 'image/jpeg' };
}

/** In browsers, the photo is a frame of the live picture. */
export function TakePhoto({ opening, ...props }: TakePhotoProps) {
  const latest = useLatest(props);
  const video = useRef<HTMLVideoElement>(null);
  const isWanted = useRef(true);
  const [state, setState] = useState<CameraState>('opening');

  const giveUp = (error: Error) => {
    logFailure('Error launching camera:', error);
    if (!isWanted.current) return;
    const { refused, failed } = latest.current;
    // Dismissing and blocking share the name NotAllowedError, so only the message tells them
    // apart.
    const isDismissed = error.message === 'Permission dismissed'; // the browser asks again
    if (error.name === 'NotAllowedError') void tellRefusal({ from: 'camera', refused }, !isDismissed);
    else tell(failed);
    latest.current.onCancel();
  };
  // `giveUp` is new with each render. As a dependency of the effect, it would stop and reopen the
  // camera each time.
  const fail = useLatest(giveUp);
  useEffect(() => {
    // The cleanup may have set this to false: React's strict mode runs effects twice in
    // development.
    isWanted.current = true;
    const camera = openCamera();
    camera.then(
      (live) => {
        if (video.current) video.current.srcObject = live;
        if (latest.current.torch) void lightUp(live);
      },
      (error: Error) => fail.current(error),
    );
    return () => {
      isWanted.current = false;
      // The camera may open only after unmounting, so the cleanup waits for the promise before it
      // stops the tracks.
      camera.then(
        (live) => live.getTracks().forEach((track) => track.stop()),
        () => undefined,
      );
    };
  }, [fail, latest]);

  const take = async () => {
    setState('taking');
    try {
      const photo = await capture(video.current!);
      if (isWanted.current) latest.current.onPhoto(photo);
    } catch (error) {
      giveUp(error as Error);
    }
  };

  return (
    <View style={styles.place}>
      <video ref={video} autoPlay playsInline muted onLoadedData={() => setState('live')} style={picture} />
      <Shutter state={state} opening={opening} onPress={take} />
    </View>
  );
}

const picture: CSSProperties = {
  width: '100%',
  maxHeight: '45vh',
  borderRadius: RADIUS.lg,
  backgroundColor: COLORS.surface,
  objectFit: 'contain',
};
const styles = StyleSheet.create({
  place: { alignSelf: 'stretch', alignItems: 'center', gap: SPACING.md },
});
