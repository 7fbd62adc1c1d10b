import { useState } from 'react';
import type { Unit } from '@/api/records';
import { unitsAPI } from '@/api/units';
import { ErrorBanner } from '../loading/states';
import { useAsyncData, type AsyncData } from '../loading/useAsyncData';
import { sortUnits } from '../values/units';
import { UnitPicker, type UnitPickerProps } from './UnitPicker';

/** Loads the building's units once they are `wanted`, and only once: a large building's list takes long to load. */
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

type Without<P, K extends string> = P extends unknown ? Omit<P, K> : never;

type Props = Without<UnitPickerProps, 'units' | 'loading'> & {
  units: AsyncData<Unit[]>;
  /** The message if the units could not be loaded. */
  failure: string;
};

/** A field for one or several of the building's units, with a banner above it if those could not be loaded. */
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
