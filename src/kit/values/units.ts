import type { Ref, Unit } from '@/api/records';
import { idOf, recordOf } from '@/api/refs';
import type { Language } from '@/i18n/i18n';
import { searchKey } from '../lists/search';
import { labelOf } from './labels';

/** The fields of a unit that are used here. */
type UnitFields = Partial<Pick<Unit, 'tower' | 'floor' | 'number' | 'fullName' | 'label' | 'building'>>;

const fieldText = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? `${value}`.trim() : '');

// "Torre B" and "T. 2" are the towers "B" and "2"; "T2" keeps its letter.
const TOWER = /^(?:torre|tower|t)\.?\s+/i;
const FLOOR = /^(?:piso|floor|p)\.?\s+/i;
const NUMBER = /^(?:apto|apartamento|apt|unidad|unit)\.?\s+/i;

const partsOf = (unit: UnitFields) => ({
  tower: fieldText(unit.tower).replace(TOWER, ''),
  floor: fieldText(unit.floor).replace(FLOOR, ''),
  number: fieldText(unit.number).replace(NUMBER, ''),
});

const isNumeric = (text: string) => /^[0-9]+$/.test(text);

/**
 * "Torre A · Piso 12 · 12B", or "A 12-12B" in short; the empty text for a unit the server sent as an id only. In the
 * app's language, unless it goes into a text of another.
 */
export function formatUnit(
  unit: UnitFields | string | null | undefined,
  style: 'long' | 'short' = 'long',
  language?: Language,
): string {
  if (!unit || typeof unit !== 'object') return '';
  const { tower, floor, number } = partsOf(unit);
  if (!tower && !floor && !number) return fieldText(unit.fullName) || fieldText(unit.label);

  if (style === 'short') {
    const building = isNumeric(tower) ? labelOf('unit.towerShort', 'T', language) + tower : tower;
    // The number 123 already says that the unit is on floor 12.
    const told = floor && isNumeric(number) && number.length > floor.length && number.startsWith(floor);
    const door = [told ? '' : floor, number].filter(Boolean).join('-');
    return [building, door].filter(Boolean).join(' ');
  }
  return [
    tower && `${labelOf('unit.tower', 'Torre', language)} ${tower}`,
    floor && `${labelOf('unit.floor', 'Piso', language)} ${floor}`,
    number,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** "Torre A - 12B" → "torrea12b" */
export const normalizeUnitQuery = (text?: string | null) => searchKey(text).replace(/[\s\-_.·/,#]/g, '');

/** Everything a unit can be found by, normalised, none twice. */
export function unitSearchKeys(unit: UnitFields): string[] {
  const parts = partsOf(unit);
  const [t, f, n] = [parts.tower, parts.floor, parts.number].map(normalizeUnitQuery);
  const [initial = ''] = t;
  const names = [unit.building, unit.fullName, unit.label].map((name) => normalizeUnitQuery(fieldText(name)));
  const keys = [
    f + n,
    t + f + n,
    initial + f + n,
    t + n,
    `t${t}p${f}${n}`,
    `torre${t}piso${f}${n}`,
    `tower${t}floor${f}${n}`,
    `torre${t}`,
    `piso${f}`,
    t,
    f,
    n,
    ...names,
  ];
  return [...new Set(keys.filter(Boolean))];
}

interface Known {
  /** All search keys in one text, each between line breaks: a single `includes` searches them all. */
  keys: string;
  order: string[];
}

/** Texts to search and sort by, cached per record. That is safe, since records are never mutated. */
const known = new WeakMap<UnitFields, Known>();

function know(unit: UnitFields): Known {
  let entry = known.get(unit);
  if (!entry) {
    const { tower, floor, number } = partsOf(unit);
    entry = {
      keys: `\n${unitSearchKeys(unit).join('\n')}\n`,
      order: [tower, floor, number, fieldText(unit.fullName) || fieldText(unit.label)],
    };
    known.set(unit, entry);
  }
  return entry;
}

interface Query {
  whole: string;
  words: string[];
}
const readQuery = (query?: string | null): Query => ({
  whole: normalizeUnitQuery(query),
  words: (query ?? '').split(/\s+/).map(normalizeUnitQuery).filter(Boolean),
});

function rank(unit: UnitFields, { whole, words }: Query): number {
  if (!whole) return 0;
  const { keys } = know(unit);
  if (!keys.includes(whole)) return words.length > 1 && words.every((word) => keys.includes(word)) ? 3 : -1;
  if (keys.includes(`\n${whole}\n`)) return 0;
  return keys.includes(`\n${whole}`) ? 1 : 2;
}

/** 0 for the best match to 3 for a weak one, -1 for none. */
export const unitMatchRank = (unit: UnitFields, query?: string | null) => rank(unit, readQuery(query));
export const matchUnit = (unit: UnitFields, query?: string | null) => unitMatchRank(unit, query) >= 0;

/** Searches a long list of records by their units. The result is cached per unit, which may have many records. */
export function unitSearch(query?: string | null): (unit: Ref<Unit> | null | undefined) => boolean {
  const asked = readQuery(query);
  const found = new Map<string, boolean>();
  return (ref) => {
    const unit = recordOf(ref);
    if (!unit) return false;
    const id = idOf(unit);
    if (!found.has(id)) found.set(id, rank(unit, asked) >= 0);
    return found.get(id)!;
  };
}

const collator = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' });

function compareTexts(a: string, b: string): number {
  if (a === b) return 0;
  // Most parts are plain numbers, and phones take long over a real comparison.
  if (isNumeric(a) && isNumeric(b)) return Number(a) - Number(b);
  return collator.compare(a, b);
}

/** By tower, floor, number, name; "2" before "10". */
export function compareUnits(a: UnitFields, b: UnitFields): number {
  const [first, second] = [know(a).order, know(b).order];
  for (let i = 0; i < first.length; i++) {
    const difference = compareTexts(first[i], second[i]);
    if (difference) return difference;
  }
  return 0;
}

export const sortUnits = <T extends UnitFields>(units: readonly T[]): T[] => [...units].sort(compareUnits);

/** The matching units of a list that is in order already: the best matches first, each group in the list's order. */
export function filterSortedUnits<T extends UnitFields>(sorted: readonly T[], query?: string | null): T[] {
  const asked = readQuery(query);
  const ranked: T[][] = [[], [], [], []];
  for (const unit of sorted) ranked[rank(unit, asked)]?.push(unit);
  return ranked.flat();
}

/** The matching units, the best matches first; without a query all of them, in order. */
export const filterUnits = <T extends UnitFields>(units: readonly T[], query?: string | null): T[] =>
  filterSortedUnits(sortUnits(units), query);
