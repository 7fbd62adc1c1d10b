import { ActivityIndicator, StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { renderIcon, type IconSource } from './Icon';
import { ShrinkingPressable } from './ShrinkingPressable';

/** `danger` leads to the question whose answer takes something away, `destructive` is that answer. */
export type ButtonVariant = 'primary' | 'secondary' | 'outline' | 'ghost' | 'danger' | 'destructive' | 'text';
type ButtonSize = 'small' | 'medium' | 'large';

export interface ButtonProps {
  title: string;
  onPress: () => void;
  variant?: ButtonVariant;
  size?: ButtonSize;
  /** The colour of text and border, for pages that aren't dark. */
  color?: string;
  /** Shows a spinner instead of the content, and disables the button. */
  loading?: boolean;
  disabled?: boolean;
  /** Looks disabled, but a press tells what is still missing. */
  premature?: boolean;
  fullWidth?: boolean;
  /** For one of a few answers of which a press sends one at once. Wrap them in a view with the role "radiogroup". */
  checked?: boolean;
  style?: StyleProp<ViewStyle>;
  icon?: IconSource;
  iconPosition?: 'left' | 'right';
  testID?: string;
  accessibilityLabel?: string;
  accessibilityHint?: string;
}

/** Keeps buttons from getting as wide as a page on a computer. */
export const WIDEST_BUTTON = 400;

/** The colour of a variant's text, icon and spinner. */
export function getContentColor(variant: string): string {
  if (variant === 'primary') return COLORS.onAccent;
  if (variant === 'danger') return COLORS.danger;
  if (variant === 'destructive') return COLORS.textInverse;
  if (variant === 'outline') return COLORS.accent;
  if (variant === 'ghost' || variant === 'text') return COLORS.textAccent;
  return COLORS.text;
}

export function Button({
  title,
  onPress,
  variant = 'primary',
  size = 'medium',
  color = getContentColor(variant),
  loading = false,
  disabled = false,
  premature = false,
  fullWidth = false,
  checked,
  style,
  icon,
  iconPosition = 'left',
  testID,
  accessibilityLabel,
  accessibilityHint,
}: ButtonProps) {
  const inactive = disabled || loading;
  const drawnIcon = renderIcon(icon, color, size === 'small' ? 18 : 20);

  return (
    <ShrinkingPressable
      shrinkTo={0.97}
      onPress={() => onPress()}
      disabled={inactive}
      android_ripple={variant === 'text' ? undefined : { color: COLORS.overlayLight, borderless: false }}
      role={checked === undefined ? 'button' : 'radio'}
      aria-checked={checked}
      aria-label={accessibilityLabel ?? title}
      accessibilityHint={accessibilityHint}
      aria-disabled={inactive || premature}
      aria-busy={loading}
      testID={testID}
      style={(pressed) => [
        styles.base,
        sizes[size],
        variants[variant],
        variant === 'outline' && { borderColor: color },
        pressed && pressedFills[variant],
        fullWidth && styles.fullWidth,
        (inactive || premature) && { opacity: loading ? 0.7 : 0.5 },
        style,
      ]}
    >
      {loading ? (
        <ActivityIndicator aria-hidden color={color} />
      ) : (
        <>
          {iconPosition === 'left' && drawnIcon}
          {/* Centred, a second line would leave a gap beside the icon. */}
          <Text style={[styles.label, icon && { textAlign: iconPosition }, labels[size], { color }]}>{title}</Text>
          {iconPosition === 'right' && drawnIcon}
        </>
      )}
    </ShrinkingPressable>
  );
}

const styles = StyleSheet.create({
  base: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: SPACING.sm,
    borderRadius: RADIUS.lg,
    overflow: 'hidden',
    maxWidth: '100%', // otherwise a long title would push it out of a row that wraps
  },
  fullWidth: { width: '100%', maxWidth: WIDEST_BUTTON, alignSelf: 'center', paddingHorizontal: SPACING.lg },
  label: { textAlign: 'center', flexShrink: 1, minWidth: 0 }, // also a long address stays on its button
});

const sizes = StyleSheet.create({
  small: { paddingVertical: SPACING.sm + 2, paddingHorizontal: SPACING.lg, minHeight: 44 },
  medium: { paddingVertical: SPACING.md + 2, paddingHorizontal: SPACING.xl, minHeight: 48 },
  large: { paddingVertical: SPACING.lg + 2, paddingHorizontal: SPACING.xxl, minHeight: 56 },
});

const labels = StyleSheet.create({
  small: { fontSize: 14, fontFamily: FONTS.semiBold },
  medium: { fontSize: 16, fontFamily: FONTS.semiBold },
  large: { fontSize: 18, fontFamily: FONTS.bold },
});

const variants = StyleSheet.create({
  primary: { backgroundColor: COLORS.accent },
  secondary: { backgroundColor: COLORS.surfaceLight, borderWidth: 1, borderColor: COLORS.borderAccent },
  outline: { borderWidth: 1.5, borderColor: COLORS.accent },
  ghost: {},
  danger: {},
  destructive: { backgroundColor: COLORS.danger },
  text: { paddingVertical: SPACING.sm, paddingHorizontal: SPACING.md, minHeight: 44 },
});

const pressedFills = StyleSheet.create({
  primary: { backgroundColor: COLORS.accentPressed },
  secondary: { backgroundColor: COLORS.surfaceHighlight },
  outline: { backgroundColor: COLORS.overlayAccent },
  ghost: { backgroundColor: COLORS.overlayAccent },
  danger: { backgroundColor: withAlpha(COLORS.danger, 0.08) },
  destructive: { backgroundColor: COLORS.dangerHover },
  text: { backgroundColor: COLORS.overlayAccent },
});
