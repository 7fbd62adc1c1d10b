/*
 * Holds the whole announcement in one state object and the messages about it in another, keyed by
 * field. Edits go through change or changeVisitor, which merge into the form, and editing a field
 * with a message takes that message away. Submitting validates first: if anything is found, the
 * page moves to the first field concerned, otherwise the announcement is sent and the new visit's
 * detail screen replaces this one. While the request runs, the inputs are disabled.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { VisitType } from '../../api/enums';
import { visitsAPI } from '../../api/visits';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { Badge } from '../../kit/Badge';
import { Button } from '../../kit/Button';
import { Card } from '../../kit/Card';
import { DateField } from '../../kit/DateField';
import { toDateKey } from '../../kit/dateKey';
import { FormScreen } from '../../kit/FormScreen';
import { Icon } from '../../kit/Icon';
import { Input } from '../../kit/Input';
import type { ScreenProps } from '../../kit/screens';
import { SegmentedControl } from '../../kit/SegmentedControl';
import { getVisitTypeLabel } from '../../kit/status';
import { nowHHMM, TimeField } from '../../kit/TimeField';
import { useAction } from '../../kit/useAction';
import { useUnsavedChanges } from '../../kit/useUnsavedChanges';
import {
  bodyOf,
  emptyVisitor,
  isBlank,
  validate,
  type Announcement,
  type FieldErrors,
  type FieldKey,
  type VisitorRow,
} from './announcement';
import { useAnchors } from './useAnchors';
import { asDialog } from './visit';
import { VisitorFields } from './VisitorFields';

/**
 * Limits the input and is also the maximum shown in the counter, so the two agree.
 */
export const NOTE_MAX = 500;
/**
 * The order here is the order of the segments on the screen.
 */
const TYPES = [VisitType.VISIT, VisitType.PROVIDER, VisitType.DELIVERY];

