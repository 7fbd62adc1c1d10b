import { useEffect } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { FilePart } from '@/api/multipart';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { pickFiles, type Notice } from '../files/pickFiles';
import { useLatest } from '../useLatest';

export interface TakePhotoProps {
  onPhoto: (photo: FilePart) => void;
  /** The person thought better of it, or there is no photo to be had; why has been told then. */
  onCancel: () => void;
  /** Said until the camera is there. */
  opening: string;
  refused: Notice;
  failed: Notice;
  /** Lights the live picture; a phone's own camera has its flash. */
  torch?: boolean;
}

/**
 * Takes one photo, for a step that can't do without: the phone's camera opens by itself. A browser opens none without a
 * press, so there the picture is live, with a button. What comes after this was taken off the screen is dropped.
 */
export function TakePhoto({ opening, ...props }: TakePhotoProps) {
  const latest = useLatest(props);
  useEffect(() => {
    let isWanted = true;
    const { refused, failed } = latest.current;
    void pickFiles({ from: 'camera', refused, failed }).then(([photo]) => {
      if (!isWanted) return;
      if (photo) latest.current.onPhoto(photo);
      else latest.current.onCancel();
    });
    return () => void (isWanted = false);
  }, [latest]);
  return (
    <View style={styles.place}>
      <ActivityIndicator color={COLORS.accent} size="large" />
      <Text style={styles.text}>{opening}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', gap: SPACING.md, padding: SPACING.lg },
  text: { ...TEXTS.quiet, textAlign: 'center' },
});
