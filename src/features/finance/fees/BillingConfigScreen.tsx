/*
 * Edits how a building charges its monthly fee, when it is reminded of receivables, and the bank
 * account its owners pay into. The property is loaded first, and the form is drawn once it is
 * there. One form state is shared by the cards, which read and write it through the field helper
 * they are given. On saving, validateBilling checks the values and billingPayload turns their text
 * into what the server takes.
 */
import { StyleSheet, Text } from 'react-native';
import { propertiesAPI } from '@/api/properties';
import type { Property } from '@/api/records';
import { SPACING, TEXTS } from '@/config/theme';
import { onlyDigits } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { RadioRows } from '@/kit/fields/RadioRows';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm, type FormPart } from '@/kit/forms/useForm';
import { ListRow } from '@/kit/lists/ListRow';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import {
  BILLING_CURRENCIES,
  BILLING_MODES,
  billingPayload,
  formFromProperty,
  REMINDER_DAYS,
  TOGETHER,
  validateBilling,
  type BillingForm,
} from './billing';

/**
 * Stands outside the components because the first load and the form's reread both use it.
 */
const read = async () => (await propertiesAPI.getMy()).property;

/** How the building charges its monthly fee, and where its owners pay. */
export default function BillingConfigScreen({ navigation }: ScreenProps<'BillingConfig'>) {
  const { t } = useTranslation('adminOps');
  // The form links to MaintenanceFees, and coming back from there must not load the property again
  // under values that are still being typed.
  const load = useAsyncData(read, [], { reloadOnFocus: false });
  return (
    <AsyncForm load={load} errorTitle={t('billing.alerts.loadError')}>
      {(property) => <Form property={property} onOpenFees={() => navigation.navigate('MaintenanceFees')} />}
    </AsyncForm>
  );
}

/**
 * Without a property the fields start from the defaults of formFromProperty: mode NONE, currency
 * USD, and empty texts.
 */
function Form({ property, onOpenFees }: { property: Property | null; onOpenFees: () => void }) {
  const { t } = useTranslation('adminOps');
  const form = useForm(formFromProperty, {
    record: property,
    reread: read,
    together: TOGETHER,
    // validateBilling says only which fields are wrong; here each true becomes a message and each
    // false stays false. With PER_M2, "0,75" reads as 0.75 and passes, while "0" and "1.250,00"
    // fail, the latter because it ends up with two decimal points. An empty due day passes, but 32
    // does not.
    check: (values) => {
      const { pricePerM2, dueDay } = validateBilling(values);
      return {
        pricePerM2: pricePerM2 && t('billing.errors.pricePerM2'),
        dueDay: dueDay && t('billing.errors.dueDay'),
      };
    },
    incomplete: t('billing.errors.fixFields'),
    // The assertion leans on the footer, which submits only when the property has an id.
    send: (values, stored) => propertiesAPI.update(stored!._id, billingPayload(values)),
    about: (_, stored) => stored?.name,
    success: t('billing.alerts.savedMessage'),
    failure: t('billing.alerts.saveError'),
  });

  // The reminder days are sorted as numbers because the server may hold others than the two
  // offered, and as text 15 would come before 5. Their handler stands after the spread field
  // props, so it takes the place of any handler among them.
  return (
    <FormScreen
      footer={
        <Button
          title={t('common.save')}
          size="large"
          fullWidth
          loading={form.busy}
          onPress={() => property?._id && form.submit()} // somebody without a building has nothing to save
        />
      }
    >
      <SchemeCard form={form} onOpenFees={onOpenFees} />
      <Card title={t('billing.statementReminderTitle')}>
        <Text style={styles.hint}>{t('billing.statementReminderHint')}</Text>
        <ChoiceChips
          {...form.field('reminderDays')}
          multiple
          accessibilityLabel={t('billing.statementReminderTitle')}
          options={REMINDER_DAYS.map((value) => ({ value, label: t('billing.day', { n: value }) }))}
          onChange={(days) => form.set({ reminderDays: days.sort((a, b) => Number(a) - Number(b)) })}
        />
      </Card>
      <BankCard form={form} />
    </FormScreen>
  );
}

/**
 * The mode decides which fields are shown: the price for PER_M2, the link to the units' fees for
 * PER_UNIT and PER_M2, currency and due day for whatever is charged. Hiding a field doesn't clear
 * it here. A price typed under PER_M2 is left out only by billingPayload, which sends 0 for the
 * other modes.
 */
