import { useState } from 'react';
import { Text, TextInput } from 'react-native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { initI18n } from '../i18n/i18n';
import { AsyncList } from './AsyncList';
import { useSearch } from './search';
import { SearchField } from './SearchField';
import { useAsyncData } from './useAsyncData';
import { usePages } from './usePages';

const people = (from: number, to: number) =>
  Array.from({ length: to - from }, (_, at) => ({ _id: `${from + at}`, name: `Núñez ${from + at}` }));
const settle = (change: () => unknown = () => undefined) => act(async () => void (await change()));

beforeAll(() => initI18n('es'));

test('the search field is the same one while loading, after a failure, with rows and without', async () => {
  const load = jest.fn().mockRejectedValueOnce(new Error('Network Error')).mockResolvedValue(people(0, 3));
  function People() {
    const [query, setQuery] = useState('');
    const data = useAsyncData<ReturnType<typeof people>>(load, [], { initial: [] });
    return (
      <AsyncList
        load={data}
        items={useSearch(data.data, (person) => [person.name], query)}
        header={<SearchField placeholder="Buscar" value={query} onChangeText={setQuery} />}
        empty={{ title: 'Nadie' }}
        renderItem={(person) => <TextInput aria-label={person.name} />}
      />
    );
  }
  render(<People />);
  const field = screen.getByPlaceholderText('Buscar');
  expect(screen.getByLabelText('Cargando')).toBeTruthy();
  await settle();
  fireEvent.press(screen.getByText('Reintentar'));
  await settle();
  fireEvent.changeText(field, 'NUNEZ 2');
  expect(screen.getByLabelText('Núñez 2')).toBeTruthy();
  expect(screen.queryByLabelText('Núñez 1')).toBeNull();
  fireEvent.changeText(field, 'x');
  expect(screen.getByText('Nadie')).toBeTruthy();
  expect(screen.getByPlaceholderText('Buscar')).toBe(field);
});

test('further pages are asked for once each, and a failed one only when the person says so', async () => {
  let status = 'nuevo';
  const fetchPage = jest.fn(async ({ page }: { page: number }) => ({
    items: people((page - 1) * 3, page * 3).map((person) => ({ ...person, status })),
    hasMore: page < 3,
  }));
  let pages: ReturnType<typeof usePages<{ _id: string; name: string; status: string }>>;
  function People() {
    pages = usePages(fetchPage, []);
    return (
      <AsyncList
        {...pages}
        empty={{ title: 'Nadie' }}
        renderItem={(person) => <Text>{`${person.name} ${person.status}`}</Text>}
      />
    );
  }
  render(<People />);
  await settle();
  expect(fetchPage).toHaveBeenCalledTimes(1);

  await settle(() => Promise.all([pages.more.load(), pages.more.load()]));
  expect(fetchPage).toHaveBeenCalledTimes(2);
  expect(screen.getByText('Núñez 5 nuevo')).toBeTruthy();

  fetchPage.mockRejectedValueOnce(new Error());
  await settle(() => pages.more.load());
  expect(fetchPage).toHaveBeenCalledTimes(3);
  fireEvent.press(screen.getByText('Reintentar'));
  await settle();
  expect(screen.getByText('Núñez 8 nuevo')).toBeTruthy();
  expect(pages!.more.hasMore).toBe(false);

  status = 'leído';
  await settle(() => pages.load.reloadQuietly());
  expect(screen.getByText('Núñez 8 leído')).toBeTruthy();
});
