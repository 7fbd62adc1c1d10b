import { useState, type ReactNode } from 'react';
import { Animated, Pressable, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, RADIUS, SHADOWS, SPACING } from '../config/theme';
import { usePressScale } from './pressScale';

interface Props {
  children?: ReactNode;
  variant?: 'default' | 'elevated' | 'outlined' | 'interactive';
  /** Makes the whole card a button. */
  onPress?: () => void;
  noPadding?: boolean;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  /** For cards with `onPress`. */
  accessibilityHint?: string;
  testID?: string;
}

/** The surface on which content sits. */
export function Card(props: Props) {
  const { children, variant = 'default', onPress, noPadding = false, style, accessibilityLabel, testID } = props;
  if (onPress || variant === 'interactive') return <PressableCard {...props} />;
  return (
    <View
      aria-label={accessibilityLabel}
      testID={testID}
      style={[styles.card, styles[variant], !noPadding && styles.padded, style]}
    >
      {children}
    </View>
  );
}

const AnimatedPressable = Animated.createAnimatedComponent(Pressable);

function PressableCard({
  children,
  variant = 'default',
  onPress,
  noPadding,
  style,
  accessibilityLabel,
  accessibilityHint,
  testID,
}: Props) {
  const [pressed, setPressed] = useState(false);
  const scale = usePressScale(0.98);
  return (
    <AnimatedPressable
      role={onPress && 'button'}
      aria-label={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      testID={testID}
      onPress={() => onPress?.()}
      onPressIn={() => {
        setPressed(true);
        scale.onPressIn();
      }}
      onPressOut={() => {
        setPressed(false);
        scale.onPressOut();
      }}
      android_ripple={{ color: COLORS.overlayLight, borderless: false }}
      style={[
        styles.card,
        styles[variant],
        variant === 'interactive' && pressed && styles.interactivePressed,
        !noPadding && styles.padded,
        scale.style,
        style,
      ]}
    >
      {children}
    </AnimatedPressable>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: RADIUS.lg, borderWidth: 1 },
  padded: { padding: SPACING.xl },
  default: { backgroundColor: COLORS.surface, borderColor: COLORS.borderLight },
  elevated: { backgroundColor: COLORS.surfaceLight, borderColor: COLORS.borderLight, ...SHADOWS.medium },
  outlined: { backgroundColor: COLORS.surface, borderColor: COLORS.border },
  interactive: { backgroundColor: COLORS.surfaceLight, borderColor: COLORS.border, ...SHADOWS.small },
  interactivePressed: { backgroundColor: COLORS.surfaceHighlight, borderColor: COLORS.borderAccent },
});
