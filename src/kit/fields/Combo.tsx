/*
 * A form field that looks like a text box and opens a scrolling list of radio options in a layer
 * over the screen. It keeps only whether the list is open; the value belongs to the caller. A
 * press on an option closes the layer and reports the value through `onChange`, and the box shows
 * the new label once the caller passes that value back.
 */
import { memo, useState } from 'react';
import {
  Platform,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewInstance,
} from 'react-native';
import { COLORS, FONTS, RADIUS, SHADOWS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '../Icon';
import { Backdrop, Layer } from '../layout/Layer';
import { lineLimit } from '../layout/letters';
import { fieldA11yLabel, FieldFrame, fieldStyles, useHint, type FieldProps } from './FieldFrame';

interface Props<V extends string> extends Omit<FieldProps<V>, 'value'> {
  value: V | null | undefined;
  /**
   * Values also serve as React keys and are matched with `===`, so they have to be unique.
   */
  options: readonly { value: V; label: string }[];
  placeholder?: string;
}

/**
 * Both the least height of an option and the unit in which the list's height is counted. The two
 * have to agree, or the list no longer ends in the middle of a row.
 */
const ROW = 48;
/** A long list ends in the middle of a row: people see that there are more. */
const listHeight = (window: number) => (Math.floor((window * 0.65) / ROW) + 0.5) * ROW;

/** In browsers, the chosen option gets the focus, and is scrolled into view by that. */
const startHere = (option: ViewInstance | null) => void (Platform.OS === 'web' && option?.focus());

/** A field for choosing one of many options, from a list that opens over the screen. */
function ComboField<V extends string>(props: Props<V>) {
  const {
    label,
    value,
    options,
    placeholder,
    onChange,
    error,
    help,
    required,
    disabled = false,
    ref,
    style,
    testID,
  } = props;
  const { t } = useTranslation();
  const [open, setOpen] = useState(false);
  const { id, hint } = useHint(error, help);
  const close = () => setOpen(false);
  // A value that is not among the options counts as none: the placeholder appears, in its own
  // style, and no row is ticked.
  const chosen = options.find((option) => option.value === value);
  const shown = chosen?.label ?? placeholder ?? '';
  // Names the button, the layer and the list alike for screen readers; the visible label serves if
  // there is no special one.
  const name = props.accessibilityLabel ?? label;

  return (
    <FieldFrame label={label} required={required} error={error} help={help} id={id} style={style}>
      <Pressable
        ref={ref}
        onPress={() => setOpen(true)}
        disabled={disabled}
        role="button"
        aria-label={fieldA11yLabel(name, required, shown, t('field.requiredHint'))}
        aria-expanded={open}
        aria-disabled={disabled}
        {...hint}
        testID={testID}
        style={[
          fieldStyles.box,
          open && fieldStyles.focused,
          !!error && fieldStyles.error,
          disabled && fieldStyles.disabled,
        ]}
      >
        <Text numberOfLines={lineLimit(2)} style={[fieldStyles.value, !chosen && fieldStyles.placeholder]}>
          {shown}
        </Text>
        <Icon name="chevron-down" size={18} color={COLORS.textSecondary} />
      </Pressable>

      <Layer visible={open} onClose={close} label={name}>
        <View style={styles.screen}>
          <Backdrop onPress={close} style={styles.backdrop} />
          <View style={styles.card}>
            <Options
              name={name}
              value={value}
              options={options}
              onChoose={(option) => {
                close();
                // Also runs for the option that is already chosen, so the caller can get its
                // current value again.
                onChange(option);
              }}
            />
          </View>
        </View>
      </Layer>
    </FieldFrame>
  );
}
/**
 * Rendering is skipped only while all props keep their identity. An `options` array or an
 * `onChange` built anew by the form each time undoes that.
 */
export const Combo = memo(ComboField) as typeof ComboField; // `memo` would lose the options' type

interface OptionsProps<V extends string> extends Pick<Props<V>, 'value' | 'options'> {
  name: string | undefined;
  onChoose: (value: V) => void;
}

/** A component of its own, so that it only renders while the list is open: a form may have hundreds of long lists. */
function Options<V extends string>({ name, value, options, onChoose }: OptionsProps<V>) {
  // Follows the window when it is resized or turned. At a height of 800, 65% is 520, which holds
  // 10 whole rows; 10.5 rows make 504. The `SPACING.sm` added below makes up for the padding above
  // the first row, so the cut stays in the middle of one.
  const { height } = useWindowDimensions();
  return (
    <ScrollView
      role="radiogroup"
      aria-label={name}
      contentContainerStyle={styles.options}
      style={{ maxHeight: listHeight(height) + SPACING.sm }}
    >
      {options.map((option) => {
        const selected = option.value === value;
        // `startHere` is one constant function, so React calls it when the chosen row appears and
        // not on each render, which would pull the focus back. On removal it gets null, hence its
        // `?.`.
        return (
          <Pressable
            key={option.value}
            ref={selected ? startHere : undefined}
            role="radio"
            aria-checked={selected}
            onPress={() => onChoose(option.value)}
            style={({ pressed }) => [styles.option, pressed && styles.pressed]}
          >
            <Text style={[styles.optionText, selected && styles.selected]}>{option.label}</Text>
            {selected && <Icon name="check" size={18} color={COLORS.accent} />}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

/**
 * Rows have a least height, not a fixed one, so a long label can wrap. `overflow` keeps a pressed
 * row's background inside the card's round corners.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: SPACING.xl },
  backdrop: { backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  card: {
    width: '100%',
    maxWidth: 480,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
    overflow: 'hidden',
    ...SHADOWS.large,
  },
  options: { paddingVertical: SPACING.sm },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.md,
    minHeight: ROW,
    paddingHorizontal: SPACING.lg,
    paddingVertical: SPACING.sm,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  optionText: { flex: 1, fontFamily: FONTS.medium, fontSize: 15, color: COLORS.text },
  selected: { fontFamily: FONTS.semiBold, color: COLORS.accent },
});
