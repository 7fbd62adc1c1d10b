import { Pressable, ScrollView, StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '../config/theme';

interface Props<V> {
  options: readonly { value: V; label: string }[];
  value: V;
  onChange: (value: V) => void;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
}

/** Filters of which one holds, in a strip that scrolls when it is too wide. */
export function FilterChips<V>(props: Props<V>) {
  const { options, value, onChange, accessibilityLabel, style, contentContainerStyle } = props;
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
      {options.map((option) => {
        const selected = option.value === value;
        return (
          <Pressable
            key={String(option.value)}
            role="tab"
            aria-selected={selected}
            onPress={() => onChange(option.value)}
            style={[styles.chip, selected && styles.selected]}
          >
            <Text numberOfLines={1} style={[styles.label, selected && styles.selectedLabel]}>
              {option.label}
            </Text>
          </Pressable>
        );
      })}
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
