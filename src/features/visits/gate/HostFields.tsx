import { StyleSheet, View } from 'react-native';
import type { Unit } from '../../../api/records';
import { SPACING } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Card } from '../../../kit/Card';
import { RecipientSelector } from '../../../kit/RecipientSelector';
import { SwitchRow } from '../../../kit/SwitchRow';
import { UnitField } from '../../../kit/UnitField';
import type { AsyncData } from '../../../kit/useAsyncData';
import type { WalkInForm } from './walkIn';

type HostForm = Pick<WalkInForm, 'forAdministration' | 'unitId' | 'recipients'>;
interface Props {
  form: HostForm;
  onChange: (fields: Partial<HostForm>) => void;
  units: AsyncData<Unit[]>;
  unitError?: string;
}

/** Whom a walk-in visits: the administration, or a unit and those of its people who are told. */
export function HostFields({ form, onChange, units, unitError }: Props) {
  const { t } = useTranslation('security');
  return (
    <View style={styles.group}>
      <Card style={styles.switch}>
        <SwitchRow
          label={t('registerVisit.forAdminLabel')}
          help={t('registerVisit.forAdminHint')}
          value={form.forAdministration}
          onChange={(forAdministration) => onChange({ forAdministration })}
        />
      </Card>
      {!form.forAdministration && (
        <>
          <UnitField
            units={units}
            failure={t('registerVisit.unitsLoadError')}
            placeholder={t('common.selectUnit')}
            label={t('common.destinationUnit')}
            value={form.unitId}
            onChange={(unitId) => onChange({ unitId })}
            required
            error={unitError}
          />
          <RecipientSelector
            unitId={form.unitId}
            value={form.recipients}
            onChange={(recipients) => onChange({ recipients })}
          />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: SPACING.lg },
  switch: { paddingVertical: SPACING.md, paddingHorizontal: SPACING.lg },
});
