import { useState } from 'react';
import type { Unit } from '../../../api/records';
import { unitsAPI } from '../../../api/units';
import { useTranslation } from '../../../i18n/text';
import { ErrorBanner } from '../../../kit/states';
import { UnitPicker } from '../../../kit/UnitPicker';
import { sortUnits } from '../../../kit/units';
import { useAsyncData, type AsyncData } from '../../../kit/useAsyncData';

/** Loaded when they are first wanted, and kept from then on: a large building's list is long for a weak connection. */
export function useBuildingUnits(wanted = true) {
  const [kept, setKept] = useState(false);
  const units = useAsyncData(async () => sortUnits((await unitsAPI.getAll()).units ?? []), [], {
    initial: [],
    enabled: wanted || kept,
    reloadOnFocus: false,
  });
  if (units.loaded && !kept) setKept(true);
  return units;
}

interface Props {
  units: AsyncData<Unit[]>;
  label: string;
  value: string | null;
  onChange: (unitId: string | null) => void;
  required?: boolean;
  error?: string;
}

/** One of the building's units. Below a failure to load them, since there is nothing to choose from then. */
export function UnitField({ units, ...field }: Props) {
  const { t } = useTranslation('security');
  const isEmpty = !units.data.length;
  return (
    <>
      {units.error && isEmpty && (
        <ErrorBanner
          message={t('registerVisit.unitsLoadError')}
          error={units.error}
          retrying={units.loading}
          onRetry={units.reload}
        />
      )}
      <UnitPicker
        units={units.data}
        placeholder={t('common.selectUnit')}
        loading={units.loading && isEmpty}
        {...field}
      />
    </>
  );
}
