/*
 * Filters loaded parcels on the device, with the names prepared once per list instead of on each
 * keystroke.
 */
import { useMemo } from 'react';
import type { Package } from '@/api/packages';
import { fullNameOf } from '@/api/refs';
import { searchKey } from '@/kit/lists/search';
import { unitSearch } from '@/kit/values/units';

/** The parcels that are found by their sender, addressee or unit, in their order. */
export function useParcelSearch(parcels: Package[], query: string): Package[] {
  const names = useMemo(
    () => parcels.map((parcel) => [parcel.senderName, fullNameOf(parcel.recipientId)].map(searchKey).join('\n')),
    [parcels],
  );
  return useMemo(() => {
    const key = searchKey(query);
    const isInUnit = unitSearch(query);
    // `names` was mapped from `parcels`, so `at` fits both. An empty key returns the same array,
    // unfiltered.
    return key ? parcels.filter(({ unitId }, at) => names[at].includes(key) || isInUnit(unitId)) : parcels;
  }, [parcels, names, query]);
}
