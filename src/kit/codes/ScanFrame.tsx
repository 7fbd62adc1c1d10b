/*
 * Draws four corner brackets over a square of the given size and puts the children inside it. The
 * constants stand below the component, which works because they are read when it renders, after
 * the module has loaded.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { COLORS, RADIUS } from '@/config/theme';

/** Where to hold a code before the camera. It guides the eye only: codes are read anywhere in the picture. */
export const ScanFrame = ({ size, children }: { size: number; children?: ReactNode }) => (
  <View style={{ width: size, height: size, maxWidth: '100%' }}>
    {CORNERS.map((corner, index) => (
      <View key={index} style={[styles.corner, corner]} />
    ))}
    {children}
  </View>
);

const WIDTH = 4;
/**
 * Each entry pins a box to one corner and gives width to the two borders that meet there. The
 * other two stay at zero, so an L is seen, not a square.
 */
const CORNERS = [
  { top: 0, left: 0, borderTopWidth: WIDTH, borderLeftWidth: WIDTH, borderTopLeftRadius: RADIUS.lg },
  { top: 0, right: 0, borderTopWidth: WIDTH, borderRightWidth: WIDTH, borderTopRightRadius: RADIUS.lg },
  { bottom: 0, left: 0, borderBottomWidth: WIDTH, borderLeftWidth: WIDTH, borderBottomLeftRadius: RADIUS.lg },
  { bottom: 0, right: 0, borderBottomWidth: WIDTH, borderRightWidth: WIDTH, borderBottomRightRadius: RADIUS.lg },
];
const styles = StyleSheet.create({
  corner: { position: 'absolute', width: 40, height: 40, borderColor: COLORS.accent },
});
