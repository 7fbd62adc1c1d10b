import { useState } from 'react';
import type { Unit } from '../api/records';
import { unitsAPI } from '../api/units';
import { ErrorBanner } from './states';
import { UnitPicker } from './UnitPicker';
import { sortUnits } from './units';
import { useAsyncData, type AsyncData } from './useAsyncData';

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
  /** Told when the units could not be loaded. */
  failure: string;
  label: string;
  placeholder?: string;
  value: string | null;
  onChange: (unitId: string | null) => void;
  required?: boolean;
  error?: string;
}

/** One of the building's units. Below a failure to load them, since there is nothing to choose from then. */
export function UnitField({ units, failure, ...field }: Props) {
  const isEmpty = !units.data.length;
  return (
    <>
      {units.error && isEmpty && (
        <ErrorBanner message={failure} error={units.error} retrying={units.loading} onRetry={units.reload} />
      )}
      <UnitPicker units={units.data} loading={units.loading && isEmpty} {...field} />
    </>
  );
}
