/*
 * Shows one form for two jobs: with an entry handed over it updates or removes that entry, without
 * one it creates a new one. `HandedOn` supplies the entry, `formOf` turns it into form values, and
 * `fieldsOf` turns the values back into what is sent, together with the building's reminders. A
 * new entry goes through `useSendOnce`, which gets the calendar's list to compare with. Saving and
 * deleting both end in `onDone`, which leaves the screen.
 */
import { calendarAPI, type CalendarFields, type CalendarItem } from '@/api/calendar';
import { propertiesAPI } from '@/api/properties';
import { formatDate, formatDayLabel, panamaDateKey } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { DeleteButton } from '@/kit/DeleteButton';
import { DateField } from '@/kit/fields/DateField';
import { Input } from '@/kit/fields/Input';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { TimeField } from '@/kit/fields/TimeField';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useAction } from '@/kit/forms/useAction';
import { isSame, useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { HandedOn } from '@/kit/loading/HandedOn';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { remindersOf, USUAL_REMINDERS } from '@/kit/values/reminders';
import { fieldsOf, formOf } from './entry';
import { RemindersField } from './RemindersField';

/**
 * A calendar item in the shape that creating deals with: `kind` is called `type` as in the fields
 * that are sent, and `_id` holds the item's id.
 */
type Stored = Omit<CalendarItem, 'kind'> & { _id: string; type: CalendarItem['kind'] };

/**
 * Looks the entry up in the whole list by its id; undefined once it is no longer there.
 */
const reread = async ({ id }: CalendarItem) => (await calendarAPI.list()).items?.find((each) => each.id === id);

/** Creates or edits one of the administration's own entries in the building's calendar. */
export default function CalendarEditScreen({ navigation, route }: ScreenProps<'CalendarEdit'>) {
  return (
    <HandedOn record={route.params?.entry} reread={reread}>
      {(entry) => <EntryForm entry={entry} onDone={() => navigation.goBack()} />}
    </HandedOn>
  );
}

/**
 * Whether `entry` is there decides everything that differs between creating and editing: the
 * request, the texts and the delete button.
 */
function EntryForm({ entry, onDone }: { entry?: CalendarItem; onDone: () => void }) {
  const { t } = useTranslation('calendar');
  // The usual reminders stand in until the building's own have loaded. They are not loaded again
  // on focus, so the basis that `fieldsOf` works with doesn't change when the person comes back to
  // the form.
  const { data: ofBuilding } = useAsyncData(async () => remindersOf((await propertiesAPI.getMy()).property), [], {
    initial: USUAL_REMINDERS,
    reloadOnFocus: false,
  });
  const create = useSendOnce<CalendarFields, Stored, void>({
    kind: 'calendar entry',
    send: calendarAPI.create,
    // Brings the listed items into the shape of `Stored`, so that `isSame` can compare their
    // `type` with the one that was sent.
    list: async () =>
      ((await calendarAPI.list()).items ?? []).map(({ kind, ...item }) => ({ ...item, _id: item.id, type: kind })),
    // Type, title and day identify an entry. The days are compared as Panama day keys, because the
    // two dates may be written differently and still mean the same day. The time and the
    // description don't count.
    isSame: ({ type, title, date }, sent) =>
      type === sent.type && title === sent.title && panamaDateKey(date) === panamaDateKey(sent.date),
    nameOf: ({ title, date }) => `${title}, ${formatDayLabel(date, { relative: false })}`,
  });

  /** The calendar shows no past days: an entry can't be moved to one, but works that have begun keep their own. */
  const ownDay = entry && panamaDateKey(entry.date);
  // Day keys are compared as text. If today is the 10th and the entry's own day is the 8th, the
  // 8th and the 10th pass while the 9th is refused. A new entry has no `ownDay`, so every day
  // before today is refused. False means that there is nothing to complain about.
  const tellPast = (date: string) => {
    const today = panamaDateKey();
    return date < today && date !== ownDay && t('common:field.earliest', { day: formatDate(today) });
  };
  const form = useForm(formOf, {
    record: entry,
    reread,
    together: [['followsBuilding', 'hours']],
    // A title of nothing but spaces counts as missing. An empty date gets its own message and
    // never reaches `tellPast`, where it would sort before today and be reported as a past day.
    check: ({ title, date }) => ({
      title: !title.trim() && t('edit.titleMissingMsg'),
      date: date ? tellPast(date) : t('edit.dateMissingMsg'),
    }),
    // Compares what would be sent and not the raw values, so a difference in the form that
    // `fieldsOf` evens out is no change. Both sides need the same `ofBuilding`, or the building's
    // reminders alone could look like an edit.
    changed: (values, saved) => !isSame(fieldsOf(values, ofBuilding), fieldsOf(saved, ofBuilding)),
    send: async (values) => {
      const fields = fieldsOf(values, ofBuilding);
      // An update names its entry by id, so repeating it can't make a second one. Only creating
      // needs the protection of `useSendOnce`.
      await (entry ? calendarAPI.update(entry.id, fields) : create(fields));
    },
    about: ({ title }) => title,
    success: t(entry ? 'edit.saved' : 'edit.created'),
    failure: `${t('edit.saveErrorTitle')}. ${t('edit.tryAgain')}`,
    whenInFront: onDone,
  });
  // Takes the entry as its argument, since a new form has none to remove; the button that runs it
  // is rendered only with an entry.
  const remove = useAction(({ id }: CalendarItem) => calendarAPI.remove(id), {
    ask: () => ({
      title: t('edit.deleteConfirmTitle'),
      message: t('edit.deleteConfirmMsg'),
      confirmText: t('edit.yesDelete'),
      destructive: true,
    }),
    about: ({ title }) => title,
    repeatable: true,
    success: t('edit.deleted'),
    failure: `${t('edit.deleteErrorTitle')}. ${t('edit.tryAgain')}`,
    whenInFront: onDone,
  });
  const { field } = form;

  // Each button is disabled while the other's request runs, so an entry isn't saved and deleted at
  // once. The date field starts at the entry's own day if that is past: with the 8th as own day
  // and the 10th as today, its minimum still admits the 9th, which `tellPast` then refuses.
  return (
    <FormScreen
      footer={
        <>
          <Button
            title={t(entry ? 'edit.saveChanges' : 'edit.addToCalendar')}
            size="large"
            fullWidth
            loading={form.busy}
            disabled={remove.busy}
            onPress={form.submit}
          />
          {entry && (
            <DeleteButton
              title={t('edit.delete')}
              loading={remove.busy}
              disabled={form.busy}
              onPress={() => remove.run(entry)}
            />
          )}
        </>
      }
    >
      <SegmentedControl
        {...field('type')}
        label={t('edit.typeLabel')}
        accessibilityLabel={t('edit.typeA11y')}
        options={(['EVENTO', 'MANTENIMIENTO'] as const).map((value) => ({ value, label: t(`kind.${value}`) }))}
      />
      <Input
        {...field('title')}
        label={t('edit.titleLabel')}
        placeholder={t('edit.titlePlaceholder')}
        required
        maxLength={120}
        autoCapitalize="sentences"
      />
      <DateField
        {...field('date')}
        label={t('edit.dateLabel')}
        required
        minDate={ownDay && ownDay < panamaDateKey() ? ownDay : panamaDateKey()}
      />
      <TimeField {...field('time')} label={t('edit.timeLabel')} placeholder={t('edit.timeNone')} clearable />
      <Input
        {...field('description')}
        label={t('edit.descriptionLabel')}
        placeholder={t('edit.descriptionPlaceholder')}
        multiline
      />
      <RemindersField form={form} ofBuilding={ofBuilding} />
    </FormScreen>
  );
}
