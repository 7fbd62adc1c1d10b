/*
 * Draws a dashed tile with an icon and a title that works as a button. While `loading`, a spinner
 * takes the icon's place and presses are blocked, but the tile keeps its full opacity unless it is
 * also disabled.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import type { ButtonProps } from '../Button';
import { Icon, type IconName } from '../Icon';

interface Props extends Pick<ButtonProps, 'title' | 'accessibilityLabel' | 'loading' | 'disabled' | 'onPress'> {
  icon: IconName;
  /**
   * A minimum for both sides, not a fixed size: a long title or large letters make the tile grow
   * instead of being cut off.
   */
  size?: number;
  /**
   * Turns the dashed border to the danger colour; `wrong` has to follow `tile` in the style list
   * to win.
   */
  isWrong: boolean;
}

/** A button that adds a file, of the same size as the `FileTile`s before it. */
export const AddTile = ({ icon, title, accessibilityLabel, loading, disabled, onPress, size = 96, isWrong }: Props) => (
  <Pressable
    role="button"
    aria-label={accessibilityLabel ?? title}
    aria-busy={loading}
    aria-disabled={disabled || loading}
    disabled={disabled || loading}
    onPress={onPress}
    style={({ pressed }) => [
      styles.tile,
      { minWidth: size, minHeight: size },
      isWrong && styles.wrong,
      (pressed || disabled) && styles.faint,
    ]}
  >
    {loading ? <ActivityIndicator color={COLORS.accent} /> : <Icon name={icon} size={26} color={COLORS.accent} />}
    <Text style={styles.title}>{title}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: SPACING.xs,
    maxWidth: '100%',
    padding: SPACING.xs,
    borderRadius: RADIUS.md,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: COLORS.accentDark,
  },
  wrong: { borderColor: COLORS.danger },
  faint: { opacity: 0.5 },
  title: { fontFamily: FONTS.medium, fontSize: 12, color: COLORS.textAccent, textAlign: 'center' },
});
