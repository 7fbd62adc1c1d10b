/*
 * Pins down what `useAsyncData` shows and when its promises resolve, above all when answers come
 * late, in the wrong order or not at all. Most tests use a load that stays open until they answer
 * it: `calls[0]` is the run on mount, and later runs follow in the order they were started. Each
 * step goes through `settle`, so that the hook has rendered the outcome before `result.current` is
 * read.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { useAsyncData } from './useAsyncData';

/** A server whose answers come when the test says so. */
function heldLoads() {
  const calls: { answer: (value: string) => void; fail: (error: Error) => void }[] = [];
  // The promise runs this function at once, so a run is listed in `calls` as soon as the hook has
  // started it.
  const load = () => new Promise<string>((answer, fail) => calls.push({ answer, fail }));
  return { calls, load };
}

/**
 * `act` waits for whatever `change` returns. Callers therefore put `void` before a reload: its
 * promise resolves only after an answer that the test gives later, and waiting for it here would
 * never end.
 */
const settle = (change: () => void) => act(async () => change());

// The runs are 0 on mount, then 1 and 2. Once 2 has answered, neither the data of 1 nor the
// failure of 0 may have an effect.
test('of several answers in reverse order only the newest counts', async () => {
  const { calls, load } = heldLoads();
  const { result } = await renderHook(() => useAsyncData(load, []));
  expect(result.current.loading).toBe(true);

  for (let reloads = 0; reloads < 2; reloads++) await settle(() => void result.current.reload());
  await settle(() => calls[2].answer('new'));
  expect(result.current).toMatchObject({ data: 'new', loading: false, loaded: true });
  await settle(() => calls[1].answer('old'));
  await settle(() => calls[0].fail(new Error('Network Error')));
  expect(result.current).toMatchObject({ data: 'new', error: null });
});

test('a reload that a newer one replaces resolves with that one, once its data is shown', async () => {
  const { calls, load } = heldLoads();
  const { result, unmount } = await renderHook(() => useAsyncData(load, []));
  await settle(() => calls[0].answer('old'));
  const seen: unknown[] = [];
  // Reads the data at the moment the promise resolves, which shows whether the render came before
  // it.
  const look = () => void seen.push(result.current.data);
  await settle(() => void result.current.reloadQuietly().then(look));
  await settle(() => void result.current.reloadQuietly());
  // Run 1 has been replaced by run 2, so its answer must not resolve the first promise. Both
  // answer "new", so only the empty `seen` tells them apart.
  await settle(() => calls[1].answer('new'));
  expect(seen).toEqual([]);
  await settle(() => calls[2].answer('new'));
  expect(seen).toEqual(['new']);

  // Whoever waits for a reload isn't left hanging when the component goes away: `look` runs a
  // second time.
  await settle(() => void result.current.reloadQuietly().then(look));
  await unmount();
  await settle(() => calls[3].answer('never shown'));
  expect(seen).toHaveLength(2);
});

test('what is asked for in the same moment is asked for once', async () => {
  const { calls, load } = heldLoads();
  const { result } = await renderHook(() => useAsyncData(load, []));
  await settle(() => calls[0].answer('old'));
  const { reloadQuietly, follow, reload } = result.current;
  let shown = 0;
  // All three ask within one tick, so a single run is added to the one on mount, and its answer
  // resolves all three promises.
  await settle(() => [reloadQuietly, follow, reloadQuietly].forEach((ask) => void ask().then(() => shown++)));
  expect(calls).toHaveLength(2);
  await settle(() => calls[1].answer('new'));
  expect([shown, result.current.data]).toEqual([3, 'new']);

  // A quiet reload isn't answered by one whose failure wouldn't be shown.
  await settle(() => [follow, reloadQuietly, reload].forEach((ask) => void ask()));
  // The 2 runs so far and 3 new ones: with `follow` first, nothing is shared. Above, `follow` came
  // after a quiet reload and could join it.
  expect(calls).toHaveLength(5);
});

test('a quiet run that fails keeps the data and its time, and raises no flag', async () => {
  const { calls, load } = heldLoads();
  const seen: boolean[] = [];
  const { result } = await renderHook(() => {
    const data = useAsyncData(load, []);
    // Collects the flags of every render, as one that is raised only briefly would be missed by
    // looking at the end.
    seen.push(data.loading || data.refreshing);
    return data;
  });
  await settle(() => calls[0].answer('good'));
  const { lastUpdated } = result.current;
  // Forgets the first load, which may raise the flag. The array is emptied, not replaced, because
  // the hook's callback keeps adding to this one.
  seen.length = 0;

  const run = result.current.reloadQuietly();
  await settle(() => calls[1].fail(new Error('Network Error')));
  await run; // settles after a failure too
  expect(result.current).toMatchObject({ data: 'good', loaded: true, lastUpdated, error: { kind: 'network' } });
  expect(seen).not.toContain(true);
});

test('an answer asked for before a local change does not undo it', async () => {
  const { calls, load } = heldLoads();
  const { result } = await renderHook(() => useAsyncData(load, []));
  await settle(() => calls[0].answer('first'));

  await settle(() => void result.current.refresh());
  // The change comes while run 1 is under way, so what that run answers may date from before it.
  await settle(() => result.current.setData('changed here'));
  await settle(() => calls[1].answer('first'));
  expect(result.current.data).toBe('changed here');
  // The test never asked for run 2: the hook started it by itself to get data from after the
  // change. Once it has answered, the refresh counts as done.
  await settle(() => calls[2].answer('changed there too'));
  expect(result.current).toMatchObject({ data: 'changed there too', refreshing: false });
});

