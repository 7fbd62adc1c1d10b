/*
 * Loads one common area and edits it in a form of sections, some of which fold. The screen reads
 * the area and hands it to an editor, whose form takes its values from editorFormOf, checks them
 * with check and sends what changesOf makes of them. The photo and the manuals go through
 * useSpaceFiles instead, apart from the form's values. Which sections are open is state of the
 * editor, because saving may have to open some.
 */
import { useState } from 'react';
import { spacesAPI, type Space } from '@/api/spaces';
import { useTranslation } from '@/i18n/text';
import { showMessage, toast } from '@/kit/feedback';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { dayInText } from '../../booking/sentences';
import { FormSection } from '../spaceForm/FormSection';
import { IconPicker } from '../spaceForm/IconPicker';
import { ScheduleFields } from '../spaceForm/ScheduleFields';
import {
  BasicFields,
  LimitFields,
  PaymentFields,
  SecurityFields,
  UsageRulesField,
  WindowFields,
} from '../spaceForm/SpaceFields';
import { ClimateSection } from './ClimateSection';
import { changesOf, check, editorFormOf, TOGETHER, type EditorValues } from './editorForm';
import { ManualsField, PhotoField } from './PhotoAndManuals';
import { SuspensionFields } from './SuspensionFields';
import { useSpaceFiles, type SpaceFiles } from './useSpaceFiles';

/**
 * Serves both the first load and the form's reread, so the two get the area in the same shape.
 */
const read = async (id: string) => (await spacesAPI.getById(id)).space;

/** Edits a common area. */
export default function EditSpaceScreen({ navigation, route }: ScreenProps<'EditSpace'>) {
  const { t } = useTranslation('adminUsers');
  const { spaceId } = route.params;
  // Coming back to this screen, for instance from a programme opened in the climate section, must
  // not load the area again beneath a form that is being edited.
  const load = useAsyncData(() => read(spaceId), [spaceId], { reloadOnFocus: false });
  // The key gives another area a new editor, so neither typed values nor open sections carry over.
  return (
    <AsyncForm load={load} errorTitle={t('spaceForm.loadErrorTitle')}>
      {(space) => <SpaceEditor key={space._id} space={space} goBack={navigation.goBack} />}
    </AsyncForm>
  );
}

/**
 * The sections that fold. The others get no open state from the editor.
 */
type Part = 'window' | 'security' | 'usage' | 'suspension' | 'climate';

