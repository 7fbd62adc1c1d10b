/*
 * Collects the details of a warning or fine, optionally has its text drafted, and issues it after
 * a confirmation. One `useForm` holds all values; the unit in it drives the loading of the people
 * who can be notified, and the draft works on the same form. Submitting runs the check, then the
 * question built from the loaded unit, people and days, then `issue`. Saving and drafting lock
 * each other out.
 */
import { useCallback } from 'react';
import { ActivityIndicator } from 'react-native';
import { expedienteAPI } from '@/api/expediente';
import { propertiesAPI } from '@/api/properties';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { DateField } from '@/kit/fields/DateField';
import { Input } from '@/kit/fields/Input';
import { NumberField } from '@/kit/fields/NumberField';
import { FIELDS } from '@/kit/fields/personFields';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { UnitField, useBuildingUnits } from '@/kit/fields/UnitField';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { useAsyncData, type AsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { toDateKey } from '@/kit/values/dateKey';
import { descargoDaysOf } from '../labels';
import { emptyMeasure, fieldsOf, issueQuestion, type Measure, type UnitPeople } from './measure';
import { Recipients } from './Recipients';
import { useDraft } from './useDraft';
import { useIssue } from './useIssue';

/**
 * The order is that of the segments, and the values double as the ends of the `type.` text keys.
 */
const TYPES = ['LLAMADO', 'MULTA'] as const;

/** Issues a warning or a fine to a unit. */
export default function ExpedienteEditScreen({ navigation }: ScreenProps<'ExpedienteEdit'>) {
  const { t } = useTranslation('expediente');
  const units = useBuildingUnits();
  // The days for a defence are used in the confirmation question alone. The form doesn't wait for
  // them, so `days.data` can still be undefined when the question is built.
  const days = useAsyncData(async () => descargoDaysOf((await propertiesAPI.getMy()).property), [], {
    reloadOnFocus: false,
  });
  const issue = useIssue();

  // `people` is declared further down, yet `ask` may use it: the callback runs on submit, when the
  // render has long initialised it. Calling it during the render above that declaration would
  // throw.
  const form = useForm(emptyMeasure, {
    // An amount is demanded of fines alone, and `!values.amount` turns down 0 as well as null. A
    // warning passes with any amount. Title and body must hold more than blanks.
    check: (values) => ({
      unitId: !values.unitId && t('edit.missingUnitBody'),
      amount: values.type === 'MULTA' && !values.amount && t('edit.amountRequired'),
      title: !values.title.trim() && t('edit.titleRequired'),
      body: !values.body.trim() && t('edit.bodyRequired'),
    }),
    incomplete: t('edit.reviewFields'),
    ask: (values) =>
      issueQuestion(t, values, {
        unit: units.data.find(({ _id }) => _id === values.unitId),
        people: people.data,
        days: days.data,
      }),
    send: (values) => issue(fieldsOf(values)),
    about: ({ title }) => title,
    success: t('edit.emitted'),
    failure: t('edit.emitErrorTitle'),
    // Replacing the form with the new measure's page means that going back doesn't lead to the
    // filled form again. Without an id there is no page to open, so the screen just closes.
    whenInFront: (issued) => {
      if (issued?._id) navigation.replace('ExpedienteDetail', { expedienteId: issued._id });
      else navigation.goBack();
    },
    // Type, day and residents don't count as something to lose: switching to MULTA and leaving is
    // no change. The amount is compared with null because a typed 0 is falsy but still an entry.
    changed: ({ unitId, amount, offender, conduct, corrective, title, body }) =>
      !!(unitId || offender || conduct || corrective || title || body) || amount !== null,
  });
  const { busy, set } = form;
  const { unitId, type } = form.values;
  const isFine = type === 'MULTA';
  // Gets the whole form because a draft reads some of its values and writes others.
  const draft = useDraft(form);

  // Loads again for another `unitId` and stays idle without one; `enabled` is what makes the
  // `unitId!` below hold.
  const people: AsyncData<UnitPeople | undefined> = useAsyncData(
    async () => {
      // Lists that the answer lacks become empty ones, so `Recipients` can read their length
      // unchecked.
      const { owners = [], residents = [] } = await expedienteAPI.unitRecipients(unitId!);
      return { owners, residents };
    },
    [unitId],
    { enabled: !!unitId, fresh: true, reloadOnFocus: false },
  );
  /** Drops the chosen residents: they live in the former unit. */
  const chooseUnit = useCallback((id: string | null) => set({ unitId: id, residents: [] }), [set]);

  /** No field can be edited while a text is drafted: it is made from some of them and replaces others. */
  const field = <N extends keyof Measure>(name: N) => ({ ...form.field(name), disabled: busy || draft.busy });

  // On the unit field `onChange` must come after the spread: the later prop wins, and with the
  // form's own handler the residents of the former unit would stay chosen. The amount field
  // disappears for a warning, but its value stays in the form, so switching back to a fine brings
  // it up again. The date can't lie after today. Issuing is disabled during drafting, as the text
  // would otherwise go out just before being replaced.
  return (
    <FormScreen
      footer={
        <Button
          title={t('edit.emit')}
          size="large"
          fullWidth
          loading={busy}
          disabled={draft.busy}
          onPress={form.submit}
        />
      }
    >
      <SegmentedControl
        {...field('type')}
        label={t('edit.typeLabel')}
        options={TYPES.map((value) => ({ value, label: t(`type.${value}`) }))}
      />
      <UnitField
        {...field('unitId')}
        onChange={chooseUnit}
        units={units}
        failure={t('edit.unitsLoadError')}
        label={t('edit.unitLabel')}
        placeholder={t('edit.selectUnit')}
        title={t('edit.pickerTitle')}
        required
      />
      {isFine && <NumberField {...field('amount')} money label={t('edit.amountLabel')} placeholder="0.00" required />}
      <Input
        {...field('offender')}
        {...FIELDS.fullName}
        label={t('edit.offenderLabel')}
        placeholder={t('edit.offenderPlaceholder')}
      />
      <DateField {...field('day')} label={t('edit.dateLabel')} maxDate={toDateKey()} clearable />
      <Input
        {...field('conduct')}
        label={t('edit.descriptionLabel')}
        placeholder={t('edit.descriptionPlaceholder')}
        multiline
        autoCapitalize="sentences"
      />
      <Input
        {...field('corrective')}
        label={t('edit.correctiveLabel', {
          hint: t(isFine ? 'edit.correctiveHintMulta' : 'edit.correctiveHintOptional'),
        })}
        placeholder={t(isFine ? 'edit.correctivePlaceholderMulta' : 'edit.correctivePlaceholderDefault')}
        multiline
        autoCapitalize="sentences"
      />
      <Button
        title={t(draft.busy ? 'edit.drafting' : 'edit.draftWithAI')}
        icon={draft.busy ? <ActivityIndicator /> : 'sparkles'}
        variant="outline"
        fullWidth
        disabled={busy || draft.busy}
        onPress={draft.start}
      />
      <Input
        {...field('title')}
        label={t('edit.titleLabel')}
        placeholder={t('edit.titlePlaceholder')}
        required
        autoCapitalize="sentences"
      />
      <Input
        {...field('body')}
        label={t('edit.bodyLabel')}
        placeholder={t('edit.bodyPlaceholder')}
        required
        multiline
        numberOfLines={10}
        autoCapitalize="sentences"
      />
      <Recipients {...field('residents')} unitId={unitId} load={people} />
    </FormScreen>
  );
}
