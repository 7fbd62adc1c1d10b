/*
 * Sets up the routes by which owners add and manage the residents of their unit, and by which
 * invited people get an account of their own. The owner's routes take the unit from the signed-in
 * user through `ownUnit`, not from the request. A resident can come in two ways: the owner
 * prepares a person and a place, which an activation token later completes, or the owner makes a
 * unit link with which several people register. The open routes have no signed-in user and depend
 * on their token instead. All routes work on the same tables of people and places, so most checks
 * must run before the first change.
 */
import type { UnitResident } from '@/api/residents';
import {
  domain,
  email,
  fail,
  flag,
  fullName,
  need,
  newToken,
  open,
  optional,
  table,
  unitLabel,
  whole,
  type Me,
  type Person,
  type Place,
} from '../domain';
import { contactOf, findByEmail, freeEmail, newAccount, signedUpBefore } from './auth';
import { activationTable, GOOD_FOR, invite, prepared, storeAddress } from './invitations';
import {
  awaitsPerson,
  isHeld,
  isInviter,
  letIn,
  nameOf,
  needWelcome,
  ownedUnit,
  shownAs,
  switchOff,
  switchOn,
} from './places';

/**
 * A link for several registrations in one unit. Tenancy, unit and inviter are fixed when it is
 * made; afterwards only `usesLeft` changes here.
 */
interface UnitLink {
  _id: string;
  token: string;
  unitId: string;
  propertyId: string;
  isTenant: boolean;
  invitedBy: string;
  usesLeft: number;
  until: number;
}
const unitLinkTable = table<UnitLink>();
/** Advice for somebody who already has an account, with which they can belong to several units. */
const ASK_OWNER = ' Pide al propietario que te agregue a su unidad con ese correo.';

