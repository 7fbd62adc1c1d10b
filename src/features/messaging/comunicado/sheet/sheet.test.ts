/*
 * Checks the notice sheet's text rules and its fitting loop. The word helpers and density steps
 * are called directly with plain values. `useFit` runs in a rendered hook, where hand-made layout
 * events stand for the phone's measurements. These must come in a workable order: the area's
 * height first, then a column height for each step.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { LayoutChangeEvent } from 'react-native';
import { densityStyles, nextDensity } from './density';
import { useFit } from './useFit';
import { capsRuns, hotCardIndex, initials, shownCards, symbolOf } from './words';

const strongIn = (text: string) =>
  capsRuns(text)
    .filter(({ strong }) => strong)
    .map((run) => run.text);

// One capital word alone stays normal, and a line break ends a run. `17` has no letters, so it
// parts two runs; `A` has a single letter and doesn't count, which leaves `PASO` alone.
test.each([
  ['Mañana NO HABRÁ AGUA en la torre', ['NO HABRÁ AGUA']],
  ['Corte de AGUA', []],
  ['AGUA\nLUZ', []],
  ['SIN AGUA 17 SIN LUZ', ['SIN AGUA', 'SIN LUZ']],
  [' NO HAY A PASO ', ['NO HAY']],
])('sets runs of capital words strong: %j', (text, strong) => {
  expect(strongIn(text)).toEqual(strong);
  // The runs joined must give back the text exactly, blanks at both ends included.
  expect(
    capsRuns(text)
      .map((run) => run.text)
      .join(''),
  ).toBe(text);
});

// The two functions read a label differently. For `SIN-AGUA`, the warning accepts the hyphen as a
// word's end, while the symbol lookup drops it, sees `SINAGUA` and falls back to `check`.
test.each([
  ['Sin agua', 'noWater', true],
  ['SIN-AGUA', 'check', true],
  ['Síntesis', 'check', false],
  ['Suspensión de ascensores', 'noWater', true],
  ['Cortesía', 'noWater', true],
  ['Evacuación', 'check', true],
  ['Llave de paso', 'valve', false],
  ['Horario', 'clock', false],
  ['Área', 'water', false],
  ['Torre A', 'buildings', false],
])('a card "%s" shows %s; a warning: %s', (label, symbol, isHot) => {
  expect(symbolOf(label)).toBe(symbol);
  expect(hotCardIndex([{ label, value: '1' }])).toBe(isHot ? 0 : -1);
});

test('shows complete cards only, three at most, and initials for a missing logo', () => {
  // The card without a value goes before the cut to three, so `4` still gets a place.
  const cards = ['1', '', '3', '4', '5'].map((value) => ({ label: 'FECHA', value }));
  expect(shownCards(cards).map(({ value }) => value)).toEqual(['1', '3', '4']);
  expect([initials('Edificio Central Norte'), initials('Sol'), initials('  ')]).toEqual(['EC', 'S', '—']);
});

test('a long text shrinks step by step until it fits, and never too small to read', () => {
  expect(nextDensity(1, 1001, 1000)).toBe(1);
  expect(nextDensity(1, 1100, 1000)).toBeCloseTo(0.953, 3);
  expect(nextDensity(1, 2000, 1000)).toBe(0.85);
  let density = 1;
  for (let step = 0; step < 20; step++) density = nextDensity(density, 5000, 1000);
  expect(density).toBe(0.55);
  expect(densityStyles(density).body).toMatchObject({ fontSize: 17, lineHeight: 25 });
});

const layout = (height: number) => ({ nativeEvent: { layout: { height } } }) as LayoutChangeEvent;

test.each([
  ['its last step leaves it as high as it was', 1307, [2478, 2056, 1649, 1512, 1436, 1363, 1321, 1321]],
  ['a long letterhead leaves it no room', 0, [900, 800, 700, 600, 600]],
])('a text that is too long is told to be so where %s', async (_, room, heights) => {
  const onFit = jest.fn();
  const { result } = await renderHook(() => useFit('a long text', { onFit }));
  await act(() => result.current.onAreaLayout(layout(room)));
  let measured = '';
  for (const height of heights) {
    // Read anew in each round, as `column` changes with every step of density.
    const { column, onColumnLayout } = result.current;
    // No system measures the same column twice while it keeps its height.
    if (measured !== `${column} ${height}`) await act(() => onColumnLayout(layout(height)));
    measured = `${column} ${height}`;
  }
  // The steps in between leave `isWhole` undefined and so report nothing; one `false` comes at the
  // end.
  expect(onFit.mock.calls).toEqual([[false]]);
});

test('a sheet is called fitted only by measurements of what it shows now', async () => {
  const onFit = jest.fn();
  const { result, rerender } = await renderHook((round: number) => useFit('a long text', { round, onFit }), {
    initialProps: 0,
  });
  await act(() => result.current.onAreaLayout(layout(1000)));
  await act(() => result.current.onColumnLayout(layout(2000)));
  expect(result.current.density).toBe(0.85);
  expect(onFit).not.toHaveBeenCalled();
  await act(() => result.current.onColumnLayout(layout(990)));
  expect(onFit).toHaveBeenCalledTimes(1);

  await rerender(1);
  expect(result.current.density).toBe(1);
  // The new round cleared the old 990; kept, it would be judged as the height at full size.
  await act(() => result.current.onAreaLayout(layout(1000))); // the column's own height isn't known yet
  expect(onFit).toHaveBeenCalledTimes(1);
  await act(() => result.current.onColumnLayout(layout(800)));
  expect(onFit).toHaveBeenCalledTimes(2);
});
