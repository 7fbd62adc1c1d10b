/*
 * Draws a chip per option and holds no choice itself: a press hands the option's value to
 * `onChange`, and the highlight moves only once the parent passes that value back. The matching
 * chip also gets the ref by which an effect brings it into view.
 */
import { useEffect, useRef } from 'react';
import {
  ScrollView,
  StyleSheet,
  type ScrollViewInstance,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native';
import { SPACING } from '@/config/theme';
import { ChoiceChip } from '../fields/ChoiceChips';
import { showInStrip } from '../layout/scrolling';

interface Props<V> {
  /**
   * Values must also differ as strings, since String(value) is the key: 1 and '1' would clash.
   */
  options: readonly { value: V; label: string }[];
  value: V;
  onChange: (value: V) => void;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
}

/** Filters of which one is chosen, in a strip that scrolls sideways if it is too wide. */
export function FilterChips<V>(props: Props<V>) {
  const { options, value, onChange, accessibilityLabel, style, contentContainerStyle } = props;
  const strip = useRef<ScrollViewInstance>(null);
  const chosen = useRef<ViewInstance>(null);
  // The number of options counts as well, since the chosen chip may first appear when they arrive.
  // With no match `chosen` is null and the strip stays put.
  useEffect(() => {
    if (strip.current && chosen.current) showInStrip(strip.current, chosen.current);
  }, [value, options.length]);
  return (
    <ScrollView
      ref={strip}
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
          ref={option.value === value ? chosen : undefined}
          role="tab"
          label={option.label}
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
