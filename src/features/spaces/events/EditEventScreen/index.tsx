/*
 * Loads the event named in the route and lets its details be changed in a form. The outer screen
 * deals with a missing id and with loading; the inner form is rendered only with an event to fill
 * it. `eventForm` converts and checks the values, `useForm` holds them and runs the saving, and a
 * finished save leads back to the previous screen. The cover travels in a request of its own,
 * after the other fields.
 */
import { eventsAPI, type Event } from '@/api/events';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { NumberField } from '@/kit/fields/NumberField';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { EventPresentationFields } from '../EventPresentationFields';
import { fieldsOf, formOf, problemsOf, type EventForm } from './eventForm';

/**
 * Unwraps the answer, since the first load and the form's `reread` both need the bare event.
 */
const read = async (id: string) => (await eventsAPI.getById(id)).event;

/** Edits an event, for its organiser and the administration. Its day and area belong to the booking and stay. */
export default function EditEventScreen({ navigation, route }: ScreenProps<'EditEvent'>) {
  const { t } = useTranslation('events');
  // The empty string marks a missing id: it keeps the request from being made and leads to the
  // empty state below.
  const eventId = route.params?.eventId ?? '';
  // Has to stand above the early return, because React needs the same hooks in the same order on
  // each render. That is why a missing id is handled by `enabled` and not by skipping the call.
  const load = useAsyncData(() => read(eventId), [eventId], {
    enabled: !!eventId,
    reloadOnFocus: false,
  });
  if (!eventId) {
    return (
      <ScreenContainer padded>
        <EmptyState
          title={t('detail.loadError')}
          actionLabel={t('editEvent.cancel')}
          onAction={() => navigation.goBack()}
        />
      </ScreenContainer>
    );
  }
  return (
    <AsyncForm load={load}>{(event) => <EditEventForm event={event} onSaved={() => navigation.goBack()} />}</AsyncForm>
  );
}

/**
 * A component of its own, so that `useForm` has a loaded event from its first render on.
 */
function EditEventForm({ event, onSaved }: { event: Event; onSaved: () => void }) {
  const { t } = useTranslation('events');
  const form = useForm(formOf, {
    record: event,
    reread: ({ _id }) => read(_id),
    together: [['costType', 'cost']],
    check: (values) => problemsOf(values, t),
    incomplete: t('editEvent.fixErrors'),
    // The fields go first: if that update fails, the cover stays untouched. If the cover's request
    // fails, the fields are already stored, and sending again repeats the update with the same
    // values.
    send: async (values, { coverUrl }) => {
      const { cover } = values;
      await eventsAPI.update(event._id, fieldsOf(values));
      // An existing cover needs no request. For 'area', the event's own picture is removed only if
      // it has one: an event without a cover opens as 'area', and saving it as it was must not ask
      // for a removal.
      if (cover.kind === 'new') await eventsAPI.uploadCover(event._id, cover);
      if (cover.kind === 'area' && coverUrl) await eventsAPI.removeCover(event._id);
    },
    about: ({ description }) => description,
    success: t('editEvent.saved'),
    failure: t('editEvent.error'),
    whenInFront: onSaved,
  });
  const { values, set } = form;
  // Worked out anew on each render, for the errors beside the fields and for the button, which
  // stays disabled while one is left. `check` runs the same rules on sending, so the two can't
  // disagree.
  const problems = problemsOf(values, t);
  /** Shows errors from the start, not only after a try to save. */
  const field = <N extends keyof EventForm>(name: N) => ({
    ...form.field(name),
    error: (problems[name] as string | false | undefined) || undefined,
  });
  // The cost is rendered only for a type other than NONE, and `problemsOf` skips it under the same
  // condition; otherwise an error in a hidden field could lock the button. The presentation fields
  // write through `set` with just the values that change, and a choice of cover has to set
  // `hasChosenCover` along with it.
  return (
    <FormScreen
      footer={
        <Button
          title={t('editEvent.save')}
          size="large"
          fullWidth
          loading={form.busy}
          disabled={Object.values(problems).some(Boolean)}
          onPress={form.submit}
        />
      }
    >
      <Input
        {...field('description')}
        label={t('editEvent.descriptionLabel')}
        placeholder={t('editEvent.descriptionPlaceholder')}
        required
        autoCapitalize="sentences"
      />
      <Input
        {...field('instructor')}
        label={t('editEvent.instructorLabel')}
        placeholder={t('editEvent.instructorPlaceholder')}
        autoCapitalize="words"
      />
      <SegmentedControl
        {...field('costType')}
        label={t('editEvent.costTypeLabel')}
        options={[
          { value: 'NONE', label: t('editEvent.costNone') },
          { value: 'PER_PERSON', label: t('editEvent.costPerPerson') },
          { value: 'GLOBAL', label: t('editEvent.costGlobal') },
        ]}
      />
      {values.costType !== 'NONE' && (
        <NumberField {...field('cost')} label={t('editEvent.costLabel')} placeholder="0.00" required money />
      )}
      <FieldRow>
        <Input {...field('minCapacity')} label={t('editEvent.minLabel')} placeholder="0" keyboardType="number-pad" />
        <Input
          {...field('maxCapacity')}
          label={t('editEvent.maxLabel')}
          placeholder={values.isUnlimited ? '—' : '1'}
          required={!values.isUnlimited}
          keyboardType="number-pad"
        />
      </FieldRow>
      <Input
        {...field('cutoff')}
        label={t('editEvent.cutoffLabel')}
        help={t('editEvent.cutoffHint')}
        placeholder="0"
        keyboardType="number-pad"
      />
      <EventPresentationFields
        spaceImageUrl={event.spaceImageUrl}
        spaceIcon={event.spaceIcon}
        cover={values.cover}
        onCover={(cover) => set({ cover, hasChosenCover: true })}
        style={values.style}
        onStyle={(style) => set({ style })}
        scriptTitle={values.scriptTitle}
        onScriptTitle={(scriptTitle) => set({ scriptTitle })}
        notes={values.notes}
        onNotes={(notes) => set({ notes })}
        disabled={form.busy}
      />
      <SegmentedControl
        {...field('roster')}
        label={t('editEvent.rosterLabel')}
        help={t(values.roster === 'public' ? 'editEvent.rosterPublicHint' : 'editEvent.rosterPrivateHint')}
        options={[
          { value: 'private', label: t('editEvent.rosterPrivate') },
          { value: 'public', label: t('editEvent.rosterPublic') },
        ]}
      />
    </FormScreen>
  );
}
