import { useMemo } from 'react';

type Text = string | number | null | undefined;

/** "  Peñón  Ágil " → "penon agil": case, accents and extra spaces don't count. */
export const searchKey = (text: Text): string =>
  String(text ?? '')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/\s+/g, ' ')
    .trim();

/** One key for all the texts of a record. A word of the query never matches across two of them. */
const keyFor = (texts: readonly Text[]) => texts.map(searchKey).join('\n');

/** Every word of the query is somewhere in the key, in any order: "perez ana" finds "Ana Pérez". */
const matches = (key: string, words: readonly string[]) => words.every((word) => key.includes(word));

const wordsOf = (query: string) => searchKey(query).split(' ').filter(Boolean);

export const matchesSearch = (texts: readonly Text[], query: string) => matches(keyFor(texts), wordsOf(query));

/** The records in which the query is found, in their order. Their texts are prepared once per list. */
export function useSearch<T>(items: readonly T[], textsOf: (item: T) => readonly Text[], query: string): readonly T[] {
  const keys = useMemo(() => {
    return items.map((item) => keyFor(textsOf(item)));
    // eslint-disable-next-line react-hooks/exhaustive-deps -- the texts follow from the items
  }, [items]);
  return useMemo(() => {
    const words = wordsOf(query);
    return words.length ? items.filter((_, index) => matches(keys[index], words)) : items;
  }, [items, keys, query]);
}
