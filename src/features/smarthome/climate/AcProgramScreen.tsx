/*
 * Loads one air conditioner, turns its config into form values and sends them back as a config.
 * The outer component loads the record and mounts `ProgramForm` once it is there, so the form can
 * count on it. Pressing "save" first runs `brokenRule`: a broken rule is kept in `refusal` and
 * shown, and only values that pass reach `form.submit`. The switches decide which fields are on
 * the page, and `rule` decides which of them are marked as wrong.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { smartHomeAPI, type ClimateAc } from '@/api/smartHome';
import { spacesAPI } from '@/api/spaces';
import { TEXTS } from '@/config/theme';
import { onlyDigits } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { FieldRow, Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { FormAlert } from '@/kit/forms/FormAlert';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { isSame, useForm } from '@/kit/forms/useForm';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import {
  areMinutes,
  brokenRule,
  configOf,
  isTemp,
  newSlot,
  valuesOf,
  type ProgramValues,
  type Rule,
} from './programForm';
import { SlotFields } from './SlotFields';
import { areaOf } from './status';
import { TempField } from './TempField';

/**
 * Coming back to the page must not load again by itself, as a form with unsaved edits is open on
 * what was loaded. The list of areas uses it too.
 */
const ONCE = { reloadOnFocus: false };
/**
 * Serves both the first load and the form's own rereading, so both yield the same shape.
 */
const read = async (id: string) => (await smartHomeAPI.getClimate(id)).ac;

/** The administration's form for the programme of an air conditioner: with bookings, by a schedule, for neighbours. */
export default function AcProgramScreen({ navigation, route }: ScreenProps<'AcProgram'>) {
  const { t } = useTranslation('smarthome');
  const { deviceId } = route.params;
  const load = useAsyncData(() => read(deviceId), [deviceId], ONCE);
  return (
    <AsyncForm load={load} errorTitle={t('climate.form.loadError')}>
      {(ac) => <ProgramForm key={deviceId} ac={ac} deviceId={deviceId} goBack={navigation.goBack} />}
    </AsyncForm>
  );
}

interface Props {
  ac: ClimateAc;
  deviceId: string;
  goBack: () => void;
}

/**
 * Mounted with the device's id as its key: another device gets a fresh form and no refusal left
 * from the former one.
 */
function ProgramForm({ ac, deviceId, goBack }: Props) {
  const { t } = useTranslation('smarthome');
  // Starts as an empty list, so the form can be drawn before the areas have arrived; their chips
  // follow.
  const { data: spaces } = useAsyncData(async () => (await spacesAPI.getAll()).spaces, [], { ...ONCE, initial: [] });
  const form = useForm(({ config }: ClimateAc) => valuesOf(config), {
    record: ac,
    reread: () => read(deviceId),
    // The record's config goes along with the values, so `configOf` builds the new config from
    // both.
    send: (values, { config }) => smartHomeAPI.updateClimate(deviceId, configOf(values, config)),
    show: 'inline',
    about: () => areaOf(ac),
    failure: t('climate.form.saveFailed'),
    success: t('climate.form.saved'),
    whenInFront: goBack,
  });
  const { values, field, set } = form;

  /**
   * The rule that kept the programme from being saved, and the values that broke it. It is shown until one of them is
   * edited. The areas don't count, nor does the schedule's switch: it opens the slots, in which the mistake may be.
   */
  const [refusal, setRefusal] = useState<{ rule: Rule; values: ProgramValues; at: number }>();
  const { spaceIds, scheduleEnabled } = values;
  // The two values that don't count are overwritten with the current ones before the comparison.
  // Choosing another area therefore leaves this true, while a changed `preMinutes` makes it false
  // and takes the message away.
  const isUnedited = refusal && isSame({ ...refusal.values, spaceIds, scheduleEnabled }, values);
  // The rule is tested again because the values left out of the comparison may have changed the
  // outcome: the message stays only while the same rule is still the one broken.
  const rule = isUnedited && brokenRule(values) === refusal.rule ? refusal.rule : undefined;
  const save = () => {
    const broken = brokenRule(values);
    // Values that pass clear the former refusal. The time makes each refusal distinct, even when
    // the same rule is broken twice in a row.
    setRefusal(broken && { rule: broken, values, at: Date.now() });
    if (!broken) form.submit();
  };

  const hasSpaces = values.spaceIds.length > 0;
  // Following bookings takes an area. With `enabled` true but no area chosen this is false, so the
  // switch shows off, is disabled, and the minutes and temperature stay hidden.
  const followsBookings = values.enabled && hasSpaces;
  // Shared by the minutes before and after. A field is marked only after a refusal for "minutes",
  // and only if its own value fails, so a correct one beside it stays unmarked.
  const minutes = (name: 'preMinutes' | 'postMinutes') => ({
    ...field(name),
    keyboardType: 'number-pad' as const,
    clean: onlyDigits,
    wrong: rule === 'minutes' && !areMinutes(values[name]),
  });

  return (
    <FormScreen footer={<FormButtons title={t('climate.form.save')} busy={form.busy} onSubmit={save} />}>
      <Card title={t('climate.form.spaceLabel')}>
        <ChoiceChips
          {...field('spaceIds')}
          multiple
          accessibilityLabel={t('climate.form.spaceLabel')}
          options={spaces.map(({ _id, name }) => ({ value: _id, label: name }))}
          onChange={(spaceIds) => set(spaceIds.length ? { spaceIds } : { spaceIds, enabled: false })}
        />
        <Text style={styles.text}>{t('climate.form.spaceHelper')}</Text>
      </Card>

      <Fields card>
        <SwitchRow
          {...field('enabled')}
          value={followsBookings}
          disabled={form.busy || !hasSpaces}
          label={t('climate.form.enabledLabel')}
          help={t(hasSpaces ? 'climate.form.enabledHelper' : 'climate.form.enabledNeedsSpace')}
        />
        {followsBookings && (
          <FieldRow narrowest={90}>
            <Input {...minutes('preMinutes')} label={t('climate.form.preLabel')} />
            <TempField
              {...field('targetTemp')}
              label={t('climate.form.tempLabel')}
              wrong={rule === 'temp' && !isTemp(values.targetTemp)}
            />
            <Input {...minutes('postMinutes')} label={t('climate.form.postLabel')} />
          </FieldRow>
        )}
      </Fields>

      <Fields card>
        <SwitchRow
          {...field('scheduleEnabled')}
          label={t('climate.form.scheduleLabel')}
          help={t('climate.form.scheduleHelper')}
          onChange={(scheduleEnabled) =>
            set(
              scheduleEnabled && !values.schedules.length
                ? { scheduleEnabled, schedules: [newSlot()] }
                : { scheduleEnabled },
            )
          }
        />
        {values.scheduleEnabled && <SlotFields form={form} checked={rule === 'block'} />}
      </Fields>

      <Fields card>
        <SwitchRow
          {...field('hourlyOff')}
          label={t('climate.form.hourlyLabel')}
          help={t('climate.form.hourlyHelper')}
        />
      </Fields>
      <Fields card>
        <SwitchRow
          {...field('freeRun')}
          label={t('climate.form.freeRunLabel')}
          help={t('climate.form.freeRunHelper')}
        />
      </Fields>
      {/* The key mounts it anew at each press of "save", which scrolls to it again. */}
      <FormAlert key={refusal?.at} message={rule ? t(`climate.form.errors.${rule}`) : form.error} />
    </FormScreen>
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
