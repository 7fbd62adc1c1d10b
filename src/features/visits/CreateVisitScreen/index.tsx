/*
 * Announces a visit through two hooks: useForm holds the fields, checks them and reports the
 * result, and useSendOnce does the sending. On submit the values pass through check, then
 * fieldsOf, then announce, and the visit that comes back opens in place of the form. The options
 * given to useSendOnce say how to find that visit in the user's own list and how to tell it from
 * others.
 */
import { StyleSheet, Text, View } from 'react-native';
import { timeNow } from '@/api/client';
import { idOf } from '@/api/refs';
import { visitsAPI, type VisitFields } from '@/api/visits';
import { SPACING, TEXTS } from '@/config/theme';
import { formatDayLabel, panamaDateKey } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { DateField } from '@/kit/fields/DateField';
import { FieldRow, Fields } from '@/kit/fields/Fields';
import { nowHHMM, TimeField } from '@/kit/fields/TimeField';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { Heading } from '@/kit/Heading';
import { Notice } from '@/kit/Notice';
import { OwnUnit } from '@/kit/OwnUnit';
import type { ScreenProps } from '@/kit/routing/screens';
import { toDateKey } from '@/kit/values/dateKey';
import { useAuth } from '@/session/session';
import { NoteField } from '../NoteField';
import { areSamePeople, emptyVisitor, isBlank, namesOf } from '../visit';
import { VisitorForm } from '../VisitorForm';
import { VisitTypeControl } from '../VisitTypeControl';
import { check, fieldsOf, type Announcement } from './announcement';

/**
 * A function, so that each opening of the form reads the day and time anew. The day comes from
 * `timeNow`, as does the earliest day the date field accepts.
 */
const emptyAnnouncement = (): Announcement => ({
  visitType: 'VISIT',
  day: toDateKey(timeNow()),
  time: nowHHMM(),
  note: '',
  visitors: [emptyVisitor],
});

/** Announces a visit. Its pass opens in place of the form, ready to be shared. */
export default function CreateVisitScreen({ navigation }: ScreenProps<'CreateVisit'>) {
  const { t } = useTranslation('visits');
  const { user } = useAuth();
  // Two visits count as the same when their Panama day and their people match. The hour isn't
  // compared: the same person at 10:00 and at 15:00 on one day is a match, on the next day not.
  const announce = useSendOnce({
    kind: 'announced visit',
    send: (fields: VisitFields) => visitsAPI.create(fields),
    // Takes the visit out of the answer, so that it has the same shape as the entries of `list`.
    recordIn: (answer) => answer.visit,
    list: async () => {
      const { visits = [] } = await visitsAPI.getMyVisits();
      // Keeps the visits this user created, so one that somebody else announced for the same
      // people and day isn't taken for theirs.
      return visits.filter(({ createdBy }) => idOf(createdBy) === user?._id);
    },
    // Somebody who comes on several days is announced for each of them.
    isSame: (visit, sent) =>
      panamaDateKey(visit.expectedDate) === panamaDateKey(sent.expectedDate) &&
      areSamePeople(visit.visitors, sent.visitors),
    madeAt: ({ createdAt }) => createdAt,
    // Names the people and the day, with `relative` off so that the text has the date itself and
    // stays right if it is read on another day.
    nameOf: ({ visitors, expectedDate }) =>
      `${namesOf(visitors)}, ${formatDayLabel(expectedDate, { relative: false })}`,
  });
  const form = useForm(emptyAnnouncement, {
    // Wrapped to hand over `t`, which `check` needs for its messages.
    check: (values) => check(values, t),
    send: (values) => announce(fieldsOf(values)),
    // Type, day and time are filled in from the start, so a change to them alone isn't counted.
    // Text in the note or a visitor who isn't blank is.
    changed: ({ note, visitors }) => !!note.trim() || !visitors.every(isBlank),
    show: 'dialog',
    failureTitle: t('create.createError'),
    about: ({ visitors }) => namesOf(visitors),
    successElsewhere: t('create.created'),
    // Without a visit there is nothing to open, so the screen goes back. With one, the form is
    // replaced and can't be returned to and sent again.
    whenInFront: (visit) =>
      visit ? navigation.replace('VisitDetail', { visit, showShareOptions: true }) : navigation.goBack(),
  });
  const { field, busy } = form;
  // Each entry has a `key` of its own, which keeps a row's state with its visitor when one above
  // it is removed. A position would shift.
  const visitors = form.entries('visitors');

  return (
    <FormScreen
      footer={<Button title={t('create.submit')} size="large" fullWidth loading={busy} onPress={form.submit} />}
    >
      <OwnUnit ifSeveral />
      <Text style={styles.text}>{t('create.subtitle')}</Text>

      <Fields card>
        <VisitTypeControl {...field('visitType')} label={t('create.visitType')} />
      </Fields>

      <Fields card>
        <FieldRow>
          <DateField {...field('day')} label={t('create.expectedDateLabel')} required minDate={toDateKey(timeNow())} />
          <TimeField {...field('time')} label={t('create.expectedTimeLabel')} required />
        </FieldRow>
      </Fields>

      <View style={styles.row}>
        <Heading>{t('create.visitors')}</Heading>
        <Badge size="small" variant="neutral" text={t('list.visitorsCount', { count: visitors.length })} />
      </View>
      {visitors.map((visitor, at) => (
        <VisitorForm
          key={visitor.key}
          words="resident"
          visitor={visitor}
          number={at + 1}
          removable={visitors.length > 1}
        />
      ))}
      <Button
        title={t('create.addVisitor')}
        icon="user-plus"
        variant="outline"
        fullWidth
        disabled={busy}
        onPress={() => form.add('visitors', emptyVisitor)}
      />

      <Fields card>
        <NoteField {...field('note')} counted label={t('create.noteLabel')} placeholder={t('create.notePlaceholder')} />
      </Fields>

      <Notice tone="info" text={t('create.infoText')} />
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  text: TEXTS.small,
});
