import { useCallback, useState } from 'react';

/**
 * Keys for the rows of a form that are no more than texts: a row that is taken out takes its own along. Were they counted
 * through, the next row would become the one that was pressed, and a second press would take it out as well.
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
