import { useRef } from 'react';
import { StyleSheet, Text, View, type TextInputInstance } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Badge } from '../../../kit/Badge';
import { Button } from '../../../kit/Button';
import { Card } from '../../../kit/Card';
import { toast } from '../../../kit/feedback';
import { FormScreen } from '../../../kit/FormScreen';
import { Heading } from '../../../kit/Heading';
import type { ScreenProps } from '../../../kit/screens';
import { useBuildingUnits } from '../../../kit/UnitField';
import { useAction } from '../../../kit/useAction';
import { useFieldErrors } from '../../../kit/useFieldErrors';
import { useUnsavedChanges } from '../../../kit/useUnsavedChanges';
import { NoteField } from '../NoteField';
import { PlateField } from '../PlateField';
import { emptyVisitor } from '../visit';
import { VisitorForm } from '../VisitorForm';
import { VisitTypeControl } from '../VisitTypeControl';
import { HostFields } from './HostFields';
import { useWalkIn } from './useWalkIn';
import { isChanged, missingIn, walkInFields, type Missing } from './walkIn';

/** The guard's form for people who come without a pass. */
export default function RegisterVisitScreen({ navigation }: ScreenProps<'RegisterVisit'>) {
  const { t } = useTranslation('security');
  const units = useBuildingUnits();
  const { form, change, addVisitor, changeVisitor, removeVisitor, send } = useWalkIn(emptyVisitor);
  const { page, errors: missing, anchor, accept, forgive } = useFieldErrors<Missing>();
  const { visitors } = form;
  const noteField = useRef<TextInputInstance>(null);

  const register = useAction(send, {
    show: 'dialog',
    failureTitle: t('registerVisit.registerError'),
    done: (visit, { forAdministration }) => {
      const told = visit.noResidents ? 'registerVisit.successNoResidents' : 'registerVisit.success';
      toast.success(t(forAdministration ? 'scanner.registerSuccessAdmin' : told), { duration: 5000 });
    },
    whenInFront: () => navigation.goBack(),
  });
  useUnsavedChanges(!register.busy && isChanged(form));
  const submit = () => {
    if (accept(missingIn(form))) void register.run(walkInFields(form));
    else toast.error(t('registerVisit.reviewFields'));
  };

  const remove = (position: number) => {
    removeVisitor(position);
    forgive(); // those behind it have moved
  };

  return (
    <FormScreen
      ref={page}
      contentContainerStyle={styles.form}
      footer={
        <Button title={t('registerVisit.submit')} size="large" fullWidth loading={register.busy} onPress={submit} />
      }
    >
      <Text style={styles.text}>{t('registerVisit.subtitle')}</Text>
      <View ref={anchor('unit')}>
        <HostFields
          form={form}
          onChange={(fields) => {
            change(fields);
            if (!('recipients' in fields)) forgive('unit');
          }}
          units={units}
          unitError={missing.unit && t('registerVisit.selectUnitError')}
        />
      </View>

      <View style={styles.row}>
        <Heading>{t('common.visitors')}</Heading>
        <Badge
          size="small"
          variant="neutral"
          text={t(visitors.length === 1 ? 'registerVisit.visitorCountOne' : 'registerVisit.visitorCountOther', {
            count: visitors.length,
          })}
        />
      </View>
      {visitors.map((visitor, position) => (
        <View key={position} ref={anchor(`name${position}`)}>
          <VisitorForm
            words="guard"
            number={position + 1}
            visitor={visitor}
            onChange={(fields) => {
              changeVisitor(position, fields);
              if ('name' in fields) forgive(`name${position}`);
            }}
            onRemove={visitors.length > 1 ? () => remove(position) : undefined}
            plain={visitors.length === 1}
            error={missing[`name${position}`] && t('registerVisit.visitorNameRequired')}
            disabled={register.busy}
          />
        </View>
      ))}
      <Button
        title={t('registerVisit.addVisitor')}
        variant="outline"
        fullWidth
        disabled={register.busy}
        onPress={addVisitor}
      />

      <Heading>{t('common.visitType')}</Heading>
      <VisitTypeControl value={form.visitType} onChange={(visitType) => change({ visitType })} />
      <View>
        {visitors.length === 1 && (
          <PlateField
            value={form.plate}
            onChange={(plate) => change({ plate })}
            disabled={register.busy}
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={() => noteField.current?.focus()}
          />
        )}
        <NoteField
          ref={noteField}
          label={t('registerVisit.noteLabel')}
          placeholder={t('registerVisit.notePlaceholder')}
          value={form.note}
          onChange={(note) => change({ note })}
          disabled={register.busy}
        />
      </View>
      {!form.forAdministration && (
        <Card style={styles.card}>
          <Text style={styles.text}>{t('registerVisit.infoBox')}</Text>
        </Card>
      )}
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  form: { gap: SPACING.lg },
  card: { padding: SPACING.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});