function SpaceEditor({ space, goBack }: { space: Space; goBack: () => void }) {
  const { t } = useTranslation('adminUsers');
  const { hasRole } = useAuth();
  const files = useSpaceFiles(space);
  // A suspended area starts with that section unfolded. This is read on mounting only: switching
  // the suspension off later doesn't fold it.
  const [open, setOpen] = useState<readonly Part[]>(space.suspension ? ['suspension'] : []);

  // The record is the stored area that the values are based on. It reaches send as stored, beside
  // the values, because changesOf has to see which days the stored schedule lacks.
  const form = useForm(editorFormOf, {
    record: space,
    // Under apart stands the property that identifies a row in each list: the day in the schedule,
    // the _id in the rental options.
    reread: ({ _id }) => read(_id),
    together: TOGETHER,
    apart: { schedule: 'day', rentalOptions: '_id' },
    check: (values) => check(values, t),
    incomplete: (name, said) => (name === 'rentalOptions' ? said : t('spaceForm.errors.review')),
    send: (values, stored) => spacesAPI.update(space._id, changesOf(values, stored)),
    about: ({ name }) => name,
    show: 'dialog',
    failureTitle: t('spaceForm.updateError'),
    failure: t('spaceForm.tryAgain'),
    // An answer without a count gives NaN, which || turns into 0, so a short toast is enough. If
    // the change cancelled reservations, say 3, a message with that number is shown and awaited
    // before done ends.
    done: async (answer) => {
      const count = Number(answer.cancelledReservations) || 0;
      if (count) await showMessage(t('spaceForm.updateSuccess'), t('spaceForm.suspension.cancelledCount', { count }));
      else toast.success(t('spaceForm.updateSuccess'));
    },
    whenInFront: goBack,
  });
  const { values } = form;

  // Runs the same check that the form uses, ahead of submitting, just to learn where the errors
  // are. Of the fields it covers, windowOpenTime and endDate are the ones looked at here, as their
  // sections can be closed.
  const save = () => {
    // Opens sections with errors: the form can't scroll to a field in a closed one.
    const { windowOpenTime, endDate } = check(values, t);
    // A part can end up in the list twice: with window already open and its time wrong, the result
    // is window, window. That changes nothing, since includes finds it either way and closing
    // filters out every copy.
    setOpen([...open, ...(windowOpenTime ? ['window' as const] : []), ...(endDate ? ['suspension' as const] : [])]);
    form.submit();
  };
  // Makes the props by which the editor controls one folding section, ready to be spread into it.
  const section = (part: Part) => ({
    open: open.includes(part),
    onToggle: (on: boolean) => setOpen(on ? [...open, part] : open.filter((each) => each !== part)),
  });
  // Worked out from the current values at each render, so a closed section's line follows edits
  // that aren't saved yet.
  const summaries = useSummaries(values, files);

  // The role test stands around ClimateSection itself because that component loads the climates
  // once mounted: without the ADMIN role they aren't requested from here. It also writes its own
  // summary, which is why useSummaries leaves climate out.
  return (
    <FormScreen footer={<FormButtons title={t('spaceForm.saveSubmit')} busy={form.busy} onSubmit={save} />}>
      <FormSection title={t('spaceForm.sections.basic')}>
        <BasicFields form={form} />
      </FormSection>
      <FormSection title={t('spaceForm.sections.payment')}>
        <PaymentFields form={form} />
      </FormSection>
      <FormSection title={t('spaceForm.sections.limits')}>
        <LimitFields form={form} />
      </FormSection>
      <FormSection title={t('spaceForm.sections.schedule')} subtitle={t('spaceForm.scheduleSubtitle')}>
        <ScheduleFields form={form} />
      </FormSection>
      <FormSection
        title={t('spaceForm.sections.window')}
        subtitle={t('spaceForm.windowSubtitle')}
        summary={summaries.window}
        {...section('window')}
      >
        <WindowFields form={form} />
      </FormSection>
      <FormSection
        title={t('spaceForm.sections.security')}
        subtitle={t('spaceForm.securitySubtitle')}
        summary={summaries.security}
        {...section('security')}
      >
        <SecurityFields form={form} />
      </FormSection>
      <FormSection
        title={t('spaceForm.sections.usage')}
        subtitle={t('spaceForm.usageSubtitle')}
        summary={summaries.usage}
        {...section('usage')}
      >
        <IconPicker {...form.field('icon')} numbered />
        <PhotoField files={files} />
        <ManualsField files={files} />
        <UsageRulesField form={form} />
      </FormSection>
      <FormSection
        title={t('spaceForm.sections.suspension')}
        subtitle={t('spaceForm.suspension.help')}
        summary={summaries.suspension}
        {...section('suspension')}
      >
        <SuspensionFields form={form} />
      </FormSection>
      {hasRole(['ADMIN']) && <ClimateSection spaceId={space._id} {...section('climate')} />}
    </FormScreen>
  );
}

/** One line on the content of each section, shown while it is closed. */
function useSummaries(values: EditorValues, { photo, manuals }: SpaceFiles): Record<Exclude<Part, 'climate'>, string> {
  const { t } = useTranslation('adminUsers');
  const { maxAdvanceDays, windowOpenTime, securityInstructions, usageRules } = values;
  // Zero is a choice of its own here, so ?? and not || supplies the default: null reads as 45
  // minutes, while 0 gives the text for no reminder.
  const reminder = values.securityReminderMinutes ?? 45;
  const { isSuspended, startDate, endDate } = values;
  // Empty values are put in words by their defaults: 7 days ahead and an opening time of 00:00.
  // Instructions or rules made up of blanks count as none. With the suspension switched on but one
  // of its days missing, the line still says not suspended, as there is no range to name.
  return {
    window: t('spaceForm.summary.window', { days: maxAdvanceDays ?? 7, time: windowOpenTime || '00:00' }),
    security: [
      reminder ? t('spaceForm.summary.reminder', { count: reminder }) : t('spaceForm.summary.noReminder'),
      ...(securityInstructions.trim() ? [t('spaceForm.summary.withInstructions')] : []),
    ].join(' · '),
    usage: [
      t(photo ? 'spaceForm.summary.withPhoto' : 'spaceForm.summary.noPhoto'),
      t('spaceForm.summary.files', { count: manuals.length }),
      t(usageRules.trim() ? 'spaceForm.summary.withRules' : 'spaceForm.summary.noRules'),
    ].join(' · '),
    suspension:
      isSuspended && startDate && endDate
        ? t('spaceForm.summary.suspended', { start: dayInText(startDate), end: dayInText(endDate) })
        : t('spaceForm.summary.notSuspended'),
  };
}
