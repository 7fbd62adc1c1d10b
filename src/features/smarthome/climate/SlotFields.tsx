/*
 * Draws the editable slots of a weekly schedule from the form's `schedules` list. `SlotFields`
 * gives each entry its own `Slot` and offers a button that appends `newSlot()` while there are
 * fewer than `MOST_SLOTS`: with ten slots the button is gone. A slot is marked only once the
 * parent sets `checked`; from then on the mark follows `isSlot` at each render. `Slot` keeps no
 * values of its own: it edits and removes through the entry it is given.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { FieldRow } from '@/kit/fields/Fields';
import { TimeField } from '@/kit/fields/TimeField';
import type { FormEntry, FormPart } from '@/kit/forms/useForm';
import { isSlot, isTemp, MOST_SLOTS, newSlot, type ProgramValues, type SlotValues } from './programForm';
import { TempField } from './TempField';

const WEEK = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'] as const;
/**
 * The chips' order, with Sunday (0) last. The numbers also index `WEEK`, which must therefore
 * start with Sunday: 1 gives 'monday'.
 */
const MONDAY_FIRST = [1, 2, 3, 4, 5, 6, 0];

interface Props {
  form: FormPart<ProgramValues>;
  /** Marks the slots that can't be saved. */
  checked: boolean;
}

/** The schedule of an air conditioner: weekdays, hours and temperature of each slot. */
export function SlotFields({ form, checked }: Props) {
  const { t } = useTranslation('smarthome');
  const slots = form.entries('schedules');
  return (
    <>
      {slots.map((slot) => (
        <Slot key={slot.key} slot={slot} wrong={checked && !isSlot(slot.values)} />
      ))}
      {slots.length < MOST_SLOTS && (
        <Button
          title={t('climate.form.addBlock')}
          variant="outline"
          icon="plus"
          disabled={form.busy}
          onPress={() => form.add('schedules', newSlot())}
        />
      )}
      <Text style={styles.note}>{t('climate.form.scheduleNote')}</Text>
    </>
  );
}

/**
 * `memo` skips a slot while its entry and `wrong` stay the same, so it helps only where the form
 * hands out the same entry object again.
 */
const Slot = memo(function Slot({ slot, wrong }: { slot: FormEntry<SlotValues>; wrong: boolean }) {
  const { t } = useTranslation('smarthome');
  const { field, values } = slot;
  // Chips work with texts, the form with numbers. `value` and `onChange` are taken out of the
  // field's props to convert both ways: [1, 2] goes in as '1' and '2' and is stored as numbers
  // again.
  const { value: days, onChange, ...rest } = field('days');
  return (
    <View style={[styles.slot, wrong && styles.wrong]}>
      <ChoiceChips
        {...rest}
        multiple
        narrowest={34}
        value={days.map(String)}
        onChange={(chosen) => onChange(chosen.map(Number))}
        options={MONDAY_FIRST.map((day) => {
          // Two letters fit on a chip ('Lunes' becomes 'Lu'), so the full name is passed along to
          // be spoken.
          const name = t(`climate.form.days.${WEEK[day]}`);
          return { value: String(day), label: name.slice(0, 2), spoken: name };
        })}
      />
      <FieldRow narrowest={90}>
        <TimeField {...field('start')} label={t('climate.form.blockStart')} />
        <TimeField {...field('end')} label={t('climate.form.blockEnd')} />
        <TempField
          {...field('targetTemp')}
          label={t('climate.form.tempLabel')}
          wrong={wrong && !isTemp(values.targetTemp)}
        />
      </FieldRow>
      <Button
        title={t('climate.form.removeBlock')}
        variant="text"
        size="small"
        icon="trash"
        disabled={slot.busy}
        onPress={slot.remove}
        style={styles.remove}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  // The frame extends into the card's padding: three fields side by side need the width.
  slot: {
    gap: SPACING.md,
    marginHorizontal: -SPACING.sm,
    padding: SPACING.sm,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  wrong: { borderColor: COLORS.danger },
  remove: { alignSelf: 'flex-start' },
  note: TEXTS.small,
});
