/*
 * Checks how units and debts are joined, how occupants are counted and listed, and what a member's
 * correction sends. Spies stand in for the two requests: the units are the same for each test,
 * while a test that loads sets its own answer for the debts.
 */
import { accountStatementAPI } from '@/api/accountStatement';
import { unitsAPI, type UnitMember } from '@/api/units';
import { buildMemberUpdate, fetchUnitsData, formOf, occupantCount, toDisplayMembers } from './unitsData';

const units = [{ _id: 'a' }, { _id: 'b' }];
// `void` drops the spy, as Jest expects a hook to return nothing or a promise.
beforeEach(() => void jest.spyOn(unitsAPI, 'getAll').mockResolvedValue({ units }));

test('a debt of 0 counts, the later of two counts, and one without a unit is left out', async () => {
  const debts = [
    { unitId: 'a', totalDue: 20 },
    { totalDue: 7 },
    { unitId: 'b', totalDue: 0 },
    { unitId: 'a', totalDue: 5 },
  ];
  jest.spyOn(accountStatementAPI, 'getDebts').mockResolvedValueOnce({ debts });
  const { debts: held } = await fetchUnitsData();
  // The second 'a' overwrites 20 with 5 but keeps the first one's place in the map, so 'a' still
  // comes before 'b'.
  expect([...held].map(([id, { totalDue }]) => [id, totalDue])).toEqual([
    ['a', 5],
    ['b', 0],
  ]);
});

test('the units show without their debts', async () => {
  jest.spyOn(accountStatementAPI, 'getDebts').mockRejectedValueOnce(new Error('Network Error'));
  expect(await fetchUnitsData()).toEqual({ units, debts: new Map() });
});

test('what the server counts goes before the lists', () => {
  // A count of 0 wins over the one listed owner; without a count, 1 owner and 2 residents make 3.
  expect(occupantCount({ _id: 'a', memberCount: 0, owners: ['x'] })).toBe(0);
  expect(occupantCount({ _id: 'a', owners: ['x'], residents: ['y', 'z'] })).toBe(3);
});

const eva: UnitMember = { _id: 'eva', firstName: 'Eva', lastName: 'Him', role: 'RESIDENT', isTenant: true };

test('owners stand first, whoever is both stands twice, and nobody else is an occupant', () => {
  const members = [eva, { ...eva, role: 'OWNER' as const }, { ...eva, _id: 'leo', role: 'BOARD' as const }];
  expect(toDisplayMembers(members).map(({ role }) => role)).toEqual(['OWNER', 'RESIDENT']);
});

test.each([
  [{}, {}],
  [{ isTenant: false }, { isTenant: false }],
  [{ isActive: false }, { isActive: false }],
])('a correction sends the names, and only those switches that were turned: %o', (turned, sent) => {
  const form = { ...formOf(eva), firstName: ' Evita ', ...turned };
  // `toEqual` ignores keys that are undefined, which is how an unchanged switch comes back.
  expect(buildMemberUpdate(form, eva)).toEqual({ firstName: 'Evita', lastName: 'Him', phone: '', ...sent });
});