/** Owners add the residents of their unit: by preparing an account for them, or with a link for several people. */
export const residents = domain((tools) => {
  const { store, clock, link, notify } = tools;
  const { people, places } = store;
  const unitLinks = store.table(unitLinkTable);
  const activations = store.table(activationTable);

  // The unit that every owner route works on. Whoever owns none is stopped here, before anything
  // is read or changed.
  const ownUnit = (user: Me): string => {
    const unitId = ownedUnit(user);
    need(unitId, 'Solo el propietario de la unidad puede hacer esto.');
    return unitId;
  };
  /** The unit's residents, including invited ones, but not those who asked the administration for the unit. */
  const residentsOf = (unitId: string) =>
    places.where(
      (place) => place.unitId === unitId && place.role === 'RESIDENT' && (isHeld(place) || awaitsPerson(place)),
    );
  // Searches only the user's own unit, so the id of somebody in another unit ends in the same 404
  // as an unknown id.
  const resident = (user: Me, id: string) => {
    const place = residentsOf(ownUnit(user)).find((each) => each.userId === id);
    const person = people.get(place?.userId);
    return place && person ? { place, person } : fail(404, 'Esta persona no vive en tu unidad.', 'NOT_FOUND');
  };
  /** 403 for the data of residents who also belong elsewhere: their name and account are the same there. */
  const needOurs = (person: Person, user: Me) => {
    // The units in which this user has a role other than resident. A place without a unit adds
    // nothing, because `flatMap` drops the empty array.
    const owned = store.placesOf(user._id).flatMap(({ role, unitId }) => (role === 'RESIDENT' ? [] : (unitId ?? [])));
    // A place held in another unit of the same owner doesn't count as elsewhere. With 5B and 7C
    // owned, somebody living in both can be changed, but not somebody who also holds 9A or a place
    // without a unit.
    const isElsewhere = (place: Place) =>
      place.userId === person._id && isHeld(place) && !(place.unitId && owned.includes(place.unitId));
    need(
      person.role !== 'SUPER_ADMIN' && !places.find(isElsewhere),
      'Esta persona tiene otro lugar en Telqa Home: solo ella cambia sus datos, desde su perfil.',
    );
  };
  // True also for a place that is already held while the account has an address but no password.
  // Somebody with neither address nor password, who was simply added, isn't awaited.
  const isAwaited = (person: Person, place: Place) => awaitsPerson(place) || (!!person.email && !person.passwordHash);
  const shown = (person: Person, place: Place): UnitResident => ({
    _id: person._id,
    email: person.email,
    role: place.role,
    isTenant: !!place.isTenant,
    ...shownAs(person, place),
    isActive: person.isActive && place.status !== 'INACTIVE',
    pendingAcceptance: isAwaited(person, place),
  });
  const whereIs = (place: { propertyId: string; unitId?: string }) => ({
    unitLabel: unitLabel(store.units.get(place.unitId)),
    propertyName: store.properties.get(place.propertyId)?.name,
  });

  const tellOfTenant = (person: Pick<Person, 'firstName' | 'lastName'>, place: Pick<Place, 'propertyId' | 'unitId'>) =>
    notify(
      { property: place.propertyId, roles: ['ADMIN'] },
      {
        type: 'TENANT_ADDED',
        title: 'Nuevo inquilino',
        message: `${fullName(person)} · ${whereIs(place).unitLabel}`,
        data: { screen: 'ManageUsers' },
      },
    );

  // Finds a link that can still be used. Unknown, expired and no longer backed by its inviter all
  // give the same 404.
  const unitLink = (token: string): UnitLink => {
    const found = unitLinks.find((each) => each.token === token);
    // A link still works at the exact moment of `until`. The inviter is checked at each use, not
    // just when the link is made.
    if (!found || found.until < clock.now() || !isInviter(store, found)) {
      fail(404, 'El enlace no es válido o venció. Pide uno nuevo al propietario.', 'INVALID_LINK');
    }
    // Comes after the check above, so a link that is both expired and used up answers 404, not
    // 410.
    if (!found.usesLeft) fail(410, 'Este enlace ya alcanzó el máximo de registros.', 'LINK_USED_UP');
    return found;
  };

  return {
    'GET /residents': ({ user }) => {
      const unitId = ownUnit(user);
      const isOwner = (place: Place) =>
        place.unitId === unitId && place.role !== 'RESIDENT' && place.userId !== user._id;
      const seen = (found: Place[]) =>
        found.flatMap((place) => {
          const person = people.get(place.userId);
          return person ? [shown(person, place)] : [];
        });
      return {
        residents: seen(residentsOf(unitId)),
        owners: seen(places.where((place) => place.status === 'APPROVED' && isOwner(place))),
      };
    },
    'POST /residents': ({ user, body }) => {
      const unitId = ownUnit(user);
      const contact = contactOf(body);
      const address = optional(body.email, email);
      const known = address ? findByEmail(store, address) : undefined;
      const home = { propertyId: user.propertyId, unitId, role: 'RESIDENT' } as const;
      const invitation = { ...home, isTenant: flag(body.isTenant), invitedBy: user._id };

      if (known) {
        const there = places.where((each) => each.userId === known._id && each.unitId === unitId);
        // A pending place without `invitedBy` is the person's own request. It is checked before
        // `isTaken` so that it gets its own answer.
        if (there.some((each) => each.status === 'PENDING' && !each.invitedBy)) {
          fail(409, 'Esa persona pidió entrar como propietaria de tu unidad: lo decide la administración.', 'ASKED');
        }
        // An invitation blocks a new one only while its inviter still counts as one. Any other
        // place blocks unless it was rejected, so somebody switched off has to be reactivated
        // rather than added again.
        const isTaken = (each: Place) => (awaitsPerson(each) ? isInviter(store, each) : each.status !== 'REJECTED');
        if (there.some(isTaken)) fail(409, 'Esa persona ya está en tu unidad, o ya la invitaste.', 'ALREADY_MEMBER');
        needWelcome(store, { userId: known._id, propertyId: user.propertyId }, user);
        // What is left here are rejected places and invitations whose inviter no longer counts.
        // They go, so that the person has a single place in this unit.
        there.forEach(places.remove);
        // They may have registered as an owner by mistake and wait for approval: now they can sign in, and accept.
        if (known.passwordHash) known.status = 'APPROVED';
        // The typed name stays on the place and doesn't touch the person's own record, which may
        // be in use elsewhere.
        const invitedAs = { ...contact, email: known.email };
        const place = places.add({ ...invitation, userId: known._id, status: 'PENDING', invitedAs });
        // Somebody with a password only has to accept the place; others also need an activation.
        // Its result isn't returned, so the owner just learns that the person was invited.
        if (!known.passwordHash) invite(tools, place, user);
        const message = `${user.name} te invita a su unidad: ${nameOf(store, place)}`;
        notify({ user: known._id }, { type: 'MEMBERSHIP_INVITATION', title: 'Invitación', message });
        if (place.isTenant) tellOfTenant(contact, place);
        return { invited: true };
      }
      const person = people.add({
        ...contact,
        email: address ?? '',
        passwordHash: '', // can't be signed in to before it is activated
        role: 'RESIDENT',
        status: 'PENDING',
        isActive: true,
      });
      // Somebody without an e-mail address, such as a child, can't be asked: they live there from now on.
      const status = address ? 'PENDING' : 'APPROVED';
      // Both statuses lead to `invite` below. Somebody approved without an address can therefore
      // still activate an account later, and is then asked for an address.
      const place = places.add({ ...invitation, userId: person._id, status });
      if (place.isTenant) tellOfTenant(contact, place);
      return invite(tools, place, user);
    },
    'PATCH /residents/:id': ({ user, params, body }) => {
      const { place, person } = resident(user, params.id);
      const contact = contactOf(body);
      // Before acceptance, only what the owner typed is corrected. The person's record stays as it
      // is, and an address in the body is ignored.
      if (awaitsPerson(place) && place.invitedAs) return void Object.assign(place.invitedAs, contact);
      // An address can be added here but not replaced: once the person has one, the field is
      // ignored.
      const address = person.email ? undefined : optional(body.email, email);
      // Sending the form back unchanged is no correction, so it passes even for a person whose
      // data `needOurs` would protect.
      const isCorrected = Object.entries(contact).some(([key, value]) => person[key as keyof typeof contact] !== value);
      if (address || isCorrected) needOurs(person, user);
      if (address) storeAddress(store, person, address, user);
      people.change(person, contact);
    },
    'DELETE /residents/:id': ({ user, params }) => {
      const { place, person } = resident(user, params.id);
      if (awaitsPerson(place)) fail(409, `${shownAs(person, place).firstName} aún no acepta la invitación.`, 'INVITED');
      switchOff(tools, [place], user);
    },
    'POST /residents/:id/reactivate': ({ user, params }) => switchOn(store, [resident(user, params.id).place], user),
    'POST /residents/:id/invite': ({ user, params }) => {
      const { place, person } = resident(user, params.id);
      // With a password and an accepted place there is nothing left to invite to. If either is
      // missing, a new invitation makes sense.
      if (person.passwordHash && !awaitsPerson(place)) {
        fail(409, 'Esta persona ya tiene su cuenta y vive en tu unidad.', 'ALREADY_MEMBER');
      }
      if (!person.email) needOurs(person, user); // whoever has the link can take over the account
      // If they were switched off, inviting them again switches them on.
      switchOn(store, [place], user);
      return invite(tools, place, user);
    },

    'GET /residents/activation/:token': open(({ params }) => {
      const { place, person } = prepared(tools, params.token);
      const { firstName, lastName, phone, email: address } = person;
      const asked = { emailRequired: !address, isTenant: !!place.isTenant };
      return { firstName, lastName, phone, email: address, ...asked, ...whereIs(place) };
    }),
    'POST /residents/activation/:token': open(({ params, body }) => {
      const { activation, place, person } = prepared(tools, params.token);
      const account = newAccount(body);
      // Read before `people.change` replaces these values, because the other invitations below
      // need what was typed.
      const { firstName, lastName, phone, email: typed } = person;
      const others = places.where((each) => each !== place && each.userId === person._id && awaitsPerson(each));
      // Others who have invited them go on seeing what was typed, until the person accepts there, too.
      for (const other of others) other.invitedAs ??= { firstName, lastName, phone, email: typed };
      // An address already stored wins over the one in the body; `freeEmail` is only asked when
      // there is none.
      people.change(person, {
        ...account,
        email: person.email || freeEmail(store, body.email, ASK_OWNER),
        status: 'APPROVED',
        privacyAcceptedAt: clock.iso(),
      });
      letIn(place, clock);
      // The activation is removed once used, whereas a unit link is counted down.
      activations.remove(activation);
      return { email: person.email };
    }),

    'POST /residents/invite-link': ({ user, body }) => {
      const { token } = unitLinks.add({
        token: newToken(),
        unitId: ownUnit(user),
        propertyId: user.propertyId,
        isTenant: flag(body.isTenant),
        invitedBy: user._id,
        usesLeft: whole(body.maxUses, 'máximo de personas', { min: 1, max: 5 }),
        until: clock.now() + GOOD_FOR,
      });
      return { link: link(`/registro-residente/${token}`) };
    },
    'GET /residents/invite-link/:token': open(({ params }) => {
      const found = unitLink(params.token);
      return { isTenant: found.isTenant, ...whereIs(found) };
    }),
    'POST /residents/invite-link/:token/register': open(({ params, body }) => {
      const before = signedUpBefore(tools, body);
      // Looks the link up without `unitLink`, so that a repeated call is still answered after the
      // link has expired or been used up. If the answer to the last registration got lost, sending
      // it again returns the same e-mail instead of a 410.
      const home = unitLinks.find((each) => each.token === params.token)?.unitId;
      if (home && store.placesOf(before?._id).some((place) => place.unitId === home)) return { email: before!.email };
      const found = unitLink(params.token);
      const account = newAccount(body);
      const person = people.add({
        ...account,
        email: freeEmail(store, body.email, ASK_OWNER),
        role: 'RESIDENT',
        status: 'APPROVED',
        isActive: true,
        privacyAcceptedAt: clock.iso(),
      });
      // Unit and tenancy come from the link, so the body can't choose them.
      const { propertyId, unitId, isTenant } = found;
      places.add({ userId: person._id, propertyId, unitId, isTenant, role: 'RESIDENT', status: 'APPROVED' });
      // Counted only after person and place are stored, so a registration that fails earlier costs
      // no use. A link for 2 goes to 1, then 0, and the third person gets the 410.
      found.usesLeft -= 1;
      if (isTenant) tellOfTenant(person, found);
      return { email: person.email };
    }),
  };
});
