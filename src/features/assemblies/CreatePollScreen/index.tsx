/*
 * Shows the form for a new poll of one assembly. The outer component provides the agenda, and the
 * inner one loads the majority presets, holds the form and sends it. The inputs are bound by field
 * name to `useForm`, which takes its rules from `pollForm` and its sending from `useCreatePoll`.
 * The choice of majority decides whether the fields for a percentage and its basis appear.
 */
import { assemblyAPI, type AgendaItem } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { showMessage } from '@/kit/feedback';
import { Combo } from '@/kit/fields/Combo';
import { Input } from '@/kit/fields/Input';
import { NumberField } from '@/kit/fields/NumberField';
import { OptionFields } from '@/kit/fields/OptionFields';
import { FilesField } from '@/kit/files/FilesField';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { HandedOn } from '@/kit/loading/HandedOn';
import { ErrorBanner, LoadingState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { ASSEMBLY_FILES } from '../documents';
import { wordFor } from '../assembly';
import { MajorityField } from './MajorityField';
import { BASES, checkPoll, CUSTOM, emptyPoll, isBegun, UNLINKED } from './pollForm';
import { useCreatePoll } from './useCreatePoll';

/** For managers: a new poll. */
export default function CreatePollScreen({ navigation, route }: ScreenProps<'CreatePoll'>) {
  const { assemblyId } = route.params;
  // The agenda can come with the route, and `reread` fetches it by the assembly's id. Should there
  // be none, the default of an empty list hides the choice of a point and the poll can still be
  // made.
  return (
    <HandedOn record={route.params.agenda} reread={async () => (await assemblyAPI.getById(assemblyId)).assembly.agenda}>
      {(agenda = []) => <PollForm assemblyId={assemblyId} agenda={agenda} onDone={() => navigation.goBack()} />}
    </HandedOn>
  );
}

/**
 * A component of its own, so that the form's hooks start only when there is an agenda to render
 * with.
 */
function PollForm({ assemblyId, agenda, onDone }: { assemblyId: string; agenda: AgendaItem[]; onDone: () => void }) {
  const { t } = useTranslation('assemblies');
  // Starts as an empty record, so the code below can look up keys before anything has loaded. If
  // loading fails, the banner stands above the field and the manager's own rule can still be
  // chosen.
  const presets = useAsyncData(async () => (await assemblyAPI.getMajorityPresets()).presets, [], {
    initial: {},
    reloadOnFocus: false,
  });
  // The presets go along because a key alone is not enough to write the rule: `fieldsOf` copies
  // the percentage, basis and legal reference from the chosen preset.
  const create = useCreatePoll(assemblyId, presets.data);
  // The three first answers are texts in the person's language, put in as ordinary values that can
  // be edited or removed.
  const form = useForm(() => emptyPoll(t), {
    check: (values) => checkPoll(values, t),
    changed: isBegun,
    send: create,
    about: ({ title }) => title,
    success: t('createPoll.createdTitle'),
    failure: t('createPoll.createError'),
    done: ({ isComplete }) => {
      // Shown also if the person has left the screen. Not awaited: the form must not stay busy until it is closed.
      if (!isComplete) void showMessage(t('createPoll.uploadWarningTitle'), t('createPoll.uploadWarning'));
    },
    whenInFront: onDone,
  });
  // Switching back to a preset hides the percentage and basis but leaves their values in the form.
  // That does no harm, since `checkPoll` and `ruleOf` look at them only for `CUSTOM`.
  const { majority } = form.values;

  // A point's value is its index in `agenda` as text, while its label shows its own `order`: the
  // first point, with order 1, has the value '0'. The loading rows stand in for the majority field
  // only until the first load ends, so a retry leaves the field and the choice in place. Five
  // characters are enough for a percentage with two decimals, such as 66.67.
  return (
    <FormScreen
      footer={
        <Button
          title={t('createPoll.submit')}
          icon="send"
          size="large"
          fullWidth
          loading={form.busy}
          onPress={form.submit}
        />
      }
    >
      <Input
        {...form.field('title')}
        label={t('createPoll.title')}
        placeholder={t('createPoll.titlePlaceholder')}
        required
        autoCapitalize="sentences"
      />
      <Input
        {...form.field('description')}
        label={t('createPoll.description')}
        placeholder={t('createPoll.descriptionPlaceholder')}
        multiline
        autoCapitalize="sentences"
      />
      <FilesField
        {...form.field('document')}
        label={t('createPoll.docField')}
        asList
        ways={[{ ...ASSEMBLY_FILES, title: t('createPoll.attachDocument') }]}
        removeLabel={() => t('createPoll.removeDoc')}
      />
      {agenda.length > 0 && (
        <Combo
          {...form.field('point')}
          label={t('createPoll.agendaItem')}
          options={[
            { value: UNLINKED, label: t('createPoll.unlinkedFull') },
            ...agenda.map(({ order, title }, at) => ({ value: String(at), label: `${order}. ${title}` })),
          ]}
        />
      )}
      <OptionFields
        {...form.field('options')}
        options={form.entries('options')}
        label={t('createPoll.options')}
        nameOf={(n) => t('createPoll.optionPlaceholder', { n })}
        removeLabel={(n) => t('createPoll.removeOption', { n })}
        addLabel={t('createPoll.addOption')}
        onAdd={() => form.add('options', { label: '' })}
      />
      {presets.loading && !presets.loaded ? (
        <LoadingState rows={1} />
      ) : (
        <>
          {presets.error && (
            <ErrorBanner
              error={presets.error}
              message={t('createPoll.presetsError')}
              retrying={presets.loading}
              onRetry={presets.reload}
            />
          )}
          <MajorityField {...form.field('majority')} presets={presets.data} />
        </>
      )}
      {majority === CUSTOM && (
        <>
          <NumberField
            {...form.field('percentage')}
            label={t('createPoll.customPercentage')}
            placeholder={t('createPoll.customPercentagePlaceholder')}
            required
            decimals={2}
            maxLength={5}
          />
          <Combo
            {...form.field('basis')}
            label={t('createPoll.customBasis')}
            required
            options={BASES.map((value) => ({ value, label: wordFor('majorityBasis', value) }))}
          />
        </>
      )}
    </FormScreen>
  );
}
