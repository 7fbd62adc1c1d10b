import { StyleSheet, View } from 'react-native';
import type { Unit } from '../../../api/records';
import { SPACING } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Card } from '../../../kit/Card';
import { RecipientSelector } from '../../../kit/RecipientSelector';
import { ErrorBanner } from '../../../kit/states';
import { SwitchRow } from '../../../kit/SwitchRow';
import { UnitPicker } from '../../../kit/UnitPicker';
import type { AsyncData } from '../../../kit/useAsyncData';
import type { WalkInForm } from './walkIn';

interface Props {
  form: WalkInForm;
  change: (part: Partial<WalkInForm>) => void;
  units: AsyncData<Unit[]>;
  unitError?: string | false;
}

/** Whom a walk-in visits: the administration, or a unit and those of its people who are told. */
export function HostFields({ form, change, units, unitError }: Props) {
  const { t } = useTranslation('security');
  return (
    <View style={styles.group}>
      <Card style={styles.switch}>
        <SwitchRow
          label={t('registerVisit.forAdminLabel')}
          helper={t('registerVisit.forAdminHint')}
          value={form.forAdministration}
          onValueChange={(forAdministration) => change({ forAdministration })}
        />
      </Card>
      {!form.forAdministration && (
        <>
          {units.error && !units.data.length && (
            <ErrorBanner
              message={t('registerVisit.unitsLoadError')}
              error={units.error}
              retrying={units.loading}
              onRetry={units.reload}
            />
          )}
          <UnitPicker
            units={units.data}
            value={form.unitId}
            onChange={(unitId) => change({ unitId, recipients: 'ALL' })}
            label={t('common.destinationUnit')}
            placeholder={t('common.selectUnit')}
            loading={units.loading && !units.data.length}
            error={unitError || undefined}
            required
          />
          <RecipientSelector
            unitId={form.unitId}
            value={form.recipients}
            onChange={(recipients) => change({ recipients })}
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
