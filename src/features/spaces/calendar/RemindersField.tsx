/*
 * Renders the part of an entry's form that settles its reminders: a switch for the building's
 * hours and, once that is off, chips for hours of the entry's own. Both write into the form that
 * the parent passes in, so no state is kept here. The building's hours come as a prop and may
 * change while the form is open.
 */
import { StyleSheet, Text } from 'react-native';
import { COLORS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { FieldFrame } from '@/kit/fields/FieldFrame';
import { Fields } from '@/kit/fields/Fields';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import type { FormPart } from '@/kit/forms/useForm';
import { REMINDERS } from '@/kit/values/reminders';
import { reminderLabel, type EntryForm } from './entry';

/** When people are reminded of an entry: as the building is set, or at hours of its own. */
export function RemindersField({ form, ofBuilding }: { form: FormPart<EntryForm>; ofBuilding: number[] }) {
  const { t } = useTranslation('calendar');
  const { followsBuilding, hours } = form.values;
  // An empty array is a choice as well and stays empty; only null falls back to the building's
  // hours. With null and a building at [24, 2], the chips for 24 and 2 come up checked.
  const chosen = hours ?? ofBuilding;
  // `onChange` is split off because the chips deal in strings and the form in numbers: ['2', '24']
  // is stored as [24, 2].
  const { onChange, ...field } = form.field('hours');
  return (
    <FieldFrame label={t('edit.remindersLabel')}>
      <Fields card>
        <SwitchRow
          {...form.field('followsBuilding')}
          label={t('edit.remindersUseDefault')}
          help={t('edit.remindersDefaultHint', {
            list: ofBuilding.map((each) => reminderLabel(each, t)).join(', ') || t('edit.remindersNone'),
          })}
        />
        {!followsBuilding && (
          <ChoiceChips
            {...field}
            multiple
            accessibilityLabel={t('edit.remindersLabel')}
            options={REMINDERS.map((each) => ({ value: String(each), label: reminderLabel(each, t) }))}
            value={chosen.map(String)}
            onChange={(values) => onChange(values.map(Number).sort((a, b) => b - a))}
          />
        )}
        {!followsBuilding && !chosen.length && <Text style={styles.none}>{t('edit.remindersNoneHint')}</Text>}
      </Fields>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({ none: { ...TYPOGRAPHY.bodySm, color: COLORS.warning } });
