/*
 * A full-screen form that registers one or more visitors without a pass as a single walk-in. It
 * begins with one empty visitor and shares its rules, its sending and its host fields with the
 * scanner's sheet, but words the errors itself. On success it reports in a toast and goes back.
 * The number of visitors shapes the layout as well as the count shown.
 */
import { StyleSheet, Text, View } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { toast } from '@/kit/feedback';
import { useBuildingUnits } from '@/kit/fields/UnitField';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { NoteField } from '../NoteField';
import { PlateField } from '../PlateField';
import { emptyVisitor, namesOf } from '../visit';
import { VisitorForm } from '../VisitorForm';
import { VisitTypeControl } from '../VisitTypeControl';
import { HostFields } from './HostFields';
import { useWalkIn } from './useWalkIn';
import { check, emptyWalkIn, isChanged } from './walkIn';

/** The guard's form for people who come without a pass. */
export default function RegisterVisitScreen({ navigation }: ScreenProps<'RegisterVisit'>) {
  const { t } = useTranslation('security');
  // No condition is passed, unlike on the scanner's screen, where the units matter once a sheet is
  // open.
  const units = useBuildingUnits();
  // `check` holds the rules and takes the messages as an argument, so each form can word the same
  // failure in its own way.
  const form = useForm(() => emptyWalkIn(emptyVisitor), {
    check: (values) =>
      check(values, { unit: t('registerVisit.selectUnitError'), name: t('registerVisit.visitorNameRequired') }),
    incomplete: t('registerVisit.reviewFields'),
    send: useWalkIn(),
    changed: isChanged,
    show: 'dialog',
    failureTitle: t('registerVisit.registerError'),
    about: ({ visitors }) => namesOf(visitors),
    // The administration wins over `noResidents`, as no resident is told in that case. A missing
    // visit counts as plain success. The toast stays for 5000 ms, five seconds.
    done: (visit, { forAdministration }) => {
      const told = visit?.noResidents ? 'registerVisit.successNoResidents' : 'registerVisit.success';
      toast.success(t(forAdministration ? 'scanner.registerSuccessAdmin' : told), { duration: 5000 });
    },
    // Going back is kept apart from `done`, so the toast doesn't depend on this screen still being
    // in front.
    whenInFront: () => navigation.goBack(),
  });
  const { field, values, busy } = form;
  // Each entry brings its own `key`. Were the position used instead, removing the second of three
  // visitors would hand its input state to the third. The visible number does come from the
  // position, so the third then becomes number 2.
  const visitors = form.entries('visitors');

  // With one visitor the form is plain, can't be removed and comes with a plate field; with two,
  // both can be removed and the plate field is gone. `HostFields` gets no `forgetful`, so a chosen
  // unit outlasts a switch to the administration and back. Adding is disabled while busy, which
  // keeps the list from growing during sending.
  return (
    <FormScreen
      footer={<Button title={t('registerVisit.submit')} size="large" fullWidth loading={busy} onPress={form.submit} />}
    >
      <Text style={styles.text}>{t('registerVisit.subtitle')}</Text>
      <HostFields form={form} units={units} />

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
      {visitors.map((visitor, at) => (
        <VisitorForm
          key={visitor.key}
          words="guard"
          visitor={visitor}
          number={at + 1}
          removable={visitors.length > 1}
          plain={visitors.length === 1}
        />
      ))}
      <Button
        title={t('registerVisit.addVisitor')}
        variant="outline"
        fullWidth
        disabled={busy}
        onPress={() => form.add('visitors', emptyVisitor)}
      />

      <Heading>{t('common.visitType')}</Heading>
      <VisitTypeControl {...field('visitType')} />
      {visitors.length === 1 && <PlateField {...field('plate')} />}
      <NoteField
        {...field('note')}
        label={t('registerVisit.noteLabel')}
        placeholder={t('registerVisit.notePlaceholder')}
      />
      {!values.forAdministration && <Notice tone="warning" icon={null} text={t('registerVisit.infoBox')} />}
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  text: TEXTS.small,
});
