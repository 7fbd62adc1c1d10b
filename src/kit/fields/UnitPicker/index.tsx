/*
 * Shows the chosen unit or units in a form field and opens a sheet with a searchable list to
 * change them. The parent owns the choice: presses on rows and chips go through `toggle`, the
 * clear buttons go straight to `choose`, and `choose` calls `onChange` in the form that the single
 * or multiple mode expects. Inside, both modes work on one list of ids. An id whose unit isn't in
 * `units` still counts, but has no chip and no record.
 */
import { memo, useMemo, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Unit } from '@/api/records';
import { COLORS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button, WIDEST_BUTTON } from '../../Button';
import { Icon } from '../../Icon';
import { lineLimit } from '../../layout/letters';
import { Sheet } from '../../layout/Sheet';
import { formatUnit, sortUnits } from '../../values/units';
import { FieldFrame, fieldStyles, useHint, type FieldProps } from '../FieldFrame';
import { Chip } from './Chip';
import { UnitList, type Chosen } from './UnitList';

export { Chip } from './Chip';

/**
 * `value` and `onChange` are left out because their types depend on `multiple`; the two interfaces
 * below add them.
 */
interface CommonProps extends Omit<FieldProps<never>, 'value' | 'onChange'> {
  units: readonly Unit[];
  placeholder?: string;
  /** True while the units are being loaded. */
  loading?: boolean;
  /** The sheet's title. */
  title?: string;
  /** Units that can't be chosen here. */
  excludeIds?: readonly string[];
  /** A unit's text in the field and in the list. */
  formatLabel?: (unit: Unit) => string;
}
interface SingleProps {
  multiple?: false;
  value?: string | null;
  onChange: (id: string | null, unit: Unit | null) => void;
  /**
   * If it isn't given, the field can be cleared unless it is required.
   */
  allowClear?: boolean;
}
interface MultipleProps {
  multiple: true;
  value: readonly string[];
  /** How many units can be chosen; without it, or with 0, any number. */
  max?: number;
  /**
   * `units` can be shorter than `ids`, since an id without a known unit brings no record.
   */
  onChange: (ids: string[], units: Unit[]) => void;
}
/**
 * `multiple` tells the two forms apart: after a check of `props.multiple`, TypeScript knows which
 * `onChange` it has. That is why the component keeps `props` whole.
 */
export type UnitPickerProps = CommonProps & (SingleProps | MultipleProps);

