/*
 * Lets the administration choose whom a booking is for. The switch, the unit and the person are
 * all values of the booking form, so nothing is stored here. The chosen unit decides which members
 * are loaded, and these are the options for the person. Going over to the administration only
 * hides the unit and the person; both are still in the form when the switch goes back.
 */
import { useEffect } from 'react';
import { Text, StyleSheet } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { UnitMember } from '@/api/units';
import { TEXTS } from '@/config/theme';
import { useTranslation, type Translate } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { toast } from '@/kit/feedback';
import { Combo } from '@/kit/fields/Combo';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { UnitField, useBuildingUnits } from '@/kit/fields/UnitField';
import { useUnitMembers } from '@/kit/fields/useUnitMembers';
import type { FormPart } from '@/kit/forms/useForm';
import { getRoleLabel } from '@/kit/values/status';
import type { Choices } from './draft';

/**
 * Joins what there is, as in "name · role · tenant". The filter drops the `false` of someone who
 * isn't a tenant, so no separator is left dangling.
 */
const memberLabel = (member: UnitMember, t: Translate<'reservations'>) =>
  [fullNameOf(member), getRoleLabel(member.role), member.isTenant && t('create.admin.tenant')]
    .filter(Boolean)
    .join(' · ');

/** For whom the administration books: a unit, perhaps one of its people, or the administration itself. */
export function AdminBlock({ form }: { form: FormPart<Choices> }) {
  const { t } = useTranslation('reservations');
  const { forAdministration, unit, assignee } = form.values;
  const units = useBuildingUnits();
  const { data: members, error } = useUnitMembers(unit?._id);
  // In an effect, so that a failed load is told once and not again on each render.
  useEffect(() => {
    if (error) toast.error(t('create.admin.membersError'));
  }, [error, t]);
  // The field's own value and change handler are left out: the form holds the whole unit while the
  // field takes its id, and a new unit must also clear the assignee, who would otherwise be
  // someone from the previous one.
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

const styles = StyleSheet.create({ help: TEXTS.small });
