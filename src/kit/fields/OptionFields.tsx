/*
 * Draws one text input per form entry, with a button below them to add another. It keeps no state:
 * texts and removal come from each entry, adding is left to the caller, and the rows change once
 * new `options` are passed in. With three options each row has a remove button; with two, none
 * has.
 */
import type { Ref } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { SPACING } from '@/config/theme';
import { Button } from '../Button';
import type { FormEntry } from '../forms/useForm';
import { RemoveButton } from '../RemoveButton';
import { FieldFrame } from './FieldFrame';
import { Input } from './Input';

interface Props {
  label: string;
  /**
   * An entry's `key` must stay the same between renders, or its input would be mounted anew and
   * lose the focus. The numbers do shift: without the 2nd option, the 3rd is counted as 2.
   */
  options: readonly FormEntry<{ label: string }>[];
  /** Each field's placeholder, and its name for screen readers; counted from 1. */
  nameOf: (number: number) => string;
  removeLabel: (number: number) => string;
  addLabel: string;
  onAdd: () => void;
  /**
   * About the list as a whole; it appears below the add button.
   */
  error?: string;
  disabled?: boolean;
  /**
   * Leads to the line that holds the error, not to an input.
   */
  ref?: Ref<ViewInstance>;
}

/** A vote needs at least two options. */
const FEWEST = 2;

/**
 * The answers that people choose from in a vote:
 * `<OptionFields {...form.field('options')} options={form.entries('options')} onAdd={…} … />`.
 */
export const OptionFields = ({ label, options, nameOf, removeLabel, addLabel, onAdd, error, disabled, ref }: Props) => (
  <FieldFrame ref={ref} error={error} label={label} required>
    <View style={styles.options}>
      {options.map((option, at) => (
        <View key={option.key} style={styles.option}>
          <View style={styles.field}>
            <Input
              {...option.field('label')}
              placeholder={nameOf(at + 1)}
              accessibilityLabel={nameOf(at + 1)}
              autoCapitalize="sentences"
            />
          </View>
          {options.length > FEWEST && (
            <RemoveButton
              quiet
              accessibilityLabel={removeLabel(at + 1)}
              disabled={disabled}
              onPress={option.remove}
              style={styles.remove}
            />
          )}
        </View>
      ))}
    </View>
    <Button
      title={addLabel}
      icon="plus"
      variant="text"
      size="small"
      disabled={disabled}
      onPress={onAdd}
      style={styles.add}
    />
  </FieldFrame>
);

/**
 * `field` takes the width that is left, so it fills the row when there is no remove button.
 */
const styles = StyleSheet.create({
  options: { gap: SPACING.sm },
  option: { flexDirection: 'row', gap: SPACING.xs },
  field: { flex: 1 },
  remove: { marginTop: 7 }, // level with what is typed, also above an error
  add: { alignSelf: 'flex-start', marginLeft: -SPACING.md },
});
