/*
 * Checks both searches against a single visit in which nearly each text is its own, so a query
 * that matches points to the field it came from. Blank queries must match as well, since an empty
 * search box hides nothing.
 */
import type { Unit } from '@/api/records';
import type { Visit } from '@/api/visits';
import { adminVisitSearch, visitSearch } from './visitSearch';

const unit = { _id: 'u1', tower: 'B', floor: '12', number: '12C', fullName: 'Local Ñandú' } as Unit;
const visit: Visit = {
  _id: 'v1',
  visitType: 'VISIT',
  status: 'PENDING',
  expectedDate: '2027-03-01T15:00:00.000Z',
  createdAt: '2027-03-01T12:00:00.000Z',
  visitors: [
    { name: 'José Peña', document: '8-734-1190' },
    { name: 'Eva', phone: '+507 6123-4567', plate: 'EV777' },
  ],
  plate: 'AB1234',
  note: 'Trae una guitarra',
  unitId: unit,
  createdBy: { _id: 'p1', firstName: 'Inés', lastName: 'Ríos' },
  userId: { _id: 'p2', firstName: 'Omar', lastName: 'Vega' },
};

test.each(['', '  ', 'jose pena', 'PEÑA', '734-11', '6123', 'ev777', 'ab12', 'GUITARRA ', 'torre b 12', 'B-12', '12c'])(
  'the guard finds it by "%s"',
  (query) => expect(visitSearch(query)(visit)).toBe(true),
);

// In the first query "peña" ends one text and "8-7" begins the next, the same visitor's document,
// so only the border between them prevents a match. In the second the unit is a bare id.
test('nothing is found across two texts, by an id, or by the people of the unit', () => {
  expect(visitSearch('peña 8-7')(visit)).toBe(false);
  expect(visitSearch('u1')({ ...visit, unitId: 'u1' })).toBe(false);
  expect(visitSearch('ines rios')(visit)).toBe(false);
});

// The first three come from who registered it, the host and the unit's full name; "peña" comes
// through the guard's search, which is tried first.
test.each(['ines rios', 'vega', 'local nandu', 'peña'])('the administration finds it by "%s"', (query) =>
  expect(adminVisitSearch(query)(visit)).toBe(true),
);
