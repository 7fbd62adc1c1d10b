import { useCallback, useState } from 'react';

/**
 * Keys for form rows without an id, like plain texts. With the index as key, the next row would take the place of a
 * removed one, and the second touch of a double tap would remove it as well.
 *
 *     const rows = useRowKeys(points.length);
 *     points.map((point, at) => <Point key={rows.keys[at]} onRemove={() => { rows.remove(at); … }} … />)
 */
export function useRowKeys(count: number) {
  const [keys, setKeys] = useState<readonly number[]>([]);
  if (keys.length !== count) {
    const next = Math.max(0, ...keys) + 1;
    setKeys(Array.from({ length: count }, (_, at) => keys[at] ?? next + at));
  }
  const remove = useCallback((at: number) => setKeys((was) => was.filter((_, each) => each !== at)), []);
  return { keys, remove };
}
