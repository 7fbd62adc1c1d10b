import type { UnitMember } from '../../src/api/records';
import { domain, need, type Store } from '../domain';

/** A unit's people with what they are there. */
function unitMembers(store: Store, unitId: string): UnitMember[] {
  const places = store.places.where((place) => place.unitId === unitId && place.status === 'APPROVED');
  return places.flatMap((place) => {
    const person = store.people.get(place.userId);
    if (!person) return [];
    const { _id, firstName, lastName, email, phone, isActive } = person;
    const others = store
      .placesOf(_id)
      .filter((each) => each.propertyId === place.propertyId && each.unitId && each.unitId !== unitId);
    return [
      {
        ...{ _id, firstName, lastName, email, phone, isActive },
        role: place.role,
        isTenant: !!place.isTenant,
        membershipId: place._id,
        otherUnitsCount: others.length,
      },
    ];
  });
}

export const units = domain(({ store }) => ({
  'GET /units': ({ user }) => ({ units: store.units.of(user.propertyId) }),
  'GET /units/:id': ({ user, params }) => ({ unit: store.units.need(params.id, user) }),
  'GET /units/:id/members': ({ user, params }) => {
    const unit = store.units.need(params.id, user);
    need(user.unitIds.includes(unit._id) || user.is('ADMIN', 'SECURITY', 'BOARD', 'SUPER_ADMIN'));
    return { members: unitMembers(store, unit._id) };
  },
}));
