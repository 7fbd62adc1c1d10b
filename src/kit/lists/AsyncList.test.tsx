/*
 * Drives `AsyncList` together with `useAsyncData`, `useSearch` and `usePages`, with mocked
 * requests in place of a server. The tests at the top render the list and check what is visible
 * while a load is pending, has failed, or leaves outdated rows. The group at the end uses
 * `usePages` alone, and settles its requests in a chosen order to see which answers may change the
 * rows.
 */
import { useState } from 'react';
import { Text, TextInput } from 'react-native';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { initI18n } from '@/i18n/i18n';
import { toast } from '../feedback';
import { SearchField } from '../fields/SearchField';
import { useAsyncData } from '../loading/useAsyncData';
import { AsyncList } from './AsyncList';
import { useSearch } from './search';
import { usePages, type Page } from './usePages';

/**
 * `to` is excluded, so that ranges adjoin: 0 to 3 gives the ids 0, 1 and 2, and 3 to 6 goes on
 * from there.
 */
const people = (from: number, to: number) =>
  Array.from({ length: to - from }, (_, at) => ({ _id: `${from + at}`, name: `Núñez ${from + at}` }));
/**
 * Runs a change and lets the promises that follow from it update the state within `act`. A change
 * that returns a promise is awaited; without a change, this only waits for what is underway.
 */
const settle = (change: () => unknown = () => undefined) => act(async () => void (await change()));

// Texts that no test passes in, such as "Reintentar", come from the translations, so the language
// is set before anything renders.
beforeAll(() => initI18n('es'));

test('the search field is the same one while loading, after a failure, with rows and without', async () => {
  let fail: (error: Error) => void;
  const load = jest.fn().mockResolvedValue(people(0, 3));
  // Only the first request gets this promise, which the test rejects by hand; the retry falls back
  // to the three people above.
  load.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  function People() {
    const [query, setQuery] = useState('');
    const data = useAsyncData<ReturnType<typeof people>>(load, [], { initial: [] });
    return (
      <AsyncList
        load={data}
        items={useSearch(data.data, (person) => [person.name], query)}
        header={<SearchField placeholder="Buscar" value={query} onChange={setQuery} />}
        empty={{ title: 'Nadie' }}
        renderItem={(person) => <TextInput aria-label={person.name} />}
      />
    );
  }
  await render(<People />);
  // Taken while the list is loading, and compared by identity at the end: a field that was mounted
  // anew would have lost its focus.
  const field = screen.getByPlaceholderText('Buscar');
  expect(screen.getByLabelText('Cargando')).toBeTruthy();
  await settle(() => fail(new Error('Network Error')));
  await fireEvent.press(screen.getByText('Reintentar'));
  await settle();
  // Capitals and missing accents must still match "Núñez 2".
  await fireEvent.changeText(field, 'NUNEZ 2');
  expect(screen.getByLabelText('Núñez 2')).toBeTruthy();
  expect(screen.queryByLabelText('Núñez 1')).toBeNull();
  await fireEvent.changeText(field, 'x');
  expect(screen.getByText('Nadie')).toBeTruthy();
  expect(screen.getByPlaceholderText('Buscar')).toBe(field);
});

test('to a list without records the first can be added, also once it could not be read again', async () => {
  // The list is loaded but empty when the reload fails. `AsyncList` then leaves out the empty
  // state and offers only its button.
  const load = jest.fn().mockResolvedValueOnce([]).mockRejectedValueOnce(new Error('Network Error'));
  const add = jest.fn();
  let reload: () => unknown;
  function People() {
    const data = useAsyncData<{ _id: string }[]>(load, [], { initial: [] });
    reload = data.reload;
    const empty = { title: 'Nadie', actionLabel: 'Agregar', onAction: add };
    return <AsyncList load={data} empty={empty} renderItem={() => null} />;
  }
  await render(<People />);
  await settle();
  await settle(() => reload());
  expect(screen.getByText('No pudimos actualizar')).toBeTruthy();
  await fireEvent.press(screen.getByText('Agregar'));
  expect(add).toHaveBeenCalled();
});

test('after a failed reload, a search says that it finds nothing, but a filter doesn’t say that there is nothing', async () => {
  const load = jest.fn().mockResolvedValueOnce(people(0, 3)).mockRejectedValueOnce(new Error('Network Error'));
  let reload: () => unknown;
  function People({ query }: { query?: string }) {
    const data = useAsyncData(load, []);
    reload = data.reload;
    // Three records are loaded but `items` is empty, as if a filter had left nothing.
    return <AsyncList load={data} items={[]} query={query} empty={{ title: 'Nadie' }} renderItem={() => null} />;
  }
  const { rerender } = await render(<People />);
  await settle();
  expect(screen.getByText('Nadie')).toBeTruthy();
  await settle(() => reload());
  expect(screen.getByText('No pudimos actualizar')).toBeTruthy();
  expect(screen.queryByText('Nadie')).toBeNull();
  // Nothing is loaded again here: the query alone makes the list say that nothing was found,
  // although the error remains.
  await rerender(<People query="Ana" />);
  expect(screen.getByText('Nadie')).toBeTruthy();
});

