/*
 * Checks how `merged` combines a record as it is stored now with what was changed in a form. The
 * versions it gets pair the values at opening with those in the form, the current one first and
 * then those of earlier attempts. From these it must tell changes made here, changes left by a
 * failed attempt and changes by others.
 */
import { withKeyOf } from './formParts';
import { merged } from './merged';

interface Option {
  _id?: string;
  name: string;
  price: number;
  hours?: number | null;
}
const family: Option = { _id: 'a', name: 'Familia', price: 60 };
const party: Option = { _id: 'b', name: 'Fiesta', price: 90 };
const yoga: Option = { _id: 'c', name: 'Yoga', price: 10 };
const at = (option: Option, price: number) => ({ ...option, price });
const opened = [family, party];

/** Added in the form, sent by an attempt whose answer got lost, and what the server has made of it. */
const wedding: Option = { name: 'Boda', price: 200, hours: 4 };
const sent = [[...opened, wedding]];
/**
 * Differs from what was sent in its `_id` and in `hours`, so it can't be recognized by comparing
 * whole entries.
 */
const stored: Option = { _id: 'd', name: 'Boda', price: 200, hours: null };
/**
 * Takes over the key of `wedding`, as an edit in the form does, which links it to the entry that
 * was sent under another name.
 */
const renamed = withKeyOf(wedding, { ...wedding, name: 'Bodas' });

// Columns: title, list in the form, list on the server, expected result, lists sent before. The
// result keeps the server's order, with entries it lacks at the end: a changed family that was
// removed there comes after party.
test.each<[string, Option[], Option[], Option[], Option[][]?]>([
  ['one added here, one there', [...opened, wedding], [...opened, yoga], [...opened, yoga, wedding]],
  ['one added here, one removed there', [...opened, wedding], [party], [party, wedding]],
  ['one removed here, another changed there', [party], [family, at(party, 99)], [at(party, 99)]],
  ['one removed here that was changed there', [party], [at(family, 70), party], [party]],
  ['one changed here that was removed there', [at(family, 70), party], [party], [party, at(family, 70)]],
  ['both changed one', [at(family, 70), party], [at(family, 80), yoga], [at(family, 70), yoga]],
  ['a whole entry', [at(family, 70), party], [{ ...family, name: 'Familias' }, party], [at(family, 70), party]],
  ['added and sent before: not stored', sent[0], opened, sent[0], sent],
  ['added and sent before: stored', sent[0], [...opened, stored], [...opened, { ...wedding, _id: 'd' }], sent],
  ['… and then changed', [...opened, renamed], [...opened, stored], [...opened, { ...renamed, _id: 'd' }], sent],
  ['… and then removed', opened, [...opened, stored, yoga], [...opened, yoga], sent],
  ['removed and sent before, and then put back', opened, [party], [party, family], [[party]]],
  [
    'changed and sent before, and then set back',
    opened,
    [at(family, 70), yoga],
    [family, yoga],
    [[at(family, 70), party]],
  ],
])('each entry of a list counts for itself: %s', (_, here, there, expected, tried = []) => {
  const version = (options: Option[]) => ({ first: { options: opened }, values: { options } });
  // `_id` is the property that identifies an entry of `options`.
  const saved = merged({ options: there }, [version(here), ...tried.map(version)], [], { options: '_id' });
  expect(saved.options).toEqual(expected);
});

test('plain values are told apart by themselves', () => {
  const now = { first: { units: ['A-5B', 'B-2C'] }, values: { units: ['A-5B', 'B-2C', 'A-1B'] } };
  const tried = { ...now, values: { units: ['A-5B', 'B-2C', 'C-1A'] } };
  // B-2C was sold meanwhile; a failed attempt has stored C-1A, which was taken out again since.
  const saved = merged({ units: ['A-5B', 'D-4D', 'C-1A'] }, [now, tried], [], { units: true });
  // D-4D is in neither version, so somebody else added it and it stays.
  expect(saved.units).toEqual(['A-5B', 'D-4D', 'A-1B']);
});

const euros = { currency: 'EUR', sale: 200, rent: 20 };
test.each([
  ['another amount', { rent: 25 }, { ...euros, sale: 300, rent: 25 }],
  ['the currency', { currency: 'USD', rent: 25 }, { ...euros, sale: 300 }],
])('an amount that was changed here stays in its currency, when others have changed %s', (_, changes, expected) => {
  const versions = [{ first: euros, values: { ...euros, sale: 300 } }] as const;
  const together = [
    ['currency', 'sale'],
    ['currency', 'rent'],
  ] as const;
  // Keeping the sale of 300 also keeps EUR. If others switched to USD, the rent goes back from 25
  // to 20 with the currency, as the two are in one group; if the currency is unchanged, their 25
  // stays.
  expect(merged({ ...euros, ...changes }, versions, together)).toEqual(expected);
});
