import { isSame, keyOf, withKeyOf } from './formParts';

/** What a form started with, and what it holds. */
export interface Version<V> {
  first: V;
  values: V;
}

type ApartBy<List> = List extends readonly (infer E)[] ? (E extends object ? keyof E : true) : never;
/** Lists in which each entry counts for itself, by the member that tells entries apart: true for plain values. */
export type Apart<V> = { readonly [N in keyof V]?: ApartBy<V[N]> };

/**
 * The values that others have stored, with what was changed here. The versions are the form as it is now, and as failed
 * attempts have sent it: the server may have stored those, so that setting a value back is a change, too.
 */
export function merged<V extends object>(
  theirs: V,
  versions: readonly [now: Version<V>, ...tried: Version<V>[]],
  together: readonly (readonly (keyof V)[])[] = [],
  apart: Apart<V> = {},
): V {
  const shown = versions[0].values;
  const names = Object.keys(theirs) as (keyof V)[];
  const changed = names.filter((name) => versions.some(({ first, values }) => !isSame(first[name], values[name])));
  const own = new Set(changed);
  // A price that was changed here brings its currency. If others have changed that, it brings the other prices in turn,
  // whichever group is listed first.
  const leads = (name: keyof V) => changed.includes(name) || (own.has(name) && !isSame(shown[name], theirs[name]));
  together.forEach(() => together.forEach((group) => group.some(leads) && group.forEach((name) => own.add(name))));
  const valueOf = (name: keyof V) => {
    const by = apart[name];
    if (!by) return own.has(name) ? shown[name] : theirs[name];
    const lists = versions.map(({ first, values }) => ({ first: first[name], values: values[name] }));
    return mergedList(theirs[name] as Entry[], lists as Version<Entry[]>[], by as string | true);
  };
  // An unchanged list stays the same object: otherwise all its entries would be re-rendered.
  const kept = (name: keyof V, value: unknown) =>
    typeof value === 'object' && isSame(value, shown[name]) ? shown[name] : value;
  return Object.fromEntries(names.map((name) => [name, kept(name, valueOf(name))])) as V;
}

/** An object, or a plain value that is its own id. */
type Entry = any;

function mergedList(theirs: Entry[], versions: Version<Entry[]>[], by: string | true): Entry[] {
  const idOf = (entry: Entry) => (by === true ? entry : (entry[by] ?? keyOf(entry)));
  const find = (list: Entry[], id: unknown) => list.find((each) => idOf(each) === id);
  const [now, ...tried] = by === true ? versions : withStoredIds(theirs, versions, by);
  const isOwn = (id: unknown) =>
    [now, ...tried].some(({ first, values }) => !isSame(find(first, id), find(values, id)));
  return [
    ...theirs.flatMap((each) => (isOwn(idOf(each)) ? (find(now.values, idOf(each)) ?? []) : each)),
    ...now.values.filter((each) => isOwn(idOf(each)) && !find(theirs, idOf(each))),
  ];
}

/** Entries that were added here have no id. If the server has stored one, this gives it the id that it has there. */
function withStoredIds(theirs: Entry[], versions: Version<Entry[]>[], by: string): Version<Entry[]>[] {
  const ids = new Map<string, unknown>();
  // What doesn't apply to an entry isn't stored, though the form keeps it.
  const isStored = (entry: Entry, stored: Entry) =>
    Object.keys(stored).every((name) => name === by || stored[name] === null || isSame(entry[name], stored[name]));
  for (const { first, values } of versions) {
    const before = first.map((each) => each[by]);
    for (const added of [...first, ...values]) {
      if (added[by] || ids.has(keyOf(added))) continue;
      const taken = [...before, ...ids.values()];
      const stored = theirs.find((each) => !taken.includes(each[by]) && isStored(added, each));
      if (stored) ids.set(keyOf(added), stored[by]);
    }
  }
  const withId = (entry: Entry) => {
    const id = ids.get(keyOf(entry));
    return id ? withKeyOf(entry, { ...entry, [by]: id }) : entry;
  };
  return versions.map(({ first, values }) => ({ first: first.map(withId), values: values.map(withId) }));
}
