/*
 * Draws a pressable square around a single icon, in three sizes and four looks. The variant picks
 * the resting style, the pressed fill and the icon's fallback colour, each from a table of its
 * own; the size picks the square and the icon's size. Those tables have to keep the same keys,
 * since the props index them directly.
 */
import { isValidElement } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, RADIUS, SHADOWS } from '@/config/theme';
import { renderIcon, type IconSource } from './Icon';
import { TouchMargin } from './layout/TouchMargin';
import { ShrinkingPressable } from './ShrinkingPressable';
import { spokenPressed } from './spokenHint';

interface Props {
  /** An element keeps its own colour. */
  icon: IconSource;
  /**
   * Called without arguments: the press event is held back, so a function with optional parameters
   * can be passed as it is.
   */
  onPress: () => void;
  /** What the button does, for screen readers: an icon has no text. */
  accessibilityLabel: string;
  accessibilityHint?: string;
  /** For buttons that show and hide something: whether it is shown. */
  expanded?: boolean;
  variant?: 'default' | 'filled' | 'outlined' | 'ghost';
  size?: 'small' | 'medium' | 'large';
  /** The colour of the icon, and of the outlined variant's border. */
  color?: string;
  disabled?: boolean;
  /** For buttons that switch something on and off: whether it is on. */
  selected?: boolean;
  /**
   * Applied last, so it wins over size, variant, pressed fill and the disabled look.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * Holds for icons given as a name or component. A ready element is drawn untouched, in its own
 * size and colour.
 */
const ICON_SIZE = { small: 18, medium: 20, large: 26 };

export function IconButton({
  icon,
  onPress,
  accessibilityLabel,
  accessibilityHint,
  expanded,
  variant = 'default',
  size = 'medium',
  color,
  disabled = false,
  selected,
  style,
  testID,
}: Props) {
  // Used where no `color` is given. A filled button needs the contrasting colour, as its
  // background is the accent.
  const ownColor = { filled: COLORS.onAccent, outlined: COLORS.accent, default: COLORS.text, ghost: COLORS.text };
  return (
    <ShrinkingPressable
      shrinkTo={0.9}
      onPress={() => onPress()}
      disabled={disabled}
      hitSlop={8}
      android_ripple={{ color: COLORS.overlayLight, borderless: true }}
      role="button"
      aria-label={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      aria-expanded={expanded}
      aria-disabled={disabled}
      {...spokenPressed(selected)}
      testID={testID}
      style={(pressed) => [
        styles.button,
        sizes[size],
        variants[variant],
        variant === 'outlined' && color && { borderColor: color },
        pressed && pressedFills[variant],
        disabled && styles.disabled,
        style,
      ]}
    >
      <TouchMargin size={8} />
      {isValidElement(icon) ? icon : renderIcon(icon, color ?? ownColor[variant], ICON_SIZE[size])}
    </ShrinkingPressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.5 },
});

/**
 * `hitSlop` adds 8 on each side, so the small square of 36 takes touches over 52.
 */
const sizes = StyleSheet.create({
  small: { width: 36, height: 36, borderRadius: RADIUS.sm },
  medium: { width: 44, height: 44, borderRadius: RADIUS.md },
  large: { width: 56, height: 56, borderRadius: RADIUS.lg },
});

/**
 * Ghost stays as an empty entry because the variant is looked up here without a check.
 */
const variants = StyleSheet.create({
  default: { backgroundColor: COLORS.surfaceLight, borderWidth: 1, borderColor: COLORS.borderLight },
  filled: { backgroundColor: COLORS.accent, ...SHADOWS.small },
  outlined: { borderWidth: 1.5, borderColor: COLORS.accent },
  ghost: {},
});

/**
 * Listed after the variant's style, so only the background changes while pressed and a border
 * stays.
 */
const pressedFills = StyleSheet.create({
  default: { backgroundColor: COLORS.surfaceHighlight },
  filled: { backgroundColor: COLORS.accentPressed },
  outlined: { backgroundColor: COLORS.overlayAccent },
  ghost: { backgroundColor: COLORS.overlayAccent },
});