test('switched off it loads nothing and drops what is under way', async () => {
  const { calls, load } = heldLoads();
  const { result, rerender } = await renderHook(
    ({ enabled }: { enabled: boolean }) => useAsyncData(load, [], { initial: 'none', enabled }),
    { initialProps: { enabled: false } },
  );
  expect(result.current).toMatchObject({ loading: false, data: 'none' });
  // While switched off, a reload must still resolve, or this line would wait forever.
  await result.current.reload();
  expect(calls).toHaveLength(0);

  await rerender({ enabled: true });
  await waitFor(() => expect(result.current.loading).toBe(true));
  // Run 0 is still open here. Its answer comes after the switch and must leave the initial value
  // in place.
  await rerender({ enabled: false });
  await settle(() => calls[0].answer('late'));
  expect(result.current).toMatchObject({ loading: false, data: 'none', loaded: false });
});

test("another day's data is not shown while the new day's is loading, or has failed", async () => {
  const { calls, load } = heldLoads();
  // With `fresh`, new deps bring back `initial` at once. Without it the old data would stay,
  // marked as outdated, as a later test shows.
  const { result, rerender } = await renderHook(
    ({ day }: { day: string }) => useAsyncData(load, [day], { initial: 'none', fresh: true }),
    { initialProps: { day: 'monday' } },
  );
  await settle(() => calls[0].answer("monday's"));
  expect(result.current).toMatchObject({ data: "monday's", loaded: true });
  await rerender({ day: 'tuesday' });
  expect(result.current).toMatchObject({ data: 'none', loaded: false, loading: true });
  await settle(() => calls[1].fail(new Error('Network Error')));
  expect(result.current).toMatchObject({ data: 'none', loaded: false, loading: false, error: {} });
});

test('a record that is known already is there at once, and stays when it can not be brought up to date', async () => {
  const { calls, load } = heldLoads();
  // `known` counts as loaded from the first render, although run 0 is still open.
  const { result } = await renderHook(() => useAsyncData(load, [], { known: 'from the list' }));
  expect(result.current).toMatchObject({ data: 'from the list', loaded: true });
  await settle(() => calls[0].fail(new Error('Network Error')));
  expect(result.current).toMatchObject({ data: 'from the list', loaded: true, error: {} });
  await settle(() => void result.current.reload());
  await settle(() => calls[1].answer('newer'));
  expect(result.current).toMatchObject({ data: 'newer', error: null });
});

test('what stays from other deps is known as outdated, also once the new could not be had', async () => {
  const { calls, load } = heldLoads();
  const { result, rerender } = await renderHook(({ day }: { day: string }) => useAsyncData(load, [day]), {
    initialProps: { day: 'Monday' },
  });
  await settle(() => calls[0].answer("Monday's"));
  expect(result.current.outdated).toBe(false);
  await rerender({ day: 'Tuesday' });
  expect(result.current).toMatchObject({ data: "Monday's", outdated: true });
  // The failure doesn't clear `outdated`, since the data on show is still Monday's. Only Tuesday's
  // answer does.
  await settle(() => calls[1].fail(new Error('Network Error')));
  expect(result.current).toMatchObject({ data: "Monday's", outdated: true, loading: false });
  await settle(() => void result.current.reload());
  await settle(() => calls[2].answer("Tuesday's"));
  expect(result.current).toMatchObject({ data: "Tuesday's", outdated: false });
});

test('a bug in a load is logged once; a refusal and a lost connection are not', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  const { calls, load } = heldLoads();
  const { result } = await renderHook(() => useAsyncData(load, []));
  const refusal = Object.assign(new Error(), { response: { status: 400 } });
  const bug = new TypeError("Cannot read properties of undefined (reading 'network')");
  // The refusal and the bug have the same kind, yet only the bug is logged: the kind alone doesn't
  // decide that. The bug comes twice as the same object, to see that it isn't logged again.
  for (const [at, failure, kind] of [
    [0, refusal, 'unknown'],
    [1, new Error('Network Error'), 'network'],
    [2, bug, 'unknown'],
    [3, bug, 'unknown'],
  ] as const) {
    // Round 0 uses the run that the mount has started; the others need a reload first.
    if (at) await settle(() => void result.current.reload());
    await settle(() => calls[at].fail(failure));
    expect(result.current.error).toMatchObject({ kind });
  }
  expect(logged.mock.calls).toEqual([[bug]]);
});

test('an answer without its record is a failure, and takes nothing away; null is an answer', async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  const load = jest.fn(async (): Promise<string | null> => 'the record');
  const { result } = await renderHook(() => useAsyncData(load, []));
  // Holds for the next call only. The mount has already had "the record", which has to survive
  // this answer.
  load.mockResolvedValueOnce(undefined as unknown as string);
  await settle(() => void result.current.reload());
  expect(result.current).toMatchObject({ data: 'the record', error: { kind: 'unknown', status: undefined } });
  expect(logged).toHaveBeenCalledTimes(1);
  // Unlike undefined, null replaces the data and clears the error.
  load.mockResolvedValueOnce(null);
  await settle(() => void result.current.reload());
  expect(result.current).toMatchObject({ data: null, error: null });
});

// An `initial` list changes the rule of the test before: here undefined is no failure, and null
// doesn't reach the data.
test.each([undefined, null])('where the answer has %p for a list, the list is empty', async (missing) => {
  const { result } = await renderHook(() => useAsyncData<string[]>(async () => missing!, [], { initial: [] }));
  await waitFor(() => expect(result.current).toMatchObject({ data: [], loaded: true, error: null }));
});
