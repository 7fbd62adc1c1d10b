import { View } from 'react-native';
import { useTranslation } from '../../../../i18n/text';
import { DateField } from '../../../../kit/DateField';
import { FieldError } from '../../../../kit/FieldFrame';
import { FieldRow } from '../../../../kit/Fields';
import { Input } from '../../../../kit/Input';
import { SwitchRow } from '../../../../kit/SwitchRow';
import type { FormPart } from '../../../../kit/useForm';
import type { EditorValues } from './editorForm';

/** The days on which an area can't be booked. */
export function SuspensionFields({ form: { field, values } }: { form: FormPart<EditorValues> }) {
  const { t } = useTranslation('adminUsers');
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
