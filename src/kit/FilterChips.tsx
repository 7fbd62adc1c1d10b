import { ScrollView, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { SPACING } from '../config/theme';
import { ChoiceChip } from './ChoiceChips';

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
});
