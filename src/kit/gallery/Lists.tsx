/*
 * Shows the same made-up people in five kinds of list, picked with chips. `Lists` holds the kind
 * and passes the chips down as a header, so they stay in reach whichever list is shown. `Whole`
 * loads everything at once and searches it locally; `Paged` asks for 20 at a time.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { COLORS } from '@/config/theme';
import { Card } from '../Card';
import { SearchField } from '../fields/SearchField';
import { AsyncList } from '../lists/AsyncList';
import { FilterChips } from '../lists/FilterChips';
import { ListRow } from '../lists/ListRow';
import { useSearch } from '../lists/search';
import { usePages } from '../lists/usePages';
import { useAsyncData } from '../loading/useAsyncData';
import { wait } from './fakes';

const NAMES = ['Ana Pérez', 'José Núñez', 'Zoë Ibáñez', 'Luis Ågren', 'Mía 🌺 Castillo'];
/**
 * Index 0 gives 'Ana Pérez 1', index 5 'Ana Pérez 6', index 1999 'Mía 🌺 Castillo 2000'. The 5 must
 * match the length of `NAMES`: with fewer names, some people would be called 'undefined'.
 */
const PEOPLE = Array.from({ length: 2000 }, (_, at) => ({ _id: String(at), name: `${NAMES[at % 5]} ${at + 1}` }));
type Person = (typeof PEOPLE)[number];

/**
 * `as const` keeps `icon` as the literal 'users'; it would otherwise widen to `string`.
 */
const EMPTY = { icon: 'users', title: 'Nadie con ese nombre' } as const;
const PersonRow = ({ person }: { person: Person }) => (
  <Card noPadding>
    <ListRow icon="user" title={person.name} onPress={() => undefined} />
  </Card>
);

const LISTS = {
  long: 'De 2.000',
  pages: 'Por páginas',
  sections: 'Con secciones',
  failing: 'Que falla',
  empty: 'Vacía',
};
type Kind = keyof typeof LISTS;

export function Lists() {
  const [kind, setKind] = useState<Kind>('long');
  // `Object.entries` types its keys as `string`, hence the cast back to `Kind`.
  const chips = (
    <FilterChips
      value={kind}
      onChange={setKind}
      options={Object.entries(LISTS).map(([value, label]) => ({ value: value as Kind, label }))}
    />
  );
  // The key remounts `Whole` when the kind changes, so the search text and loaded data of one kind
  // don't carry over to the next.
  return kind === 'pages' ? <Paged header={chips} /> : <Whole key={kind} kind={kind} header={chips} />;
}

function Whole({ kind, header }: { kind: Kind; header: React.ReactNode }) {
  const [query, setQuery] = useState('');
  const people = useAsyncData(
    async () => {
      await wait(700);
      if (kind === 'failing') throw new Error('Network Error');
      return kind === 'empty' ? [] : PEOPLE;
    },
    [kind],
    { initial: [] },
  );
  // Must stay above the early return below, since hooks have to run in the same order on each
  // render. `initial: []` gives it a list to search before loading ends.
  const shown = useSearch(people.data, (person) => [person.name], query);
  const common = {
    query,
    empty: EMPTY,
    renderItem: (person: Person) => <PersonRow person={person} />,
    header: (
      <>
        {header}
        <SearchField value={query} onChange={setQuery} placeholder="Buscar por nombre" />
      </>
    ),
  };
  if (kind !== 'sections') return <AsyncList load={people} items={shown} {...common} />;
  // Up to four matches per name: without a query, 'Ana Pérez' holds numbers 1, 6, 11 and 16. A
  // name without matches keeps its section, with empty data.
  const sections = NAMES.map((name) => ({
    key: name,
    title: name,
    data: shown.filter((person) => person.name.startsWith(name)).slice(0, 4),
  }));
  return <AsyncList load={people} sections={sections} {...common} />;
}

function Paged({ header }: { header: React.ReactNode }) {
  const [failures, setFailures] = useState(0);
  const pages = usePages<Person>(async (page) => {
    await wait(600);
    // The count is raised before throwing, so a function made by a later render lets page 3
    // through.
    if (page === 3 && failures === 0) {
      setFailures(1);
      throw new Error('once');
    }
    // Pages count from 1: page 3 is `slice(40, 60)`, the people numbered 41 to 60. Five pages of
    // 20 make the total of 100.
    return { items: PEOPLE.slice((page - 1) * 20, page * 20), pagination: { page, pages: 5, total: 100 } };
  }, []);
  return (
    <AsyncList
      {...pages}
      header={header}
      empty={EMPTY}
      renderItem={(person) => <PersonRow person={person} />}
      end={!pages.more.hasMore && <Text style={{ color: COLORS.textTertiary, textAlign: 'center' }}>Eso es todo</Text>}
    />
  );
}
