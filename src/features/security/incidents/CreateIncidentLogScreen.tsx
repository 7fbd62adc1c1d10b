/*
 * Lets a guard register an incident. `start` gives the first values, `check` tests them, and
 * `send` turns them into the fields of the request and hands them to `useCreateIncident`. The day
 * and the time are two fields but make up one moment, so they share one message. After success,
 * the screen goes back.
 */
import { StyleSheet, Text, View } from 'react-native';
import { timeNow } from '@/api/client';
import { ReportCategory } from '@/api/enums';
import { incidentLogAPI, type IncidentFields } from '@/api/incidentLog';
import { idOf } from '@/api/refs';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { DateField } from '@/kit/fields/DateField';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { nowHHMM, TimeField } from '@/kit/fields/TimeField';
import { UnitField, useBuildingUnits } from '@/kit/fields/UnitField';
import { UnitPicker } from '@/kit/fields/UnitPicker';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import type { ScreenProps } from '@/kit/routing/screens';
import { toDateKey } from '@/kit/values/dateKey';
import { getStatusMeta } from '@/kit/values/status';
import { useAuth } from '@/session/session';
import { buildOccurredAt, validateOccurredAt } from './occurredAt';

/**
 * Handed to the form as a function, because a plain object would keep the day and the time at
 * which the module was loaded.
 */
const start = () => ({
  category: '' as ReportCategory | '',
  description: '',
  affectedUnits: [] as readonly string[],
  responsibleUnit: null as string | null,
  day: toDateKey(timeNow()),
  time: nowHHMM(),
});

/** Creates an incident once, also when a response gets lost and the guard sends it again. */
function useCreateIncident() {
  const { user } = useAuth();
  // The callbacks below tell how to find an incident that the server already has: where to look,
  // what counts as the same, and when it was made.
  return useSendOnce({
    kind: 'incident',
    send: (fields: IncidentFields) => incidentLogAPI.create(fields),
    list: async () => {
      // No start and no category are given, unlike in the list screen, so that a filter can't hide
      // the incident that is looked for.
      const { incidentLogs = [] } = await incidentLogAPI.getAll({ endDate: new Date(timeNow()).toISOString() });
      // Other guards may have written the same words, so only the user's own entries count. `idOf`
      // gives the id to compare.
      return incidentLogs.filter(({ guardId }) => idOf(guardId) === user?._id);
    },
    // An exact comparison, which works because the form trims the description before it calls
    // `create`. Text that is changed after that point would no longer match.
    isSame: (made, sent) => made.description === sent.description,
    // The moment of creation, not `occurredAt`: the guard picks that one, and it may lie days
    // back.
    madeAt: ({ createdAt }) => createdAt,
    nameOf: ({ description }) => description,
  });
}

/** The guards' form for what they saw or had to handle. */
export default function CreateIncidentLogScreen({ navigation }: ScreenProps<'CreateIncidentLog'>) {
  const { t } = useTranslation('security');
  // One list of units serves both unit fields below.
  const units = useBuildingUnits();
  const create = useCreateIncident();
  const form = useForm(start, {
    check: ({ category, description, day, time }) => {
      // The result covers the day and the time together, and is reported under `day` alone:
      // "24:00" on a valid day also ends up there.
      const wrong = validateOccurredAt(day, time);
      return {
        category: !category && t('incidentLog.categoryRequired'),
        description: !description.trim() && t('incidentLog.descriptionRequired'),
        day: wrong && t(wrong === 'future' ? 'incidentLog.dateTimeFuture' : 'incidentLog.dateTimeInvalid'),
      };
    },
    // Relies on `check`: the cast needs a chosen category, and the `!` needs a day and a time that
    // exist, or `toISOString` would be called on null. The moment is read by the device's clock
    // and sent as UTC, so 12:00 at three hours behind UTC goes out as 15:00.
    send: ({ category, description, affectedUnits, responsibleUnit, day, time }) =>
      create({
        category: category as ReportCategory,
        description: description.trim(),
        affectedUnits: [...affectedUnits],
        responsibleUnit: responsibleUnit ?? undefined,
        occurredAt: buildOccurredAt(day, time)!.toISOString(),
      }),
    // The day and the time are left out because they are filled in from the start; changing only
    // them doesn't count as a change. Nor does a description of nothing but spaces.
    changed: ({ category, description, affectedUnits, responsibleUnit }) =>
      !!(category || description.trim() || affectedUnits.length || responsibleUnit),
    about: ({ description }) => description,
    show: 'dialog',
    failureTitle: t('incidentLog.createError'),
    failure: t('incidentLog.createErrorText'),
    success: t('incidentLog.success'),
    whenInFront: () => navigation.goBack(),
  });
  const { field, values, busy } = form;
  // Takes the error out of what the date field gets, since it is shown below both fields instead.
  const { error: wrongMoment, ...day } = field('day');
  // A time in the future is reported at once, not only when the form is sent.
  const isFuture = validateOccurredAt(values.day, values.time) === 'future';
  // The live result comes first, then the error from the form. `maxDate` stops at today, but an
  // hour later today can still be in the future, which is why this looks at the time as well. The
  // helper text appears only when this is null or undefined.
  const momentError = isFuture ? t('incidentLog.dateTimeFuture') : wrongMoment;

  return (
    <FormScreen footer={<FormButtons title={t('common.register')} busy={busy} onSubmit={form.submit} />}>
      <ChoiceChips
        {...field('category')}
        label={t('incidentLog.situationType').replace(' *', '')} // `required` adds the mark
        required
        options={Object.values(ReportCategory).map((value) => ({
          value,
          label: t(`incidentLog.categories.${value}`),
          color: getStatusMeta('reportCategory', value).color,
        }))}
      />
      <Input
        {...field('description')}
        label={t('incidentLog.descriptionLabel')}
        placeholder={t('incidentLog.descriptionPlaceholder')}
        required
        multiline
        numberOfLines={5}
        autoCapitalize="sentences"
      />
      <UnitField
        {...field('affectedUnits')}
        multiple
        units={units}
        failure={t('incidentLog.unitsLoadError')}
        label={t('incidentLog.affectedUnits')}
        placeholder={t('incidentLog.affectedPlaceholder')}
        help={t('incidentLog.affectedUnitsHint')}
      />
      <UnitPicker
        {...field('responsibleUnit')}
        units={units.data}
        loading={units.loading && !units.data.length}
        allowClear
        label={t('incidentLog.responsible')}
        placeholder={t('incidentLog.responsiblePlaceholder')}
        help={t('incidentLog.responsibleHint')}
      />
      <View style={styles.moment}>
        <FieldRow>
          <DateField {...day} label={t('incidentLog.date')} required maxDate={toDateKey(timeNow())} />
          <TimeField {...field('time')} label={t('incidentLog.time')} required />
        </FieldRow>
        <Text accessibilityLiveRegion="polite" style={[styles.hint, !!momentError && styles.wrong]}>
          {momentError ?? t('incidentLog.dateTimeHelper')}
        </Text>
      </View>
    </FormScreen>
  );
}

/**
 * `wrong` sets only a color and must come after `hint` in the list of styles to replace its color.
 */
const styles = StyleSheet.create({
  moment: { gap: SPACING.sm },
  hint: TEXTS.small,
  wrong: { color: COLORS.error },
});
