import { Pressable, ScrollView, StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '../config/theme';

interface ChipProps {
  label: string;
  selected: boolean;
  onPress: () => void;
  /** What it is among its neighbours: one of several views, or one of several answers. */
  role: 'tab' | 'radio';
}

/** One choice among several that stand side by side. */
export const ChoiceChip = ({ label, selected, onPress, role }: ChipProps) => (
  <Pressable
    role={role}
    aria-selected={role === 'tab' ? selected : undefined}
    aria-checked={role === 'radio' ? selected : undefined}
    onPress={onPress}
    style={[styles.chip, selected && styles.selected]}
  >
    <Text numberOfLines={1} style={[styles.label, selected && styles.selectedLabel]}>
      {label}
    </Text>
  </Pressable>
);

interface Props<V> {
  options: readonly { value: V; label: string }[];
  value: V;
  onChange: (value: V) => void;
  accessibilityLabel?: string;
  /** What the labels count, "Todas (6)", isn't there yet: they are drawn without it. */
  counting?: boolean;
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
}

/** Filters of which one holds, in a strip that scrolls when it is too wide. */
export function FilterChips<V>(props: Props<V>) {
  const { options, value, onChange, accessibilityLabel, counting, style, contentContainerStyle } = props;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      role="tablist"
      aria-label={accessibilityLabel}
      style={[styles.strip, style]}
      contentContainerStyle={[styles.chips, contentContainerStyle]}
    >
      {options.map((option) => (
        <ChoiceChip
          key={String(option.value)}
          role="tab"
          label={counting ? option.label.replace(/ \(\d+\)$/, '') : option.label}
          selected={option.value === value}
          onPress={() => onChange(option.value)}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0 },
  chips: { gap: SPACING.sm, paddingVertical: 2 },
  chip: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: SPACING.lg,
    borderRadius: RADIUS.full,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  selected: { borderColor: COLORS.accent, backgroundColor: COLORS.accent },
  label: { fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.textSecondary },
  selectedLabel: { color: COLORS.onAccent },
});
