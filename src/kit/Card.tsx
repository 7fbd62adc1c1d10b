import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, RADIUS, SHADOWS, SPACING } from '@/config/theme';
import { Heading } from './Heading';
import { ShrinkingPressable } from './ShrinkingPressable';

interface Props {
  children?: ReactNode;
  title?: string;
  /** The space between the children; setting it also makes the padding smaller, as a `title` does. */
  gap?: number;
  /** "interactive" and "elevated" are raised: for a card that is pressed itself, and for one that holds buttons. */
  variant?: 'default' | 'elevated' | 'outlined' | 'interactive';
  /** Makes the whole card a button. */
  onPress?: () => void;
  noPadding?: boolean;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  /** For cards with `onPress`. */
  accessibilityHint?: string;
  /** For cards that a press expands and collapses: whether it is expanded. */
  expanded?: boolean;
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
      <View accessible={!!accessibilityLabel} aria-label={accessibilityLabel} style={[look, style]}>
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
  // Rows and pictures without padding would cover the round corners.
  clipped: { overflow: 'hidden' },
  default: { backgroundColor: COLORS.surface, borderColor: COLORS.borderLight },
  elevated: { backgroundColor: COLORS.surfaceLight, borderColor: COLORS.borderLight, ...SHADOWS.medium },
  outlined: { backgroundColor: COLORS.surface, borderColor: COLORS.border },
  interactive: { backgroundColor: COLORS.surfaceLight, borderColor: COLORS.border, ...SHADOWS.small },
  interactivePressed: { backgroundColor: COLORS.surfaceHighlight, borderColor: COLORS.borderAccent },
});