function SchemeCard({ form, onOpenFees }: { form: FormPart<BillingForm>; onOpenFees: () => void }) {
  const { t } = useTranslation('adminOps');
  const { field, values } = form;
  const { mode, currency } = values;
  // A mode that the server holds but BILLING_MODES lacks counts as charged too, so its currency
  // and due day can still be edited.
  const isCharged = mode !== 'NONE';
  // The written return type widens the value to a plain string; otherwise a currency from outside
  // the list could not be compared with it or added as an option.
  const currencies = BILLING_CURRENCIES.map((value): { value: string; label: string } => ({
    value,
    label: t(`billing.currencies.${value}`),
  }));
  // A stored currency outside the list, say EUR, gets a segment of its own labelled with its bare
  // code. It then shows as the chosen one, and saving something else doesn't replace it.
  const isKnown = currencies.some(({ value }) => value === currency);

  // Cleaning while typing only limits the characters: a due day of 45 fits the two digits and is
  // stopped by the form's check.
  return (
    <Card title={t('billing.modeCardTitle')} gap={SPACING.lg}>
      <RadioRows
        {...field('mode')}
        accessibilityLabel={t('billing.modeCardTitle')}
        options={BILLING_MODES.map((value) => ({
          value: value as string,
          title: t(`billing.modes.${value}.label`),
          hint: t(`billing.modes.${value}.hint`),
        }))}
      />
      {mode === 'PER_M2' && (
        <Input
          {...field('pricePerM2')}
          label={t('billing.pricePerM2')}
          placeholder="0.75"
          required
          keyboardType="decimal-pad"
          clean={(text) => text.replace(/[^\d.,]/g, '')}
        />
      )}
      {isCharged && (
        <SegmentedControl
          {...field('currency')}
          label={t('billing.currency')}
          options={isKnown ? currencies : [...currencies, { value: currency, label: currency }]}
        />
      )}
      {(mode === 'PER_UNIT' || mode === 'PER_M2') && (
        <ListRow
          icon="house"
          title={t(mode === 'PER_M2' ? 'billing.loadUnitM2' : 'billing.loadUnitAmounts')}
          onPress={onOpenFees}
          style={styles.link}
        />
      )}
      {isCharged && (
        <Input
          {...field('dueDay')}
          label={t('billing.dueDay')}
          placeholder={t('billing.dueDayPlaceholder')}
          help={t('billing.dueDayHint')}
          keyboardType="number-pad"
          clean={(text) => onlyDigits(text).slice(0, 2)}
        />
      )}
      <Input
        {...field('note')}
        label={t('billing.note')}
        placeholder={t('billing.notePlaceholder')}
        multiline
        autoCapitalize="sentences"
      />
    </Card>
  );
}

/** The building's bank account, which owners see where they pay their monthly fee. */
function BankCard({ form: { field } }: { form: FormPart<BillingForm> }) {
  const { t } = useTranslation('adminOps');
  // One name gives the field's binding and both its texts, so a further bank field needs a label
  // and a "Placeholder" entry under billing.fields.
  const bank = (name: 'bankName' | 'holder' | 'accountNumber' | 'accountType' | 'idNumber' | 'notes') => ({
    ...field(name),
    label: t(`billing.fields.${name}`),
    placeholder: t(`billing.fields.${name}Placeholder`),
  });
  // The form's check looks at none of these fields, so an account may be saved half filled; what
  // is empty goes out as an empty string.
  return (
    <Card title={t('billing.bankCardTitle')} gap={SPACING.lg}>
      <Text style={styles.hint}>{t('billing.bankHint')}</Text>
      <Input {...bank('bankName')} autoCapitalize="words" />
      <Input {...bank('holder')} autoCapitalize="words" autoComplete="off" />
      <Input
        {...bank('accountNumber')}
        keyboardType="numbers-and-punctuation"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <FieldRow>
        <Input {...bank('accountType')} autoCapitalize="sentences" />
        <Input {...bank('idNumber')} autoCapitalize="characters" autoCorrect={false} />
      </FieldRow>
      <Input {...bank('notes')} autoCapitalize="sentences" />
    </Card>
  );
}

const styles = StyleSheet.create({
  hint: TEXTS.small,
  link: { marginHorizontal: -SPACING.lg },
});
