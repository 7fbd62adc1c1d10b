import { Pressable, StyleSheet, type ViewStyle } from 'react-native';
import type { ShrinkingPressableProps } from './ShrinkingPressable';
import { spokenHint } from './spokenHint';

/** Animated by CSS, which stays smooth while the page is busy with what the press has started. */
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
