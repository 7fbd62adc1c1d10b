/*
 * Edits the suspension part of the editor's form: a switch and, while it is on, the first and last
 * day and a reason. Each date limits the other, so the pickers are given a range in the right
 * order.
 */
import { View } from 'react-native';
import { useTranslation } from '@/i18n/text';
import { DateField } from '@/kit/fields/DateField';
import { FieldError } from '@/kit/fields/FieldFrame';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import type { FormPart } from '@/kit/forms/useForm';
import type { EditorValues } from './editorForm';

/** The days on which an area can't be booked. */
export function SuspensionFields({ form: { field, values } }: { form: FormPart<EditorValues> }) {
  const { t } = useTranslation('adminUsers');
  // The editor's check reports a missing day as well as a reversed range under endDate. The error
  // is therefore taken out of that field's props and shown below the whole row, as it may concern
  // the start.
  const { error, ...end } = field('endDate');
  return (
    <>
      <SwitchRow {...field('isSuspended')} label={t('spaceForm.suspension.enable')} />
      {values.isSuspended && (
        <>
          <View>
            <FieldRow>
              <DateField
                {...field('startDate')}
                label={t('spaceForm.suspension.start')}
                required
                maxDate={values.endDate}
              />
              <DateField {...end} label={t('spaceForm.suspension.end')} required minDate={values.startDate} />
            </FieldRow>
            <FieldError error={error} />
          </View>
          <Input
            {...field('reason')}
            label={t('spaceForm.suspension.reason')}
            placeholder={t('spaceForm.suspension.reasonPlaceholder')}
            maxLength={200}
          />
        </>
      )}
    </>
  );
}
