/*
 * Shows one row per weekday of an area's schedule: a switch for open or closed, and two time
 * fields while the day is open. `ScheduleFields` gets the rows from the form, and each `Day` reads
 * and changes its values through its own `field`. `isNew` chooses the wording for a new area and
 * allows the note about closing on the next day.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FieldError } from '@/kit/fields/FieldFrame';
import { FieldRow } from '@/kit/fields/Fields';
import { Toggle } from '@/kit/fields/SwitchRow';
import { TimeField } from '@/kit/fields/TimeField';
import type { FormEntry, FormPart } from '@/kit/forms/useForm';
import { closesNextDay, isTime, type DayRow, type SpaceFormValues } from './values';

/** When an area opens and closes, Monday first. The error of a day is that of its `openTime`. */
export const ScheduleFields = ({ form, isNew }: { form: FormPart<SpaceFormValues>; isNew?: boolean }) =>
  form.entries('schedule').map((day) => <Day key={day.key} day={day} isNew={isNew} />);

/**
 * The memo spares a day the render only while the form hands it the same `day` object, so a
 * changed row redraws without the others.
 */
const Day = memo(function Day({ day: { field, values }, isNew }: { day: FormEntry<DayRow>; isNew?: boolean }) {
  const { t } = useTranslation('adminUsers');
  const { isOpen } = values;
  const name = t(`days.${values.day}`);
  // The error is taken out of the opening field's props and goes to the `FieldError` below the
  // row, since it is about the whole day.
  const { error, ...opening } = field('openTime');
  const timeField = (label: string, { value, ...rest }: typeof opening) => {
    // A stored "8:00" isn't a time the picker can show, so the field looks empty; the form's own
    // value stays until another is picked.
    const time = isTime(value) ? value : '';
    const spoken = isNew ? `${label}, ${name}` : [name, label, time || '--:--'].join(', ');
    return <TimeField {...rest} value={time} label={label} accessibilityLabel={spoken} />;
  };
  return (
    <View style={styles.day}>
      <View style={styles.head}>
        <Text style={styles.name}>{name}</Text>
        <Toggle {...field('isOpen')} label={t('spaceForm.dayOpenA11y', { day: name })} />
      </View>
      {isOpen ? (
        <FieldRow>
          {timeField(t('spaceForm.openLabel'), opening)}
          {timeField(t('spaceForm.closeLabel'), field('closeTime'))}
        </FieldRow>
      ) : (
        <Text style={styles.note}>{t(isNew ? 'spaceForm.createForm.closed' : 'spaceForm.closedDay')}</Text>
      )}
      <FieldError error={error} />
      {isNew && isOpen && !error && closesNextDay(values) && (
        <Text style={[styles.note, { color: COLORS.info }]}>{t('spaceForm.createForm.closesNextDay')}</Text>
      )}
    </View>
  );
});

const styles = StyleSheet.create({
  day: {
    gap: SPACING.sm,
    paddingTop: SPACING.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 44 },
  name: TEXTS.strong,
  note: TEXTS.small,
});