/** The form field for one unit of the building, or several. */
export const UnitPicker = memo(function UnitPicker(props: UnitPickerProps) {
  const { units, value, label, placeholder, error, help, required = false, disabled = false, loading = false } = props;
  const { excludeIds, formatLabel = formatUnit, title, ref, style, testID } = props;
  const multiple = !!props.multiple;
  const { t } = useTranslation('components');
  const [open, setOpen] = useState(false);
  const { id, hint } = useHint(error, help ?? t('unitPicker.openHint'));

  // 'a' becomes ['a']; null, undefined and the empty text become []. Without the memo, a single
  // choice would be a new array in each render, and the list would build its set of chosen ids
  // again.
  const ids = useMemo(() => (typeof value === 'string' ? [value].filter(Boolean) : (value ?? [])), [value]);
  // Made from all units, not only the available ones, so a chosen unit that is excluded keeps its
  // name and chip.
  const byId = useMemo(() => new Map(units.map((unit) => [unit._id, unit])), [units]);
  // Keeps the order of the ids and drops the unknown ones: ['c', 'gone'] gives only the record of
  // `c`.
  const recordsOf = (some: readonly string[]) => some.flatMap((id) => byId.get(id) ?? []);
  const available = useMemo(() => {
    const excluded = new Set(excludeIds);
    // With nothing excluded the same array is passed on, so the list has no reason to sort again.
    return excluded.size ? units.filter((unit) => !excluded.has(unit._id)) : units;
  }, [units, excludeIds]);

  // A unit without any details can still be chosen.
  const rowLabel = (unit: Unit) => formatLabel(unit) || t('unitPicker.label');
  // Chips stand in unit order, while `ids` keeps the order in which they were picked.
  const chips: Chosen[] = sortUnits(recordsOf(ids)).map((unit) => {
    const text = rowLabel(unit);
    return { unit, label: text, text: formatUnit(unit, 'short') || text };
  });
  const enabled = !disabled && !loading;
  // Undefined while there is room, and also if `max` is missing or 0. Otherwise it is the maximum
  // itself, which the list shows in its message. A value that already holds too many counts as
  // well: 3 ids with a `max` of 2 give 2.
  const reached = props.multiple && props.max && ids.length >= props.max ? props.max : undefined;

  // The field changes only when the parent passes the new value back. For a single unit, an empty
  // list becomes null for both the id and the record.
  const choose = (next: string[]) => {
    if (props.multiple) props.onChange(next, recordsOf(next));
    else props.onChange(next[0] ?? null, recordsOf(next)[0] ?? null);
  };
  // In single mode any press closes the sheet, but only another unit is reported. In multiple mode
  // the sheet stays open, and a new unit goes to the end. Taking out is checked before the limit,
  // so it still works at the maximum.
  const toggle = (unit: Unit) => {
    if (!multiple) {
      setOpen(false);
      if (!ids.includes(unit._id)) choose([unit._id]);
    } else if (ids.includes(unit._id)) choose(ids.filter((id) => id !== unit._id));
    else if (!reached) choose([...ids, unit._id]);
  };

  // Loading comes first, as the units that would name the choice may not be there yet. One known
  // choice is shown by its text; several, or one whose unit is unknown, by their number.
  const fieldText = loading
    ? t('unitPicker.loading')
    : ids.length === 0
      ? placeholder || t(multiple ? 'unitPicker.placeholderMultiple' : 'unitPicker.placeholder')
      : ids.length === 1 && chips[0]
        ? chips[0].label
        : t('unitPicker.selected', { count: ids.length });
  // Several units are cleared in the sheet instead. An `allowClear` from the caller wins over
  // `required`, whether it is true or false.
  const clearable = !props.multiple && (props.allowClear ?? !required) && ids.length > 0 && enabled;

  // The clear button stands beside the opening button, not inside it, so that clearing doesn't
  // open the sheet and screen readers find two buttons.
  return (
    <FieldFrame label={label} required={required} error={error} help={help} id={id} style={style}>
      <View style={[fieldStyles.box, styles.box, !!error && fieldStyles.error, !enabled && styles.disabled]}>
        <Pressable
          ref={ref}
          onPress={() => setOpen(true)}
          disabled={!enabled}
          role="button"
          aria-label={[label || t('unitPicker.label'), required && t('input.required'), fieldText]
            .filter(Boolean)
            .join(', ')}
          {...hint}
          aria-disabled={!enabled}
          aria-expanded={open}
          testID={testID}
          style={styles.field}
        >
          <Text
            numberOfLines={lineLimit(2)}
            style={[fieldStyles.value, (loading || !ids.length) && fieldStyles.placeholder]}
          >
            {fieldText}
          </Text>
          {!clearable && <Icon name="chevron-down" size={18} color={COLORS.textSecondary} />}
        </Pressable>
        {clearable && (
          <Pressable role="button" aria-label={t('unitPicker.clear')} onPress={() => choose([])} style={styles.clear}>
            <Icon name="x" size={18} color={COLORS.textSecondary} />
          </Pressable>
        )}
      </View>
      {multiple && chips.length > 0 && (
        <View style={styles.chips}>
          {chips.map(({ unit, text, label: name }) => (
            <Chip
              key={unit._id}
              text={text}
              removeLabel={t('unitPicker.remove', { unit: name })}
              onRemove={enabled ? () => toggle(unit) : undefined}
            />
          ))}
        </View>
      )}

      <Sheet
        visible={open}
        onClose={() => setOpen(false)}
        title={title || label || t(multiple ? 'unitPicker.titleMultiple' : 'unitPicker.title')}
        tall
        scroll={false}
        footer={
          multiple && (
            <View style={styles.footer}>
              {ids.length > 0 && <Button variant="ghost" title={t('unitPicker.clearAll')} onPress={() => choose([])} />}
              <Button
                title={ids.length ? t('unitPicker.doneCount', { count: ids.length }) : t('unitPicker.done')}
                onPress={() => setOpen(false)}
                style={styles.done}
              />
            </View>
          )
        }
      >
        <UnitList
          units={available}
          multiple={multiple}
          ids={ids}
          reached={reached}
          chips={chips}
          labelOf={rowLabel}
          onPress={toggle}
        />
      </Sheet>
    </FieldFrame>
  );
});

/**
 * `box` takes away the padding and `field` brings its own, so that a press near the edge still
 * lands on the button.
 */
const styles = StyleSheet.create({
  box: { paddingHorizontal: 0, paddingVertical: 0, gap: 0 },
  disabled: { opacity: 0.6 },
  field: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    minHeight: 56,
    paddingVertical: SPACING.sm,
    paddingHorizontal: SPACING.lg,
  },
  clear: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm, marginTop: SPACING.sm },
  footer: { flexDirection: 'row', justifyContent: 'center', gap: SPACING.sm },
  done: { flex: 1, maxWidth: WIDEST_BUTTON },
});
