import { useRef, useState } from 'react';
import { StyleSheet, Text, View, type ScrollView } from 'react-native';
import type { VisitorFields } from '../../../api/visits';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Badge } from '../../../kit/Badge';
import { Button } from '../../../kit/Button';
import { Card } from '../../../kit/Card';
import { toast } from '../../../kit/feedback';
import { FormScreen } from '../../../kit/FormScreen';
import { Input } from '../../../kit/Input';
import type { ScreenProps } from '../../../kit/screens';
import { SegmentedControl } from '../../../kit/SegmentedControl';
import { getVisitTypeLabel } from '../../../kit/status';
import { useAction } from '../../../kit/useAction';
import { useUnsavedChanges } from '../../../kit/useUnsavedChanges';
import { asDialog } from '../visit';
import { HostFields } from './HostFields';
import { useBuildingUnits, useWalkIn } from './useWalkIn';
import { VisitorCard } from './VisitorCard';
import { isChanged, missingIn, NOTE_LENGTH, WALK_IN_TYPES, walkInFields } from './walkIn';

const emptyVisitor: VisitorFields = { name: '', document: '', phone: '', plate: '' };

/** The guard's form for people who come without a pass. */
export default function RegisterVisitScreen({ navigation }: ScreenProps<'RegisterVisit'>) {
  const { t } = useTranslation('security');
  const units = useBuildingUnits();
  const { form, change, send } = useWalkIn({ visitors: [emptyVisitor] });
  const { visitors } = form;
  const page = useRef<ScrollView>(null);
  const [missing, setMissing] = useState({ unit: false, unnamed: [] as number[] });

  const register = useAction(send, {
    failure: asDialog(t('registerVisit.registerError')),
    done: (visit, { forAdministration }) => {
      const told = visit.noResidents ? 'registerVisit.successNoResidents' : 'registerVisit.success';
      toast.success(t(forAdministration ? 'scanner.registerSuccessAdmin' : told), { duration: 5000 });
    },
    then: () => navigation.goBack(),
  });
  useUnsavedChanges(isChanged(form));

  const submit = () => {
    const found = missingIn(form);
    setMissing(found);
    if (!found.any) return void register.run(walkInFields(form));
    toast.error(t('registerVisit.reviewFields'));
    if (found.unit || found.unnamed.includes(0)) page.current?.scrollTo({ y: 0 });
  };
  const changeVisitor = (at: number, part: Partial<VisitorFields>) => {
    change({ visitors: visitors.map((visitor, index) => (index === at ? { ...visitor, ...part } : visitor)) });
    if (part.name !== undefined) setMissing({ ...missing, unnamed: missing.unnamed.filter((index) => index !== at) });
  };
  const removeVisitor = (at: number) => {
    change({ visitors: visitors.filter((_, index) => index !== at) });
    setMissing({ ...missing, unnamed: [] });
  };

  return (
    <FormScreen
      ref={page}
      contentContainerStyle={styles.content}
      footer={
        <Button title={t('registerVisit.submit')} size="large" fullWidth loading={register.busy} onPress={submit} />
      }
    >
      <Text style={styles.text}>{t('registerVisit.subtitle')}</Text>
      <HostFields
        form={form}
        change={(part) => {
          change(part);
          if ('unitId' in part || 'forAdministration' in part) setMissing({ ...missing, unit: false });
        }}
        units={units}
        unitError={missing.unit && t('registerVisit.selectUnitError')}
      />

      <View style={styles.heading}>
        <Text role="heading" style={styles.title}>
          {t('common.visitors')}
        </Text>
        <Badge
          size="small"
          text={t(visitors.length === 1 ? 'registerVisit.visitorCountOne' : 'registerVisit.visitorCountOther', {
            count: visitors.length,
          })}
        />
      </View>
      {visitors.map((visitor, index) => (
        <VisitorCard
          key={index}
          number={index + 1}
          visitor={visitor}
          onChange={(part) => changeVisitor(index, part)}
          onRemove={visitors.length > 1 ? () => removeVisitor(index) : undefined}
          nameMissing={missing.unnamed.includes(index)}
          readOnly={register.busy}
        />
      ))}
      <Button
        title={t('registerVisit.addVisitor')}
        variant="outline"
        fullWidth
        disabled={register.busy}
        onPress={() => change({ visitors: [...visitors, emptyVisitor] })}
      />

      <Text role="heading" style={styles.title}>
        {t('common.visitType')}
      </Text>
      <SegmentedControl
        accessibilityLabel={t('common.visitType')}
        options={WALK_IN_TYPES.map((value) => ({ value, label: getVisitTypeLabel(value) }))}
        value={form.visitType}
        onChange={(visitType) => change({ visitType })}
      />
      <View>
        {visitors.length === 1 && (
          <Input
            label={t('registerVisit.plateLabel')}
            placeholder={t('registerVisit.platePlaceholder')}
            value={form.plate}
            onChangeText={(plate) => change({ plate: plate.toUpperCase() })}
            autoCapitalize="characters"
            autoCorrect={false}
            returnKeyType="next"
            readOnly={register.busy}
          />
        )}
        <Input
          label={t('registerVisit.noteLabel')}
          placeholder={t('registerVisit.notePlaceholder')}
          value={form.note}
          onChangeText={(note) => change({ note })}
          multiline
          maxLength={NOTE_LENGTH}
          autoCapitalize="sentences"
          readOnly={register.busy}
        />
      </View>
      {!form.forAdministration && (
        <Card style={styles.info}>
          <Text style={styles.text}>{t('registerVisit.infoBox')}</Text>
        </Card>
      )}
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  content: { gap: SPACING.lg },
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { ...TYPOGRAPHY.h4, color: COLORS.text },
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  info: { padding: SPACING.lg },
});
