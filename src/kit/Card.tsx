import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, RADIUS, SHADOWS, SPACING } from '@/config/theme';
import { Heading } from './Heading';
import { ShrinkingPressable } from './ShrinkingPressable';

interface Props {
  children?: ReactNode;
  title?: string;
  /** Keeps the parts of its content this far apart, and its edge nearer to them. A title does so too. */
  gap?: number;
  /** What opens something is raised: "interactive" as a whole, "elevated" where buttons of its own stand on it. */
  variant?: 'default' | 'elevated' | 'outlined' | 'interactive';
  /** Makes the whole card a button. */
  onPress?: () => void;
  noPadding?: boolean;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  /** For cards with `onPress`. */
  accessibilityHint?: string;
  /** Whether it shows all of itself, where a press opens and closes it. */
  expanded?: boolean;
  testID?: string;
}

/** The surface on which content sits. */
export function Card({
  children,
  title,
  gap = title ? SPACING.md : undefined,
  variant = 'default',
  onPress,
  noPadding = false,
  style,
  accessibilityLabel,
  accessibilityHint,
  expanded,
  testID,
}: Props) {
  const look = [
    styles.card,
    styles[variant],
    noPadding ? styles.clipped : gap ? [styles.column, { gap }] : styles.padded,
  ];
  const content = (
    <>
      {!!title && <Heading>{title}</Heading>}
      {children}
    </>
  );
  if (!onPress && variant !== 'interactive') {
    return (
      <View accessible={!!accessibilityLabel} aria-label={accessibilityLabel} testID={testID} style={[look, style]}>
        {content}
      </View>
    );
  }
  return (
    <ShrinkingPressable
      shrinkTo={0.98}
      role={onPress && 'button'}
      aria-label={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      aria-expanded={expanded}
      testID={testID}
      onPress={() => onPress?.()}
      android_ripple={{ color: COLORS.overlayLight, borderless: false }}
      style={(pressed) => [look, variant === 'interactive' && pressed && styles.interactivePressed, style]}
    >
      {content}
    </ShrinkingPressable>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: RADIUS.lg, borderWidth: 1 },
  padded: { padding: SPACING.xl },
  column: { padding: SPACING.lg },
  // Rows and pictures reach into its round corners.
  clipped: { overflow: 'hidden' },
  default: { backgroundColor: COLORS.surface, borderColor: COLORS.borderLight },
  elevated: { backgroundColor: COLORS.surfaceLight, borderColor: COLORS.borderLight, ...SHADOWS.medium },
  outlined: { backgroundColor: COLORS.surface, borderColor: COLORS.border },
  interactive: { backgroundColor: COLORS.surfaceLight, borderColor: COLORS.border, ...SHADOWS.small },
  interactivePressed: { backgroundColor: COLORS.surfaceHighlight, borderColor: COLORS.borderAccent },
});
