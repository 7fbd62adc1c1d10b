import { Pressable, StyleSheet, type ViewStyle } from 'react-native';
import type { ShrinkingPressableProps } from './ShrinkingPressable';
import { spokenHint } from './spokenHint';

/** Browsers shrink it by themselves: a page that is busy with what the press does needn't draw each frame of it. */
export const ShrinkingPressable = ({ shrinkTo, style, accessibilityHint, ...rest }: ShrinkingPressableProps) => (
  <Pressable
    {...rest}
    {...spokenHint(accessibilityHint)}
    style={({ pressed }) => [styles.moving, pressed && { transform: [{ scale: shrinkTo }] }, style(pressed)]}
  />
);

const styles = StyleSheet.create({
  moving: { transitionProperty: 'transform', transitionDuration: '0.12s' } as ViewStyle,
});
