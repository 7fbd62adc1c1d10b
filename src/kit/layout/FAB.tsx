import { Pressable, StyleSheet, Text } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COLORS, FONTS, RADIUS, SHADOWS, SPACING } from '@/config/theme';
import { Icon } from '../Icon';
import { useBottomEdge } from './bottomEdge';

const SIZE = 56;

interface Props {
  onPress: () => void;
  accessibilityLabel: string;
  label?: string;
}

/** The main action of a list, floating above it. */
export function FAB({ onPress, accessibilityLabel, label }: Props) {
  const insets = useSafeAreaInsets();
  const { inset } = useBottomEdge();
  return (
    <Pressable
      onPress={() => onPress()}
      android_ripple={{ color: COLORS.overlayLight, borderless: false }}
      role="button"
      aria-label={accessibilityLabel}
      style={({ pressed }) => [
        styles.button,
        !!label && styles.pill,
        { right: SPACING.lg + insets.right, bottom: SPACING.lg + inset },
        pressed && styles.pressed,
      ]}
    >
      <Icon name="plus" color={COLORS.onAccent} size={24} />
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
    minWidth: SIZE,
    height: SIZE,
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
  label: { flexShrink: 1, fontFamily: FONTS.semiBold, fontSize: 16, color: COLORS.onAccent },
});
