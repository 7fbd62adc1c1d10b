/*
 * Groups an area's fields into sections that a form can place one by one. Each section spreads
 * `form.field(name)` into its control, so values and changes stay in the caller's form and none is
 * kept here. A section may hide a field according to other values, but hiding doesn't empty it:
 * what a hidden value means is settled in `fieldsOf`, when the area is sent. Number fields hold
 * null while nothing is typed, and that null gets its meaning there too.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { NumberField } from '@/kit/fields/NumberField';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { TimeField } from '@/kit/fields/TimeField';
import type { FormPart } from '@/kit/forms/useForm';
import { letterRoom } from '@/kit/layout/letters';
import { RentalOptionsEditor } from './RentalOptionsEditor';
import { isTime, type SpaceFormValues } from './values';

interface Props {
  form: FormPart<SpaceFormValues>;
  /** Of the number fields. */
  maxLength?: number;
}

/** Name, slots, and who may share them. */
export function BasicFields({ form: { field, values }, maxLength, children }: Props & { children?: ReactNode }) {
  // `children` come between the description and the slot length. The most slots per booking are
  // asked for only while several are allowed; a 3 typed before the switch went off stays in the
  // form, and `fieldsOf` sends null for it.
  const { t } = useTranslation('adminUsers');
  return (
    <>
      <Input
        {...field('name')}
        label={t('spaceForm.nameField')}
        placeholder={t('spaceForm.namePlaceholder')}
        required
        autoCapitalize="sentences"
      />
      <Input
        {...field('description')}
        label={t('spaceForm.descriptionLabel')}
        placeholder={t('spaceForm.descriptionPlaceholder')}
        multiline
      />
      {children}
      <NumberField
        {...field('slotDurationMinutes')}
        label={t('spaceForm.slotField')}
        placeholder={t('spaceForm.slotPlaceholder')}
        required
        maxLength={maxLength}
      />
      <NumberField
        {...field('capacity')}
        label={t('spaceForm.capacityLabel')}
        placeholder={t('spaceForm.noLimit')}
        maxLength={maxLength}
      />
      <NumberField
        {...field('cancellationCutoffHours')}
        label={t('spaceForm.cancellationLabel')}
        placeholder={t('spaceForm.cancellationPlaceholder')}
        maxLength={maxLength}
      />
      <NumberField
        {...field('bufferMinutes')}
        label={t('spaceForm.bufferLabel')}
        placeholder={t('spaceForm.bufferPlaceholder')}
        maxLength={maxLength}
      />
      <SwitchRow
        {...field('allowMultiSlot')}
        label={t('spaceForm.multiSlotLabel')}
        help={t('spaceForm.multiSlotHelper')}
      />
      {values.allowMultiSlot && (
        <NumberField
          {...field('maxSlotsPerReservation')}
          label={t('spaceForm.maxSlotsLabel')}
          placeholder={t('spaceForm.noLimit')}
          maxLength={maxLength}
        />
      )}
      <SwitchRow
        {...field('allowPartial')}
        label={t('spaceForm.allowPartialLabel')}
        help={t('spaceForm.allowPartialHelper')}
      />
      <SwitchRow
        {...field('allowEvents')}
        label={t('spaceForm.allowEventsLabel')}
        help={t('spaceForm.allowEventsHelper')}
      />
    </>
  );
}

/**
 * The rules stand alone, apart from the other texts, in a box that starts out taller than a plain
 * multiline field.
 */
export function UsageRulesField({ form: { field } }: Props) {
  const { t } = useTranslation('adminUsers');
  return (
    <Input
      {...field('usageRules')}
      label={t('spaceForm.usageRulesLabel')}
      placeholder={t('spaceForm.usageRulesPlaceholder')}
      multiline
      style={styles.rules}
    />
  );
}

/**
 * The price of the area and its packages exclude each other on the page: one active package is
 * enough to replace the cost field with a note. With two packages, both switched off, the field is
 * back, with the cost it had, as nothing here clears it.
 */
export function PaymentFields({ form }: Props) {
  const { t } = useTranslation('adminUsers');
  // A cost of null or 0 gets the helper for a free area. A stored 0 arrives as null, so both have
  // to read the same.
  const { cost, rentalOptions } = form.values;
  return (
    <>
      {rentalOptions.some(({ isActive }) => isActive) ? (
        <Text style={styles.note}>{t('spaceForm.rental.costHidden')}</Text>
      ) : (
        <NumberField
          {...form.field('cost')}
          label={t('spaceForm.costLabel')}
          placeholder={t('spaceForm.costPlaceholder')}
          help={t(cost ? 'spaceForm.costPaidHelper' : 'spaceForm.costFreeHelper')}
          money
          maxLength={8}
        />
      )}
      <SwitchRow
        {...form.field('requiresApproval')}
        label={t('spaceForm.requiresApprovalLabel')}
        help={t('spaceForm.requiresApprovalHelper')}
      />
      <RentalOptionsEditor form={form} />
    </>
  );
}

/**
 * An empty limit and a typed 0 mean the same, no limit: `fieldsOf` sends null for both, and
 * `formFromSpace` reads a stored 0 as empty.
 */
export function LimitFields({ form: { field }, maxLength }: Props) {
  const { t } = useTranslation('adminUsers');
  return (
    <FieldRow>
      <NumberField
        {...field('maxReservationsPerDay')}
        label={t('spaceForm.maxPerDayLabel')}
        placeholder={t('spaceForm.noLimit')}
        maxLength={maxLength}
      />
      <NumberField
        {...field('maxReservationsPerWeek')}
        label={t('spaceForm.maxPerWeekLabel')}
        placeholder={t('spaceForm.noLimit')}
        maxLength={maxLength}
      />
    </FieldRow>
  );
}

/**
 * Left empty, the days in advance are sent as 7, while a typed 0 stays 0. An empty opening time is
 * sent as "00:00".
 */
export function WindowFields({ form: { field }, maxLength }: Props) {
  const { t } = useTranslation('adminUsers');
  // The value is taken out so that one the picker can't show, such as "7:30", is passed as empty
  // instead.
  const { value: opening, ...rest } = field('windowOpenTime');
  return (
    <>
      <NumberField
        {...field('maxAdvanceDays')}
        label={t('spaceForm.maxAdvanceLabel')}
        placeholder={t('spaceForm.maxAdvancePlaceholder')}
        maxLength={maxLength}
      />
      <TimeField {...rest} value={isTime(opening) ? opening : ''} label={t('spaceForm.windowOpenLabel')} />
    </>
  );
}

/**
 * An empty reminder is sent as 45 minutes, but a typed 0 is kept as 0. The instructions go out
 * just as they were typed.
 */
export function SecurityFields({ form: { field }, maxLength }: Props) {
  const { t } = useTranslation('adminUsers');
  return (
    <>
      <Input
        {...field('securityInstructions')}
        label={t('spaceForm.securityInstructionsLabel')}
        placeholder={t('spaceForm.securityInstructionsPlaceholder')}
        multiline
      />
      <NumberField
        {...field('securityReminderMinutes')}
        label={t('spaceForm.reminderLabel')}
        placeholder={t('spaceForm.reminderPlaceholder')}
        help={t('spaceForm.reminderHelper')}
        maxLength={maxLength}
      />
    </>
  );
}

const styles = StyleSheet.create({
  note: TEXTS.small,
  rules: { minHeight: letterRoom(160) },
});
