/*
 * Feeds `useJustMoved` a series of id lists under fake timers and checks its answer at once, after
 * 650 ms and after 750 ms, either side of its 700 ms delay.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useJustMoved } from './useJustMoved';

test('after a row has left, or come in above, the list is moving until people can have seen that', async () => {
  jest.useFakeTimers();
  const { result, rerender } = await renderHook((ids: string) => useJustMoved(ids.split('')), { initialProps: '' });
  const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  // Each list follows the one above: adding d at the end shifts no row.
  for (const [ids, isMoving] of [
    ['abc', false], // the list was loaded
    ['abcd', false],
    ['acd', true],
    ['xacd', true],
  ] as const) {
    await rerender(ids);
    expect([ids, result.current]).toEqual([ids, isMoving]);
    await wait(650);
    expect(result.current).toBe(isMoving);
    await wait(100);
    expect(result.current).toBe(false);
  }
  jest.useRealTimers();
});
