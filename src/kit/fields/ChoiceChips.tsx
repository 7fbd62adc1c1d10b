import { memo, type Ref } from 'react';
import { Pressable, StyleSheet, Text, type ViewInstance } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { Icon } from '../Icon';
import { letterRoom } from '../layout/letters';
import type { FieldProps } from './FieldFrame';
import { FieldGroup } from './FieldGroup';
import { radioStop } from './radios';

interface ChipProps {
  label: string;
  /** The name for screen readers, if the label alone says too little. */
  spoken?: string;
  selected: boolean;
  onPress: () => void;
  /** 'tab' switches between views, 'radio' is one answer of several, 'checkbox' one of which several can be chosen. */
  role: 'tab' | 'radio' | 'checkbox';
  disabled?: boolean;
  /** For radios: see `radioStop`. */
  tabIndex?: 0 | -1;
  /** The colour while it is chosen, instead of the accent. */
  color?: string;
  /** A dashed border while it isn't chosen. A legend has to explain it. */
  dashed?: boolean;
  /** Adds a tick while it is chosen. */
  ticked?: boolean;
  /** Makes it as wide as its neighbours in the row, but not narrower than this. */
  narrowest?: number;
  ref?: Ref<ViewInstance>;
}

/** One of several choices side by side. */
export const ChoiceChip = ({
  label,
  spoken,
  selected,
  role,
  disabled,
  tabIndex = 0,
  color,
  dashed,
  ticked,
  narrowest,
  ...rest
}: ChipProps) => (
  <Pressable
    {...rest}
    role={role}
    aria-label={spoken}
    aria-selected={role === 'tab' ? selected : undefined}
    aria-checked={role === 'tab' ? undefined : selected}
    aria-disabled={disabled}
    disabled={disabled}
    tabIndex={tabIndex}
    style={[
      styles.chip,
      narrowest !== undefined && [styles.even, { flexBasis: letterRoom(narrowest) }],
      dashed && styles.dashed,
      selected && styles.selected,
      selected && !!color && { borderColor: color, backgroundColor: color },
      disabled && styles.disabled,
    ]}
  >
    {ticked && selected && <Icon name="check" size={16} color={COLORS.onAccent} />}
    <Text style={[styles.label, selected && styles.selectedLabel]}>{label}</Text>
  </Pressable>
);

interface Common<V> extends Omit<FieldProps<never>, 'value' | 'onChange'> {
  options: readonly { value: V; label: string; spoken?: string; color?: string; dashed?: boolean }[];
  /** See `ChoiceChip`. */
  ticked?: boolean;
  /** For short labels: makes all chips of a row equally wide, but not narrower than this. */
  narrowest?: number;
}
interface One<V> {
  multiple?: false;
  value: V | null | undefined;
  onChange: (value: V) => void;
  /** A second press on the chosen one clears the field: its value is the empty text then. */
  clearable?: '' extends V ? boolean : never;
}
interface Several<V> {
  multiple: true;
  /** In the order in which they were chosen. */
  value: readonly V[];
  onChange: (values: V[]) => void;
}

/** A field for choosing one or several of a few options, which are all visible. */
function ChoiceChipsOf<V extends string>(props: Common<V> & (One<V> | Several<V>)) {
  const { options, disabled, ticked, narrowest, ...field } = props;
  const chosen = props.multiple
    ? props.value
    : options.filter(({ value }) => value === props.value).map(({ value }) => value);
  const tabIndexOf = radioStop(
    options.map(({ value }) => value),
    chosen[0],
  );
  const press = (value: V) => {
    const isChosen = chosen.includes(value);
    if (props.multiple) props.onChange(isChosen ? chosen.filter((each) => each !== value) : [...chosen, value]);
    else if (!isChosen) props.onChange(value);
    else if (props.clearable) props.onChange('' as V);
  };
  return (
    <FieldGroup
      {...field}
      role={props.multiple ? 'group' : 'radiogroup'}
      layout={[styles.chips, narrowest !== undefined && styles.close]}
    >
      {options.map(({ value, label, spoken, color, dashed }) => (
        <ChoiceChip
          key={value}
          role={props.multiple ? 'checkbox' : 'radio'}
          label={label}
          spoken={spoken}
          color={color}
          dashed={dashed}
          ticked={ticked}
          narrowest={narrowest}
          selected={chosen.includes(value)}
          disabled={disabled}
          tabIndex={props.multiple ? 0 : tabIndexOf(value)}
          onPress={() => press(value)}
        />
      ))}
    </FieldGroup>
  );
}
export const ChoiceChips = memo(ChoiceChipsOf) as typeof ChoiceChipsOf; // `memo` would lose the options' type

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  close: { columnGap: SPACING.xs },
  chip: {
    maxWidth: '100%',
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: SPACING.xs,
    paddingHorizontal: SPACING.lg,
    paddingVertical: SPACING.xs,
    borderRadius: RADIUS.xxl,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  even: { flexGrow: 1, paddingHorizontal: 0 },
  dashed: { borderStyle: 'dashed', borderColor: COLORS.warning },
  selected: { borderStyle: 'solid', borderColor: COLORS.accent, backgroundColor: COLORS.accent },
  disabled: { opacity: 0.5 },
  label: { flexShrink: 1, fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.textSecondary },
  selectedLabel: { color: COLORS.onAccent },
});
