import { useEffect } from 'react';
import { Text, StyleSheet } from 'react-native';
import type { UnitMember } from '../../../api/records';
import { unitsAPI } from '../../../api/units';
import { COLORS, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation, type Translate } from '../../../i18n/text';
import { Card } from '../../../kit/Card';
import { Combo } from '../../../kit/Combo';
import { toast } from '../../../kit/feedback';
import { getRoleLabel } from '../../../kit/status';
import { SegmentedControl } from '../../../kit/SegmentedControl';
import { UnitField, useBuildingUnits } from '../../../kit/UnitField';
import { useAsyncData } from '../../../kit/useAsyncData';
import type { FormPart } from '../../../kit/useForm';
import type { Choices } from './draft';

export const memberLabel = (member: UnitMember, t: Translate<'reservations'>) =>
  [
    `${member.firstName} ${member.lastName}`.trim(),
    getRoleLabel(member.role),
    member.isTenant && t('create.admin.tenant'),
  ]
    .filter(Boolean)
    .join(' · ');

/** Whom the administration books for. */
export function AdminBlock({ form }: { form: FormPart<Choices> }) {
  const { t } = useTranslation('reservations');
  const { forAdministration, unit, assignee } = form.values;
  const units = useBuildingUnits();
  const members = useMembers(unit?._id);
  const { value: _unit, onChange: _onUnit, ...unitField } = form.field('unit');

  return (
    <Card title={t('create.admin.title')} variant="outlined">
      <SegmentedControl
        accessibilityLabel={t('create.admin.forWhom')}
        value={forAdministration ? 'admin' : 'unit'}
        onChange={(whom) => form.set({ forAdministration: whom === 'admin' })}
        disabled={form.busy}
        options={[
          { value: 'unit', label: t('create.admin.forUnit') },
          { value: 'admin', label: t('create.admin.forAdmin') },
        ]}
      />
      <Text style={styles.help}>{t(forAdministration ? 'create.admin.forAdminHelp' : 'create.admin.help')}</Text>
      {!forAdministration && (
        <>
          <UnitField
            {...unitField}
            units={units}
            failure={t('create.admin.unitsError')}
            label={t('create.admin.unitLabel')}
            placeholder={t('create.admin.unitPlaceholder')}
            required
            value={unit?._id}
            onChange={(_id, chosen) => form.set({ unit: chosen, assignee: null })}
          />
          <Combo
            label={t('create.admin.userLabel')}
            value={assignee?._id ?? ''}
            disabled={!unit || form.busy}
            onChange={(id) => form.set({ assignee: members.find(({ _id }) => _id === id) ?? null })}
            options={[
              { value: '', label: t('create.admin.userNone') },
              ...members.map((member) => ({ value: member._id, label: memberLabel(member, t) })),
            ]}
          />
        </>
      )}
    </Card>
  );
}

/** Those who live in a unit now. Nobody while they are on their way, least of all another unit's. */
function useMembers(unitId?: string): UnitMember[] {
  const { t } = useTranslation('reservations');
  const { data, error } = useAsyncData(async () => (await unitsAPI.getMembers(unitId!)).members ?? [], [unitId], {
    enabled: !!unitId,
    fresh: true,
    reloadOnFocus: false,
  });
  useEffect(() => {
    if (error) toast.error(t('create.admin.membersError'));
  }, [error, t]);
  return (data ?? []).filter(({ isActive }) => isActive !== false);
}

const styles = StyleSheet.create({ help: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary } });
