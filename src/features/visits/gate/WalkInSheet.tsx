/*
 * Opens a registration form with what was read from an identity document, lets the guard correct
 * it, and sends it as a visit. The form and its sending live in useWalkIn; the sheet itself
 * remembers which values still need a look and whether sending was tried. A press on the button
 * checks the form first, and hands its fields to the action if nothing is missing. Once that is
 * done, the sheet closes.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Unit } from '../../../api/records';
import { withAlpha } from '../../../config/color';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { toast } from '../../../kit/feedback';
import { Input } from '../../../kit/Input';
import { SegmentedControl } from '../../../kit/SegmentedControl';
import { Sheet } from '../../../kit/Sheet';
import { getVisitTypeLabel } from '../../../kit/status';
import { useAction } from '../../../kit/useAction';
import type { AsyncData } from '../../../kit/useAsyncData';
import { asDialog } from '../visit';
import { HostFields } from './HostFields';
import type { IdentityDocument } from './identityDocument';
import { SheetButtons } from './SheetButtons';
import { useWalkIn } from './useWalkIn';
import { missingIn, NOTE_LENGTH, WALK_IN_TYPES, walkInFields } from './walkIn';

interface Props {
  document: IdentityDocument;
  /**
   * Owned by the parent, so that opening a sheet for the next visitor doesn't load them again.
   */
  units: AsyncData<Unit[]>;
  onClose: () => void;
}

/** Registers one visitor, filled in from an identity document. */
export function WalkInSheet({ document: read, units, onClose }: Props) {
  const { t } = useTranslation('security');
  // What was cut from a barcode's text may hold its invisible separators.
  const number = read.document.replace(/\p{Cc}+/gu, ' ').trim();
  // A document of 8-734 and 1190 with separators in between arrives here as 8-734 1190: a run of
  // control characters becomes one space, and none are left at the ends.
  const { form, change, send } = useWalkIn({ visitors: [{ name: read.name, document: number, phone: '' }] });
  // Marks values that the guard should compare with the document; it warns but doesn't hold back
  // the sending. An edit clears the flag of its field. With both set, the warning is about the
  // name, and the one about the document follows once the name was edited.
  const [unread, setUnread] = useState({ name: read.nameIsDefault, document: Boolean(read.documentIsRaw) });
  // Keeps the errors hidden until the first attempt. From then on they follow the typing, since
  // what is missing is worked out at each render.
  const [tried, setTried] = useState(false);
  // The sheet has fields for a single visitor, and its handlers put back a list with this one
  // alone.
  const [visitor] = form.visitors;
  const missing = missingIn(form);

  const register = useAction(send, {
    failure: asDialog(t('scanner.registerError'), t('scanner.registerErrorText')),
    // The administration comes first: such a visit has no unit, so there is nothing to say about
    // its residents.
    success: (visit, { forAdministration }) => {
      if (forAdministration) return t('scanner.registerSuccessAdmin');
      return t(visit.noResidents ? 'scanner.registerSuccessNoResidents' : 'scanner.registerSuccess');
    },
    done: onClose,
  });
  const submit = () => {
    // Set before the check, so that an attempt that is turned back also brings out the errors
    // beside the fields.
    setTried(true);
    if (missing.any)
      toast.error(t('registerVisit.reviewFields')); // the field may be out of sight
    else void register.run(walkInFields(form));
  };

  // Choosing the administration clears the unit and sets the recipients to ALL within the same
  // change, so no render has the one without the other. Turning it off again doesn't bring the
  // unit back; it has to be chosen anew.
  return (
    <Sheet
      visible
      onClose={onClose}
      busy={register.busy}
      title={t('scanner.registerVisitorTitle')}
      contentContainerStyle={styles.content}
      footer={<SheetButtons title={t('common.register')} busy={register.busy} onPress={submit} onCancel={onClose} />}
    >
      {(unread.name || unread.document) && (
        <Text role="alert" style={styles.warning}>
          {t(unread.name ? 'scanner.reviewName' : 'scanner.reviewDocument')}
        </Text>
      )}
      <View>
        <Input
          label={t('scanner.visitorNameLabel')}
          required
          value={visitor.name}
          onChangeText={(name) => {
            // The spread keeps the document and the phone, since the list is handed over whole and
            // not merged visitor by visitor.
            change({ visitors: [{ ...visitor, name }] });
            setUnread({ ...unread, name: false });
          }}
          error={tried && missing.unnamed.length ? t('scanner.nameRequired') : undefined}
          autoCapitalize="words"
          autoComplete="name"
        />
        <Input
          label={t('scanner.documentLabel')}
          value={visitor.document}
          onChangeText={(document) => {
            change({ visitors: [{ ...visitor, document }] });
            // The guard has taken the document in hand, so its warning goes; the name's flag stays
            // as it was.
            setUnread({ ...unread, document: false });
          }}
          autoCapitalize="characters"
          autoCorrect={false}
        />
        <HostFields
          form={form}
          // A visit to the administration forgets the unit that was chosen before.
          change={(part) => change(part.forAdministration ? { ...part, unitId: null, recipients: 'ALL' } : part)}
          units={units}
          unitError={tried && missing.unit && t('scanner.unitRequired')}
        />
      </View>
      <Text style={styles.label}>{t('common.visitType')}</Text>
      <SegmentedControl
        accessibilityLabel={t('common.visitType')}
        options={WALK_IN_TYPES.map((value) => ({ value, label: getVisitTypeLabel(value) }))}
        value={form.visitType}
        onChange={(visitType) => change({ visitType })}
      />
      <View>
        <Input
          label={t('registerVisit.plateLabel')}
          placeholder={t('registerVisit.platePlaceholder')}
          value={form.plate}
          onChangeText={(plate) => change({ plate: plate.toUpperCase() })}
          autoCapitalize="characters"
          autoCorrect={false}
        />
        <Input
          label={t('registerVisit.noteLabel')}
          placeholder={t('registerVisit.notePlaceholder')}
          value={form.note}
          onChangeText={(note) => change({ note })}
          multiline
          maxLength={NOTE_LENGTH}
          autoCapitalize="sentences"
        />
      </View>
      <Text style={styles.text}>
        {t(form.forAdministration ? 'scanner.adminNotifyNote' : 'scanner.ownerNotifyNote')}
      </Text>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  content: { gap: SPACING.md, paddingBottom: SPACING.lg },
  warning: {
    ...TYPOGRAPHY.bodySm,
    color: COLORS.warningLight,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    overflow: 'hidden',
    backgroundColor: withAlpha(COLORS.warning, 0.14),
  },
  label: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});
