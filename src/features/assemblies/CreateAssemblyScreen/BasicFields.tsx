/*
 * Edits what an assembly is and when it takes place: title, description, type, day, time and a
 * link to the stream. The inputs read from and write to the shared assembly form. A warning
 * follows from the current values and is worked out again on each render.
 */
import { useTranslation } from '@/i18n/text';
import { DateField } from '@/kit/fields/DateField';
import { FieldRow, Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { TimeField } from '@/kit/fields/TimeField';
import type { FormPart } from '@/kit/forms/useForm';
import { IconLine } from '@/kit/IconLine';
import { toDateKey } from '@/kit/values/dateKey';
import { isShortNotice, type AssemblyForm } from './assemblyForm';

/**
 * Besides field, it needs values for the warning and set for changing the time together with the
 * day.
 */
export function BasicFields({ form: { field, values, set } }: { form: FormPart<AssemblyForm> }) {
  const { t } = useTranslation('assemblies');
  // The time's onChange stands after the spread, or the form's own would replace it; the day is
  // passed on unchanged. The notice about short notice is only a hint and sets no error on the
  // form. The literal types of the options are kept by "as const", which lets them form typed text
  // keys.
  return (
    <Fields>
      <Input
        {...field('title')}
        label={t('createAssembly.title')}
        placeholder={t('createAssembly.titlePlaceholder')}
        required
        maxLength={200}
        autoCapitalize="sentences"
      />
      <Input
        {...field('description')}
        label={t('createAssembly.description')}
        placeholder={t('createAssembly.descriptionPlaceholder')}
        multiline
      />
      <SegmentedControl
        {...field('type')}
        label={t('createAssembly.typeField')}
        required
        options={(['ORDINARY', 'EXTRAORDINARY'] as const).map((value) => ({ value, label: t(`type.${value}`) }))}
      />
      <FieldRow>
        <DateField {...field('day')} label={t('createAssembly.datePart')} required minDate={toDateKey()} />
        <TimeField
          {...field('time')}
          // The error below the day is about day and time together: a change of either clears it.
          onChange={(time) => set({ time, day: values.day })}
          label={t('createAssembly.timePart')}
          required
        />
      </FieldRow>
      {isShortNotice(values) && (
        <IconLine icon="triangle-alert" tone="warning">
          {t('createAssembly.noticeLaw')}
        </IconLine>
      )}
      <Input
        {...field('streamUrl')}
        label={t('createAssembly.streamUrl')}
        placeholder={t('createAssembly.streamUrlPlaceholder')}
        icon="video"
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
      />
    </Fields>
  );
}
