import { StyleSheet, Text, View } from 'react-native';
import { visitsAPI } from '../../../api/visits';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Badge } from '../../../kit/Badge';
import { Button } from '../../../kit/Button';
import { Card } from '../../../kit/Card';
import { DateField } from '../../../kit/DateField';
import { toDateKey } from '../../../kit/dateKey';
import { FieldLabel } from '../../../kit/FieldFrame';
import { FormScreen } from '../../../kit/FormScreen';
import { Heading } from '../../../kit/Heading';
import { Icon } from '../../../kit/Icon';
import type { ScreenProps } from '../../../kit/screens';
import { nowHHMM, TimeField } from '../../../kit/TimeField';
import { useAction } from '../../../kit/useAction';
import { useFieldErrors } from '../../../kit/useFieldErrors';
import { useUnsavedChanges } from '../../../kit/useUnsavedChanges';
import { NoteField } from '../NoteField';
import { useVisitForm } from '../useVisitForm';
import { emptyVisitor, isBlank } from '../visit';
import { VisitorForm } from '../VisitorForm';
import { VisitTypeControl } from '../VisitTypeControl';
import { fieldsOf, validate, type Announcement, type Errors } from './announcement';

/** Announces a visit. Its pass opens in place of the form, ready to be shared. */
export default function CreateVisitScreen({ navigation }: ScreenProps<'CreateVisit'>) {
  const { t } = useTranslation('visits');
  const { form, change, addVisitor, changeVisitor, removeVisitor } = useVisitForm<Announcement>(() => ({
    visitType: 'VISIT',
    day: toDateKey(),
    time: nowHHMM(),
    note: '',
    visitors: [emptyVisitor],
  }));
  const { page, errors, anchor, accept, forgive } = useFieldErrors<Errors>();
  const { note, visitors } = form;

  const send = useAction(() => visitsAPI.create(fieldsOf(form)), {
    show: 'dialog',
    failureTitle: t('create.createError'),
    whenInFront: ({ visit }) => navigation.replace('VisitDetail', { visit, showShareOptions: true }),
  });
  useUnsavedChanges(!send.busy && (!!note.trim() || !visitors.every(isBlank)));
  const submit = () => {
    if (accept(validate(form))) void send.run();
  };

  const remove = (position: number) => {
    removeVisitor(position);
    forgive(); // those behind it have moved
  };

  return (
    <FormScreen
      ref={page}
      contentContainerStyle={styles.form}
      footer={<Button title={t('create.submit')} size="large" fullWidth loading={send.busy} onPress={submit} />}
    >
      <Text style={styles.text}>{t('create.subtitle')}</Text>

      <Card style={styles.card}>
        <FieldLabel label={t('create.visitType')} />
        <VisitTypeControl value={form.visitType} onChange={(visitType) => change({ visitType })} disabled={send.busy} />
      </Card>

      <View ref={anchor('date', 'time')}>
        <Card style={[styles.card, styles.fields]}>
          <DateField
            label={t('create.expectedDateLabel')}
            required
            minDate={toDateKey()}
            value={form.day}
            onChange={(day) => {
              change({ day });
              forgive('date');
            }}
            error={errors.date && t(errors.date)}
            disabled={send.busy}
          />
          <TimeField
            label={t('create.expectedTimeLabel')}
            required
            value={form.time}
            onChange={(time) => {
              change({ time });
              forgive('time');
            }}
            error={errors.time && t(errors.time)}
            disabled={send.busy}
          />
        </Card>
      </View>

      <View style={styles.row}>
        <Heading>{t('create.visitors')}</Heading>
        <Badge size="small" variant="neutral" text={t('list.visitorsCount', { count: visitors.length })} />
      </View>
      {visitors.map((visitor, position) => {
        const error = errors[`name${position}`];
        return (
          <View key={position} ref={anchor(`name${position}`)}>
            <VisitorForm
              words="resident"
              number={position + 1}
              visitor={visitor}
              onChange={(fields) => {
                changeVisitor(position, fields);
                if ('name' in fields) forgive(`name${position}`);
              }}
              onRemove={visitors.length > 1 ? () => remove(position) : undefined}
              error={error && t(error)}
              disabled={send.busy}
            />
          </View>
        );
      })}
      <Button
        title={t('create.addVisitor')}
        icon="user-plus"
        variant="outline"
        fullWidth
        disabled={send.busy}
        onPress={addVisitor}
      />

      <Card style={styles.card}>
        <NoteField
          counted
          label={t('create.noteLabel')}
          placeholder={t('create.notePlaceholder')}
          value={note}
          onChange={(text) => change({ note: text })}
          disabled={send.busy}
        />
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
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});
