import type { Unit } from '@/api/records';
import { groupBy } from '@/kit/lists/listRows';
import { formatUnit, sortUnits } from '@/kit/values/units';

/** A unit of the registry, and whether it is the first or last one of its tower, which have round corners. */
export interface Entry {
  unit: Unit;
  isFirst: boolean;
  isLast: boolean;
}

interface Tower {
  tower: string;
  data: Entry[];
}

/** The units by tower, in the order in which people count them. */
export const towersOf = (units: readonly Unit[]): Tower[] =>
  groupBy(sortUnits(units), ({ tower }) => String(tower ?? ''))
    .sort((a, b) => a.key.localeCompare(b.key, undefined, { numeric: true }))
    .map(({ key, data }) => ({
      tower: key,
      data: data.map((unit, at) => ({ unit, isFirst: at === 0, isLast: at === data.length - 1 })),
    }));

export const nameOf = (unit: Unit) =>
  formatUnit(unit) || unit.fullName || [unit.tower, unit.floor, unit.number].filter(Boolean).join('-');

export const occupantsOf = ({ owners = [], residents = [] }: Unit) => owners.length + residents.length;
