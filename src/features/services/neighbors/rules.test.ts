/*
 * Checks the rules behind the service pages without rendering anything: who may do what with a
 * listing, when a promotion ends, and what a form turns into when it is sent. Form cases go from a
 * listing through `formOf` to `fieldsOf`, the same way the values travel.
 */
import type { UserRole } from '@/api/enums';
import type { ServiceListing } from '@/api/serviceCatalog';
import { computeExpiresAt, fieldsOf, formOf } from './serviceForm';
import { standingOf } from './ServiceDetailScreen/standing';

const LISTING: ServiceListing = { _id: '1', name: 'Don Beto', category: 'PLOMERIA', createdBy: 'beto' };
const PROMOTION = { ...LISTING, isPromotional: true };

// The columns are the case, the active role, the person's id, the listing and the rights expected.
// The id "beto" matches the poster, "ana" does not.
test.each<[string, UserRole, string, ServiceListing, string]>([
  ['the poster, whatever their role', 'SECURITY', 'beto', PROMOTION, 'mayEdit mayManage'],
  ['the operator', 'SUPER_ADMIN', 'ana', LISTING, 'mayManage'],
  ['the operator, of a promotion', 'SUPER_ADMIN', 'ana', PROMOTION, 'mayEdit mayManage'],
  ['the administration', 'ADMIN', 'ana', LISTING, 'mayManage'],
  ['the board, of a promotion', 'BOARD', 'ana', PROMOTION, ''],
  ['a neighbour', 'RESIDENT', 'ana', { ...LISTING, createdBy: undefined }, 'mayReport'],
  ['a neighbour, of a promotion', 'OWNER', 'ana', PROMOTION, ''],
  ['a guard', 'SECURITY', 'ana', LISTING, ''],
])('%s may do this much', (_, role, _id, listing, rights) => {
  // The plain role stays OWNER in all rows, so a differing result comes from the active role or
  // the id.
  const standing = standingOf(listing, { _id, role: 'OWNER', activeRole: role });
  // Keeps the names of the rights that are true, in the object's own order. No rights is '', which
  // splits into one empty string that the filter drops.
  expect(Object.entries(standing).flatMap(([right, has]) => (has ? right : []))).toEqual(
    rights.split(' ').filter(Boolean),
  );
});

test('a promotion ends months from now, and a day that the month lacks runs on into the next', () => {
  const now = new Date(2027, 0, 31, 9, 30);
  // 31 January plus one month is 31 February; 2027 has 28 days there, so three are left over: 3
  // March.
  expect(computeExpiresAt('1m', now)).toBe(new Date(2027, 2, 3, 9, 30).toISOString());
  expect(computeExpiresAt('12m', now)).toBe(new Date(2028, 0, 31, 9, 30).toISOString());
});

test('only the operator speaks of promotions, and only "other" is put in own words', () => {
  const form = { ...formOf(undefined, true), name: ' Ana ', category: 'OTRO' as const, categoryOther: ' Sastre ' };
  const sent = { name: 'Ana', email: '', categoryOther: 'Sastre' };
  expect(fieldsOf(form, true)).toMatchObject({ ...sent, isPromotional: true, expiresAt: null });
  expect(fieldsOf(form, false)).not.toHaveProperty('isPromotional');
  expect(fieldsOf({ ...form, promotional: false }, true)).not.toHaveProperty('expiresAt');
  expect(fieldsOf({ ...form, category: 'AIRE' }, true).categoryOther).toBeUndefined();

  const kept = formOf({ ...PROMOTION, expiresAt: '2027-03-01T00:00:00.000Z' });
  expect(fieldsOf(kept, true).expiresAt).toBeUndefined(); // its end stays
});
