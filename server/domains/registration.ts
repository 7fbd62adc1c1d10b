import type { Property } from '@/api/records';
import {
  ADMINISTRATION,
  domain,
  email,
  fail,
  flag,
  fullName,
  newToken,
  only,
  open,
  table,
  type Store,
} from '../domain';
import { findByEmail, freeEmail, needApproved, newAccount, signedUpBefore } from './auth';
import { ownBuilding } from './properties/own';
import { unitsNamed } from './users';

const linkTable = table<{ _id: string; propertyId: string; token: string }>();

/** Owners register with their building's link; the administration then approves each of their units. */
export const registration = domain(({ store, clock, tries, link, notify }) => {
  const links = store.table(linkTable);

  const buildingOf = (token: unknown): Property => {
    const found = links.find((each) => each.token === token);
    const building = found && store.properties.get(found.propertyId);
    return building ?? fail(404, 'El enlace de registro no es válido o venció.', 'INVALID_LINK');
  };
  const unitsOf = (building: Property, ids: unknown) => {
    const chosen = unitsNamed(store, building._id, ids);
    return chosen.length ? chosen : fail(400, 'Elige al menos una unidad.', 'INVALID');
  };
  /** Requests these units for somebody, but for those that they own or have requested already; returns how many. */
  const ask = (userId: string, building: Property, unitIds: string[]) => {
    const asked = unitIds.filter((unitId) => !claimOf(store, userId, unitId));
    for (const unitId of asked) {
      store.places.add({ userId, propertyId: building._id, unitId, role: 'OWNER', status: 'PENDING' });
    }
    if (asked.length) {
      notify(
        { property: building._id, roles: ['ADMIN'] },
        {
          type: 'MEMBERSHIP_REQUEST',
          title: 'Solicitud de ingreso',
          message: `${fullName(store.people.get(userId)!)} pide ingresar como propietario.`,
          data: { screen: 'ManageUsers' },
        },
      );
    }
    return asked.length;
  };

  return {
    'POST /properties/:id/registration-link': only(ADMINISTRATION, ({ user, params, body }) => {
      const building = ownBuilding(store, params.id, user);
      const held = links.of(building._id)[0] ?? links.add({ propertyId: building._id, token: newToken() });
      if (flag(body.rotate)) held.token = newToken();
      return { url: link(`/registro/${held.token}`) };
    }),
    'GET /properties/by-registration-token/:token': open(({ params }) => {
      const building = buildingOf(params.token);
      // Anybody may have the link, so it shows only the names of the units.
      const units = store.units
        .of(building._id)
        .map(({ _id, tower, floor, number, fullName }) => ({ _id, tower, floor, number, fullName }));
      return { propertyId: building._id, name: building.name, units };
    }),

    'POST /auth/register': open(({ body }) => {
      const building = store.properties.get(body.propertyId);
      if (!building || !links.of(building._id)[0]) fail(400, 'El enlace de registro no es válido.', 'INVALID_LINK');
      const unitIds = unitsOf(building, body.unitIds);
      const account = newAccount(body);
      const before = signedUpBefore({ store, tries }, body);
      if (before && unitIds.every((unitId) => claimOf(store, before._id, unitId))) return;
      // Whoever registered before and still waits for approval is told so, instead of being sent to the sign-in.
      const known = findByEmail(store, email(body.email));
      if (known?.passwordHash) needApproved(known);
      const person = store.people.add({
        ...account,
        email: freeEmail(store, body.email),
        role: 'OWNER',
        status: 'PENDING',
        isActive: true,
        privacyAcceptedAt: clock.iso(),
      });
      ask(person._id, building, unitIds);
    }),
    'POST /properties/join-by-token': ({ user, body }) => {
      const building = buildingOf(body.token);
      const unitIds = unitsOf(building, body.unitIds);
      if (unitIds.every((unitId) => claimOf(store, user._id, unitId)?.status === 'APPROVED')) {
        fail(409, 'Ya eres propietario de esa unidad.', 'JOINED');
      }
      // Everything was requested before: the first response got lost, or they forgot.
      if (!ask(user._id, building, unitIds)) return { message: 'Tu solicitud ya espera a la administración.' };
    },
  };
});

/** The place with which somebody owns a unit, or asks to be its owner. */
const claimOf = (store: Store, userId: string, unitId: string) =>
  store.places.find(
    (place) =>
      place.userId === userId &&
      place.unitId === unitId &&
      place.role !== 'RESIDENT' &&
      (place.status === 'APPROVED' || place.status === 'PENDING'),
  );
