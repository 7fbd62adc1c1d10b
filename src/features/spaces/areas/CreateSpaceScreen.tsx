/*
 * Builds the form for a new common area and sends it once it passes its checks. useForm holds the
 * values, which start from formFromSpace with slots of 60 minutes, and the sections edit them
 * through the shared form object. On sending, fieldsOf turns the values into API fields and create
 * passes them on through useSendOnce, which can compare them with the existing areas.
 */
import { StyleSheet, Text } from 'react-native';
import { spacesAPI, type SpaceFields } from '@/api/spaces';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { toast } from '@/kit/feedback';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm, wrongIn, type FormErrors } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import type { ScreenProps } from '@/kit/routing/screens';
import { FormSection } from './spaceForm/FormSection';
import { IconPicker } from './spaceForm/IconPicker';
import { validateDrafts } from './spaceForm/rentalOptions';
import { ScheduleFields } from './spaceForm/ScheduleFields';
import {
  BasicFields,
  LimitFields,
  PaymentFields,
  SecurityFields,
  UsageRulesField,
  WindowFields,
} from './spaceForm/SpaceFields';
import { fieldsOf, formFromSpace, type SpaceFormValues } from './spaceForm/values';

const DIGITS = 4;

/** Creates a common area. Its photo and manuals are added in the editor, once it exists. */
export default function CreateSpaceScreen({ navigation }: ScreenProps<'CreateSpace'>) {
  const { t } = useTranslation('adminUsers');
  // Sameness rests on the name alone, compared exactly: an area called "Pool" matches a sent
  // "Pool" whatever its other fields are, but not "pool". An answer without spaces counts as an
  // empty list.
  const create = useSendOnce({
    kind: 'common area',
    send: (fields: SpaceFields) => spacesAPI.create(fields),
    list: async () => (await spacesAPI.getAll()).spaces ?? [],
    isSame: (space, sent) => space.name === sent.name,
    nameOf: ({ name }) => name,
  });

  // Works in two steps: the rental options are validated only once the other fields are right,
  // because validateDrafts needs a usable slot length. Until then their errors aren't reported.
  const check = (values: SpaceFormValues): FormErrors<SpaceFormValues> => {
    // Gives false when there is nothing to report. Null passes as a limit left empty, 0 gets the
    // error and 1 passes.
    const positive = (number: number | null) =>
      number !== null && number < 1 && t('spaceForm.createForm.errors.positiveNumber');
    // The slot length is required, so ?? 0 turns an empty one into a number that fails. The limit
    // on slots per reservation counts only while several slots are allowed. A closed day needs no
    // times; an open day that lacks either one is reported under openTime.
    const errors: FormErrors<SpaceFormValues> = {
      name: !values.name.trim() && t('spaceForm.createForm.errors.nameRequired'),
      slotDurationMinutes: positive(values.slotDurationMinutes ?? 0),
      capacity: positive(values.capacity),
      maxSlotsPerReservation: values.allowMultiSlot && positive(values.maxSlotsPerReservation),
      maxReservationsPerDay: positive(values.maxReservationsPerDay),
      maxReservationsPerWeek: positive(values.maxReservationsPerWeek),
      windowOpenTime: !values.windowOpenTime && t('spaceForm.createForm.errors.timeRequired'),
      schedule: values.schedule.map(({ isOpen, openTime, closeTime }) => ({
        openTime: isOpen && !(openTime && closeTime) && t('spaceForm.createForm.errors.timeRequired'),
      })),
    };
    // The object has its keys even when nothing is wrong, with false as their value, so the keys
    // alone can't tell whether there are errors.
    if (wrongIn(errors, values).length) return errors;
    return { rentalOptions: validateDrafts(values.rentalOptions, values.slotDurationMinutes, t) };
  };

  const form = useForm(() => formFromSpace({ slotDurationMinutes: 60 }), {
    check,
    // Rental options show the message that validateDrafts gave; the other fields share one general
    // request to correct them.
    incomplete: (name, said) => (name === 'rentalOptions' ? said : t('spaceForm.createForm.errors.fixFields')),
    // The description comes after the spread so that it overrides the one from fieldsOf: an empty
    // text becomes undefined.
    send: (values) => create({ ...fieldsOf(values), description: values.description || undefined }),
    about: ({ name }) => name,
    success: t('spaceForm.createSuccess'),
    failure: t('spaceForm.createError'),
    whenInFront: () => navigation.goBack(),
  });

  // Relies on Monday being the first row. Each row takes over Monday's values, including whether
  // it is open, and loses its own: with Monday open from 08:00 to 20:00, a closed Sunday opens at
  // those hours too. The day must come after the spread, or every row would turn into Monday.
  const copyMonday = () => {
    const [monday] = form.values.schedule;
    form.set({ schedule: form.values.schedule.map(({ day }) => ({ ...monday, day })) });
    toast.info(t('spaceForm.createForm.copiedMonday'));
  };

  return (
    <FormScreen footer={<FormButtons title={t('spaceForm.createSubmit')} busy={form.busy} onSubmit={form.submit} />}>
      <FormSection title={t('spaceForm.sections.basic')}>
        <BasicFields form={form} maxLength={DIGITS}>
          <IconPicker {...form.field('icon')} />
          <UsageRulesField form={form} />
          <Text style={styles.note}>{t('spaceForm.imageAfterCreate')}</Text>
        </BasicFields>
      </FormSection>
      <FormSection title={t('spaceForm.sections.payment')}>
        <PaymentFields form={form} />
      </FormSection>
      <FormSection title={t('spaceForm.sections.limits')}>
        <LimitFields form={form} maxLength={DIGITS} />
      </FormSection>
      <FormSection title={t('spaceForm.sections.window')} subtitle={t('spaceForm.windowSubtitle')}>
        <WindowFields form={form} maxLength={DIGITS} />
      </FormSection>
      <FormSection title={t('spaceForm.sections.schedule')} subtitle={t('spaceForm.scheduleSubtitle')}>
        <Button
          title={t('spaceForm.createForm.copyMonday')}
          variant="text"
          size="small"
          disabled={form.busy}
          onPress={copyMonday}
        />
        <ScheduleFields form={form} isNew />
      </FormSection>
      <FormSection title={t('spaceForm.sections.security')} subtitle={t('spaceForm.securitySubtitle')}>
        <SecurityFields form={form} maxLength={DIGITS} />
      </FormSection>
    </FormScreen>
  );
}

const styles = StyleSheet.create({ note: TEXTS.small });