test('further pages are asked for once each, and a failed one only when the person says so', async () => {
  let status = 'nuevo';
  // Page 2 holds the people 3 to 5, and page 3 ends with 8. `status` is read at each call, so
  // records fetched again show its current value.
  const fetchPage = jest.fn(async (page: number) => ({
    items: people((page - 1) * 3, page * 3).map((person) => ({ ...person, status })),
    pagination: { page, pages: 3, total: 9 },
  }));
  let pages: ReturnType<typeof usePages<{ _id: string; name: string; status: string }>>;
  function People() {
    pages = usePages(fetchPage, [], { loadMoreError: 'No pudimos cargar más' });
    return (
      <AsyncList
        {...pages}
        empty={{ title: 'Nadie' }}
        renderItem={(person) => <Text>{`${person.name} ${person.status}`}</Text>}
      />
    );
  }
  await render(<People />);
  await settle();
  expect(fetchPage).toHaveBeenCalledTimes(1);

  // The second call comes while the first is still loading and must not ask again: one request for
  // page 1 and one for page 2 make two.
  await settle(() => Promise.all([pages.more.load(), pages.more.load()]));
  expect(fetchPage).toHaveBeenCalledTimes(2);
  expect(screen.getByText('Núñez 5 nuevo')).toBeTruthy();

  // Applies to page 3 only once, so the retry gets the real answer.
  fetchPage.mockRejectedValueOnce(new Error('Network Error'));
  const told = jest.spyOn(toast, 'error');
  await settle(() => pages.more.load());
  expect(fetchPage).toHaveBeenCalledTimes(3);
  expect(told).toHaveBeenCalledWith('No pudimos cargar más');
  await fireEvent.press(screen.getByText('Reintentar'));
  await settle();
  expect(screen.getByText('Núñez 8 nuevo')).toBeTruthy();
  expect(pages!.more.hasMore).toBe(false);

  status = 'leído';
  await settle(() => pages.load.reloadQuietly());
  // Person 8 is on the last page, so the quiet reload has fetched page 3 again too, not just the
  // first.
  expect(screen.getByText('Núñez 8 leído')).toBeTruthy();
});

describe('a list in pages', () => {
  /** Answers that come when the test says so, each with one row, named after its filter and page. */
  async function open() {
    // Keyed by filter and page, like "a2". A repeated request replaces the earlier one, so that
    // the test settles the latest.
    const asked: Record<string, { answer: () => void; fail: () => void }> = {};
    const { result, rerender } = await renderHook(
      ({ filter }: { filter: string }) =>
        usePages<{ _id: string }>(
          (page) => {
            const name = `${filter}${page}`;
            return new Promise<Page<{ _id: string }>>((answer, reject) => {
              asked[name] = {
                answer: () =>
                  answer({ items: [{ _id: name }], pagination: { page, pages: 9, total: filter === 'a' ? 27 : 4 } }),
                fail: () => reject(new Error('Network Error')),
              };
            });
          },
          [filter],
        ),
      { initialProps: { filter: 'a' } },
    );
    const answer = async (...names: string[]) => {
      // Settled one by one, since an answer may be what makes the hook ask for the next page.
      for (const name of names) await settle(() => asked[name].answer());
    };
    const more = async (name: string) => {
      // `void` keeps `settle` from waiting for a promise that stays pending until the answer
      // below.
      await settle(() => void result.current.more.load());
      await answer(name);
    };
    return {
      result,
      rerender,
      asked,
      answer,
      more,
      rows: () => result.current.load.data.map(({ _id }) => _id).join(' '),
    };
  }

  test('a page that was still loading when the list was reloaded leaves no gap', async () => {
    const list = await open();
    await list.answer('a1');
    await list.more('a2');
    await settle(() => void list.result.current.more.load());
    await settle(() => void list.result.current.load.refresh());
    // The refresh starts over with page 1. Page 3, asked for before, must be dropped, or the rows
    // would be "a1 a3".
    await list.answer('a1', 'a3');
    expect(list.rows()).toBe('a1');
    await list.more('a2');
    expect(list.rows()).toBe('a1 a2');
  });

  test('a refresh that fails takes nothing away', async () => {
    const list = await open();
    await list.answer('a1');
    await list.more('a2');
    await settle(() => void list.result.current.load.refresh());
    await settle(() => list.asked.a1.fail());
    // The failed refresh must not reset the position either: the next page is still 3, not 2.
    await list.more('a3');
    await settle(() => void list.result.current.load.reloadQuietly());
    await list.answer('a1', 'a2', 'a3');
    expect(list.rows()).toBe('a1 a2 a3');
  });

  test('a late answer for another filter changes nothing', async () => {
    const list = await open();
    await list.answer('a1');
    await list.more('a2');
    await settle(() => void list.result.current.load.reloadQuietly());
    // The quiet reload has page 1 and now waits for "a2", which arrives only after the filter has
    // changed.
    await list.answer('a1');
    await list.rerender({ filter: 'b' });
    await list.answer('b1', 'a2');
    // The total tells the filters apart as well: 4 belongs to "b", while "a" would give 27.
    expect([list.rows(), list.result.current.total]).toEqual(['b1', 4]);
    await list.more('b2');
    expect(list.rows()).toBe('b1 b2');
  });
});
