import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Unit } from '../../../../api/records';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { toast } from '../../../../kit/feedback';
import { Input } from '../../../../kit/Input';
import { Notice } from '../../../../kit/Notice';
import { Sheet } from '../../../../kit/Sheet';
import { useAction } from '../../../../kit/useAction';
import type { AsyncData } from '../../../../kit/useAsyncData';
import { NoteField } from '../../NoteField';
import { PlateField } from '../../PlateField';
import { VisitTypeControl } from '../../VisitTypeControl';
import { HostFields } from '../HostFields';
import { useWalkIn } from '../useWalkIn';
import { missingIn, walkInFields } from '../walkIn';
import type { IdentityDocument } from './identityDocument';
import { SheetButtons } from './SheetButtons';

interface Props {
  document: IdentityDocument;
  units: AsyncData<Unit[]>;
  onClose: () => void;
}

/** Registers one visitor, filled in from an identity document. */
export function WalkInSheet({ document: read, units, onClose }: Props) {
  const { t } = useTranslation('security');
  // What was cut from a barcode's text may hold its invisible separators.
  const number = read.document.replace(/\p{Cc}+/gu, ' ').trim();
  const { form, change, changeVisitor, send } = useWalkIn({ name: read.name, document: number, phone: '' });
  const [unread, setUnread] = useState({ name: read.nameIsDefault, document: !!read.documentIsRaw });
  const [tried, setTried] = useState(false);
  const [visitor] = form.visitors;
  const missing = missingIn(form);

  const register = useAction(send, {
    show: 'dialog',
    failureTitle: t('scanner.registerError'),
    failure: t('scanner.registerErrorText'),
    success: (visit, { forAdministration }) => {
      if (forAdministration) return t('scanner.registerSuccessAdmin');
      return t(visit.noResidents ? 'scanner.registerSuccessNoResidents' : 'scanner.registerSuccess');
    },
    done: onClose,
  });
  const submit = () => {
    setTried(true);
    if (!Object.keys(missing).length) void register.run(walkInFields(form));
    else toast.error(t('registerVisit.reviewFields')); // the field may be out of sight
  };

  return (
    <Sheet
      visible
      onClose={onClose}
      busy={register.busy}
      dirty
      title={t('scanner.registerVisitorTitle')}
      contentContainerStyle={styles.content}
      footer={<SheetButtons title={t('common.register')} busy={register.busy} onPress={submit} onCancel={onClose} />}
    >
      {(unread.name || unread.document) && (
        <Notice tone="warning" alert text={t(unread.name ? 'scanner.reviewName' : 'scanner.reviewDocument')} />
      )}
      <View>
        <Input
          label={t('scanner.visitorNameLabel')}
          required
          value={visitor.name}
          onChange={(name) => {
            changeVisitor(0, { name });
            setUnread({ ...unread, name: false });
          }}
          error={tried && missing.name0 ? t('scanner.nameRequired') : undefined}
          autoCapitalize="words"
          autoComplete="name"
        />
        <Input
          label={t('scanner.documentLabel')}
          value={visitor.document}
          onChange={(document) => {
            changeVisitor(0, { document });
            setUnread({ ...unread, document: false });
          }}
          autoCapitalize="characters"
          autoCorrect={false}
        />
        <HostFields
          form={form}
          // A visit to the administration forgets the unit that was chosen before.
          onChange={(fields) => change(fields.forAdministration ? { ...fields, unitId: null } : fields)}
          units={units}
          unitError={tried && missing.unit ? t('scanner.unitRequired') : undefined}
        />
      </View>
      <Text style={styles.label}>{t('common.visitType')}</Text>
      <VisitTypeControl
        value={form.visitType}
        onChange={(visitType) => change({ visitType })}
        disabled={register.busy}
      />
      <View>
        <PlateField value={form.plate} onChange={(plate) => change({ plate })} />
        <NoteField
          label={t('registerVisit.noteLabel')}
          placeholder={t('registerVisit.notePlaceholder')}
          value={form.note}
          onChange={(note) => change({ note })}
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
  label: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});
