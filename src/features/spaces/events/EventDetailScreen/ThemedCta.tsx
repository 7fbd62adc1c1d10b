/*
 * Draws a full-width button whose background, gradient, glow and lettering come from the cta part
 * of the theme. While an action runs, a spinner takes the place of the title. It keeps no state of
 * its own: the caller says through loading and disabled what it may do.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { WIDEST_BUTTON } from '@/kit/Button';
import { GradientFill } from '@/kit/GradientFill';
import type { EventTheme } from '../styles';

interface Props {
  theme: EventTheme;
  title: string;
  onPress: () => void;
  /**
   * Loading also blocks presses, so a caller needn't set disabled as well to prevent a second one.
   */
  loading?: boolean;
  disabled?: boolean;
}

/** The main button of an event, in the colours of its style. */
export function ThemedCta({ theme: { cta }, title, onPress, loading = false, disabled = false }: Props) {
  // One value feeds the disabled prop, the aria state and the fading, so what is seen, announced
  // and possible can't differ. The aria-label stays on the button because the title isn't rendered
  // while the spinner turns.
  const inactive = disabled || loading;
  return (
    <Pressable
      role="button"
      aria-label={title}
      aria-disabled={inactive}
      aria-busy={loading}
      disabled={inactive}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: cta.bg },
        cta.gradient && styles.glowing,
        pressed && styles.pressed,
        inactive && styles.inactive,
      ]}
    >
      {cta.gradient && (
        <GradientFill
          direction="horizontal"
          stops={cta.gradient.map((color, offset) => ({ offset, color }))}
          style={styles.gradient}
        />
      )}
      {loading ? (
        <ActivityIndicator aria-hidden color={cta.text} />
      ) : (
        <Text
          style={[
            styles.title,
            { color: cta.text },
            cta.font && { fontFamily: cta.font, fontSize: cta.size, letterSpacing: 1.2 },
          ]}
        >
          {title}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * `glowing` and `gradient` apply just where the theme has gradient colours; the index of a colour
 * is its offset, so two colours lie at 0 and 1. The gradient repeats the button's radius of 14 to
 * end at the same corners. A theme's own font replaces the family, size and letter spacing of
 * `title`.
 */
const styles = StyleSheet.create({
  button: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: WIDEST_BUTTON,
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    padding: SPACING.sm,
    borderRadius: 14,
  },
  glowing: { boxShadow: '0 0 14px rgba(99, 102, 241, 0.55)' },
  gradient: { borderRadius: 14, overflow: 'hidden' },
  pressed: { opacity: 0.85 },
  inactive: { opacity: 0.55 },
  title: { fontFamily: FONTS.extraBold, fontSize: 15, letterSpacing: 0.2, textAlign: 'center' },
});
