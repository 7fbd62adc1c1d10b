/*
 * Draws a round button over the screen's lower right corner, or a pill if it has a label. Its
 * place is worked out at each render from the safe area and from the tab bar's height, which comes
 * through context. The calculation is a function of its own, exported with the size.
 */
import { useContext } from 'react';
import { Pressable, StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COLORS, FONTS, RADIUS, SHADOWS, SPACING } from '@/config/theme';
import { renderIcon, type IconSource } from '../Icon';
import { TabBarHeight } from './bottomEdge';
import { areHuge } from './letters';

/**
 * Height and least width alike, so a button with only an icon is a circle; a label can widen it
 * but not make it higher.
 */
export const FAB_SIZE = 56;

/** The button's distance from the bottom. A tab bar, whose height is undefined outside the tabs, covers the inset. */
export const getFabBottom = (tabBarHeight: number | undefined, bottomInset: number) =>
  SPACING.lg + (tabBarHeight === undefined ? bottomInset : 0);

interface Props {
  /**
   * Called without the press event, so a handler with optional parameters doesn't receive it by
   * accident.
   */
  onPress: () => void;
  accessibilityLabel: string;
  icon?: IconSource;
  /**
   * An empty string counts as no label. If `areHuge()` is true, a label is shown without the icon.
   */
  label?: string;
  disabled?: boolean;
  /**
   * Applied last, so it can override the position and the colours for pressed and disabled.
   */
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The main action of a list, floating above it. */
export function FAB({ onPress, accessibilityLabel, icon = 'plus', label, disabled = false, style, testID }: Props) {
  const insets = useSafeAreaInsets();
  // With a bottom inset of 34, this is `SPACING.lg` + 34 outside the tabs and just `SPACING.lg`
  // within them. A height of 0 still counts as a tab bar.
  const bottom = getFabBottom(useContext(TabBarHeight), insets.bottom);
  return (
    <Pressable
      onPress={() => onPress()}
      disabled={disabled}
      android_ripple={{ color: COLORS.overlayLight, borderless: false }}
      role="button"
      aria-label={accessibilityLabel}
      aria-disabled={disabled}
      testID={testID}
      style={({ pressed }) => [
        styles.button,
        !!label && styles.pill,
        { right: SPACING.lg + insets.right, bottom },
        pressed && styles.pressed,
        disabled && styles.disabled,
        style,
      ]}
    >
      {!(label && areHuge()) && renderIcon(icon, COLORS.onAccent, 24)}
      {!!label && (
        <Text numberOfLines={1} style={styles.label}>
          {label}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    minWidth: FAB_SIZE,
    height: FAB_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: SPACING.sm,
    borderRadius: RADIUS.full,
    backgroundColor: COLORS.accent,
    overflow: 'hidden',
    ...SHADOWS.medium,
  },
  pill: { paddingHorizontal: SPACING.xl, maxWidth: '90%' },
  pressed: { backgroundColor: COLORS.accentPressed },
  disabled: { opacity: 0.5 },
  label: { flexShrink: 1, fontFamily: FONTS.semiBold, fontSize: 16, color: COLORS.onAccent },
});