/** Announces a visit. Its pass opens in place of the form, ready to be shared. */
export default function CreateVisitScreen({ navigation }: ScreenProps<'CreateVisit'>) {
  const { t } = useTranslation('visits');
  // The initialiser is a function, so today's date and the current time are read once, when the
  // screen opens, and later renders don't move them.
  const [form, setForm] = useState<Announcement>(() => ({
    visitType: VisitType.VISIT,
    day: toDateKey(),
    time: nowHHMM(),
    note: '',
    visitors: [emptyVisitor()],
  }));
  // Holds translation keys, not finished texts; `errorOf` translates them while rendering.
  const [errors, setErrors] = useState<FieldErrors>({});
  // `page` goes to the FormScreen as its ref, `anchor` gives layout handlers to the views that
  // hold fields, and `show` takes the key of one of these fields. Date and time share a view, so
  // they share an anchor.
  const { form: page, anchor, show } = useAnchors<FieldKey>();
  const { note, visitors } = form;
  // Type, day and time start filled in, so changing them alone doesn't count as unsaved work. A
  // note of spaces doesn't either.
  useUnsavedChanges(!!note.trim() || !visitors.every(isBlank));

  const send = useAction(() => visitsAPI.create(bodyOf(form)), {
    failure: asDialog(t('create.createError')),
    // Replacing the form takes it off the stack, so going back from the visit doesn't lead to a
    // form that was already sent.
    then: ({ visit }) => navigation.replace('VisitDetail', { visit, showShareOptions: true }),
  });

  // Merges into the latest state, not the one of this render, so two changes in a row don't undo
  // each other.
  const change = (fields: Partial<Announcement>) => setForm((was) => ({ ...was, ...fields }));
  // Copies the errors without this key: from `date` and `name0`, clearing `date` leaves `name0`.
  const clear = (key: FieldKey) => setErrors(({ [key]: _, ...others }) => others);
  // Rows are known by their position, and so are their messages: the first visitor's name has the
  // key `name0`, the second's `name1`.
  const changeVisitor = (position: number, fields: Partial<VisitorRow>) => {
    setForm((was) => ({
      ...was,
      visitors: was.visitors.map((row, at) => (at === position ? { ...row, ...fields } : row)),
    }));
    // The row's message is about the name, so a change to another field, such as the phone, leaves
    // it standing.
    if ('name' in fields) clear(`name${position}`);
  };
  // Rows get this handler just while there is more than one, so the form keeps at least one
  // visitor.
  const removeVisitor = (position: number) => {
    change({ visitors: visitors.filter((_, at) => at !== position) });
    // With three visitors, removing the second turns `name2` into `name1`, and an old message
    // would stand at the wrong person. Submitting again finds what still applies.
    setErrors({}); // those behind it have moved
  };

  const submit = () => {
    const found = validate(form);
    setErrors(found);
    // The keys are listed from top to bottom as the fields stand on the screen, so with errors in
    // `time` and `name1` the page goes to the time. `found` itself promises no such order.
    const [first] = (['date', 'time', ...visitors.map((_, at) => `name${at}`)] as FieldKey[]).filter(
      (key) => found[key],
    );
    // `found` is used here because the `errors` of this render are still the old ones after
    // setErrors.
    if (first) show(first);
    else void send.run();
  };
  // Gives undefined for a field without a message, which the fields take as no error.
  const errorOf = (key: FieldKey) => errors[key] && t(errors[key]);

  return (
    <FormScreen
      ref={page}
      contentContainerStyle={styles.form}
      footer={<Button title={t('create.submit')} size="large" fullWidth loading={send.busy} onPress={submit} />}
    >
      <Text style={styles.text}>{t('create.subtitle')}</Text>

      <Card style={styles.card}>
        <Text style={styles.heading}>{t('create.visitType')}</Text>
        <SegmentedControl
          accessibilityLabel={t('create.visitType')}
          options={TYPES.map((value) => ({ value, label: getVisitTypeLabel(value) }))}
          value={form.visitType}
          onChange={(visitType) => change({ visitType })}
          disabled={send.busy}
        />
      </Card>

      <View onLayout={anchor('date', 'time')}>
        <Card style={[styles.card, styles.fields]}>
          <DateField
            label={t('create.expectedDateLabel')}
            required
            minDate={toDateKey()}
            value={form.day}
            onChange={(day) => {
              change({ day });
              clear('date');
            }}
            error={errorOf('date')}
            disabled={send.busy}
          />
          <TimeField
            label={t('create.expectedTimeLabel')}
            required
            value={form.time}
            onChange={(time) => {
              change({ time });
              clear('time');
            }}
            error={errorOf('time')}
            disabled={send.busy}
          />
        </Card>
      </View>

      <View style={styles.row}>
        <Text role="heading" style={styles.title}>
          {t('create.visitors')}
        </Text>
        <Badge size="small" variant="neutral" text={t('list.visitorsCount', { count: visitors.length })} />
      </View>
      {visitors.map((row, position) => (
        <View key={position} onLayout={anchor(`name${position}`)}>
          <VisitorFields
            number={position + 1}
            row={row}
            onChange={(fields) => changeVisitor(position, fields)}
            onRemove={visitors.length > 1 ? () => removeVisitor(position) : undefined}
            error={errorOf(`name${position}`)}
            disabled={send.busy}
          />
        </View>
      ))}
      <Button
        title={t('create.addVisitor')}
        icon="user-plus"
        variant="outline"
        fullWidth
        disabled={send.busy}
        onPress={() => change({ visitors: [...visitors, emptyVisitor()] })}
      />

      <Card style={styles.card}>
        <Input
          label={t('create.noteLabel')}
          placeholder={t('create.notePlaceholder')}
          multiline
          numberOfLines={3}
          maxLength={NOTE_MAX}
          value={note}
          onChangeText={(text) => change({ note: text })}
          editable={!send.busy}
        />
        <Text accessibilityLiveRegion="polite" style={styles.counter}>
          {t('create.noteCounter', { count: note.length, max: NOTE_MAX })}
        </Text>
      </Card>

      <Card style={[styles.card, styles.row]}>
        <Icon name="info" color={COLORS.info} size={20} />
        <Text style={[styles.text, styles.grow]}>{t('create.infoText')}</Text>
      </Card>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  form: { gap: SPACING.lg },
  card: { padding: SPACING.lg },
  fields: { gap: SPACING.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  grow: { flex: 1 },
  title: { ...TYPOGRAPHY.h4, color: COLORS.text },
  heading: { ...TYPOGRAPHY.label, color: COLORS.textSecondary, marginBottom: SPACING.sm },
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  counter: { ...TYPOGRAPHY.caption, color: COLORS.textTertiary, textAlign: 'right', marginTop: -SPACING.md },
});
