/*
 * Draws the controls for scope, space, unit and status, and holds no state of its own. Every
 * control reports just the field it changes, and the caller merges that into the current filter
 * and passes the result back as the value. The clear button appears once a space or a unit is
 * chosen, and resets those two while leaving scope and status alone.
 */
import type { Unit } from '@/api/records';
import type { Space } from '@/api/spaces';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Combo } from '@/kit/fields/Combo';
import { FieldRow } from '@/kit/fields/Fields';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { UnitPicker } from '@/kit/fields/UnitPicker';

/**
 * The screen sends status, spaceId and unitId with its request but applies scope itself to the
 * bookings it has loaded, so changing the scope alone fetches nothing.
 */
export interface Filter {
  scope: 'all' | 'admin';
  status: 'all' | 'active' | 'cancelled';
  /** Empty for all. */
  spaceId: string;
  /**
   * Null for all units, unlike spaceId, whose "all" is an option of the combo with the value ''.
   */
  unitId: string | null;
}

interface Props {
  value: Filter;
  /**
   * Gets a partial filter, such as { scope: 'admin' }; using it as the whole filter would lose the
   * other fields.
   */
  onChange: (changes: Partial<Filter>) => void;
  spaces: readonly Space[];
  units: readonly Unit[];
  /**
   * Concerns the unit picker alone; the spaces combo shows whatever options it has.
   */
  loading: boolean;
}

/** Which of the building's bookings are shown. */
export function Filters({ value, onChange, spaces, units, loading }: Props) {
  const { t } = useTranslation('adminUsers');
  return (
    <>
      <SegmentedControl
        accessibilityLabel={t('calendar.scopeA11y')}
        options={[
          { value: 'all', label: t('calendar.scopeAll') },
          { value: 'admin', label: t('calendar.scopeMine') },
        ]}
        value={value.scope}
        onChange={(scope) => onChange({ scope })}
      />
      <FieldRow>
        <Combo
          label={t('calendar.space')}
          options={[
            { value: '', label: t('calendar.allSpaces') },
            ...spaces.map(({ _id, name }) => ({ value: _id, label: name })),
          ]}
          value={value.spaceId}
          onChange={(spaceId) => onChange({ spaceId })}
        />
        <UnitPicker
          label={t('calendar.unit')}
          title={t('calendar.unitModalTitle')}
          placeholder={t('calendar.allUnits')}
          units={units}
          loading={loading}
          allowClear
          value={value.unitId}
          onChange={(unitId) => onChange({ unitId })}
        />
      </FieldRow>
      <SegmentedControl
        accessibilityLabel={t('calendar.statusA11y')}
        options={[
          { value: 'all', label: t('calendar.statusAll') },
          { value: 'active', label: t('calendar.statusActiveFilter') },
          { value: 'cancelled', label: t('calendar.statusCancelledFilter') },
        ]}
        value={value.status}
        onChange={(status) => onChange({ status })}
      />
      {!!(value.spaceId || value.unitId) && (
        <Button
          title={t('calendar.clear')}
          variant="text"
          size="small"
          onPress={() => onChange({ spaceId: '', unitId: null })}
        />
      )}
    </>
  );
}
