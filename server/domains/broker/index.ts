/*
 * Lets the owner of a unit publish it, pause, resume or withdraw the publication, and serves the
 * pages that outsiders open by token. Listings belong to units and accounts to people, and the
 * first publication creates both. The owner routes for a single unit go through `ownUnit`,
 * directly or by way of `needListing`, before they read or change anything of it. Stored rows are
 * changed in place, so a pause or a new token takes effect at the next lookup on the public
 * routes.
 */
import type { BrokerListing, OwnerActivation } from '@/api/broker';
import { domain, fail, fullName, need, newest, newToken, open, type Me, type StoredUnit } from '../../domain';
import { askAssistant, hasAssistant } from '../aiConfig';
import { spaceTable } from '../spaces/records';
import { readListing } from './fields';
import { listingAccountTable, listingTable, type ListingAccount, type StoredListing } from './records';
import { ACTIVATED, activationPage, DEAD_LINK, describe, listingPage, NOT_SHOWN, suggest } from './texts';

/** Units for sale or rent. This server also stands in for the listing service and serves its public pages. */
export const broker = domain(({ store, clock, uploads, link, embed }) => {
  const listings = store.table(listingTable);
  const accounts = store.table(listingAccountTable);

  // A building without settings, or without this one, counts as allowing listings: just an
  // explicit `false` turns them off. An unknown building offers nothing.
  const isOffered = (propertyId: string) => {
    const building = store.properties.get(propertyId);
    return !!building && building.settings?.allowBrokerListings !== false;
  };
  const needOffered = ({ propertyId }: Me) =>
    need(isOffered(propertyId), 'En este edificio no se publican unidades en venta o alquiler.');

  /** The units that somebody owns: those where their role is any but resident. */
  const unitsOf = (user: Me): StoredUnit[] =>
    store
      .placesOf(user._id)
      .filter(({ propertyId, role }) => propertyId === user.propertyId && role !== 'RESIDENT')
      .flatMap(({ unitId }) => store.units.get(unitId) ?? []);
  // `includes` compares by identity, so this relies on `store.units.need` and `store.units.get`
  // handing out the same object for a unit. A copy from either would lock out every owner.
  const ownUnit = (unitId: string, user: Me): StoredUnit => {
    const unit = store.units.need(unitId, user);
    need(unitsOf(user).includes(unit), 'Solo quien es dueño de la unidad maneja su publicación.');
    return unit;
  };
  // Finds the listing whatever its status. A withdrawn one is found too, which lets publishing
  // revive it instead of adding a second one for the unit.
  const listingOf = ({ _id }: StoredUnit) => listings.find(({ unitId }) => unitId === _id);
  const needListing = (unitId: string, user: Me): StoredListing =>
    listingOf(ownUnit(unitId, user)) ?? fail(404, 'Esta unidad todavía no está publicada.', 'NOT_FOUND');

  const accountOf = ({ _id }: Me) => accounts.find(({ userId }) => userId === _id);
  const activation = ({ status, token }: ListingAccount): OwnerActivation => ({
    status,
    url: status === 'pending_activation' ? link(`/api/broker/activation/${token}`) : undefined,
  });
  /** A listing as the app sees it. Pass `account` only for its own person: it has the link that activates it. */
  const shown = ({ fields, status, token, ...counts }: StoredListing, account?: ListingAccount): BrokerListing => ({
    ...fields,
    status,
    broker: {
      url: status === 'active' ? link(`/api/broker/public/${token}`) : undefined,
      stats: { views: counts.views, favorites: counts.favorites, inquiries: counts.inquiries },
      ownerActivation: account && activation(account),
    },
  });
  /** Pauses or resumes a listing, also when it already is. */
  const turn = (listing: StoredListing, status: 'active' | 'paused') => {
    // The way back from withdrawn is the PUT route, which asks for consent and checks the fields
    // again.
    if (listing.status === 'withdrawn') fail(409, 'Esta publicación está retirada. Publícala de nuevo.', 'WITHDRAWN');
    listing.status = status;
  };

  return {
    'GET /broker/enabled': ({ user }) => ({ enabled: isOffered(user.propertyId) }),
    'GET /broker/my-listings': ({ user }) => ({
      items: unitsOf(user).map((unit) => {
        // No account is passed to `shown` here, so the list carries no activation link. The route
        // for a single unit does pass it.
        const listing = listingOf(unit);
        return embed(
          { unit: unit._id, property: unit.propertyId, listing: listing ? shown(listing) : null },
          'unit',
          'property',
        );
      }),
    }),
    'GET /broker/listings/:unitId': ({ user, params }) => {
      const listing = listingOf(ownUnit(params.unitId, user));
      return { listing: listing ? shown(listing, accountOf(user)) : null };
    },
    'GET /broker/listings/:unitId/prefill': ({ user, params }) => {
      const unit = ownUnit(params.unitId, user);
      // Paused listings of neighbors still serve as a source, since their facts about the building
      // hold. The unit's own listing must stay out, or it would be its own sibling.
      const others = listings
        .of(user.propertyId)
        .filter(({ unitId, status }) => unitId !== unit._id && status !== 'withdrawn');
      const areas = store.table(spaceTable).of(user.propertyId);
      const sibling = newest(others, 'createdAt')[0]?.fields;
      const home = store.properties.get(user.propertyId)!;
      const offered = areas.filter(({ isActive }) => isActive).map(({ name }) => name);
      // A function, so that the suggestion is worked out when needed: it is called at once when
      // there is a sibling or no assistant, and otherwise handed to `askAssistant`.
      const suggested = () => suggest(unit, home, sibling, offered);
      // Copying from a neighbor's listing doesn't count as a use of the assistant.
      const isAsked = !sibling && hasAssistant(store, user.propertyId);
      return isAsked ? askAssistant(store, user, 'broker', unit, suggested) : suggested();
    },
    'POST /broker/listings/:unitId/describe': ({ user, params, body }) => {
      // Called for its check alone: it stops whoever doesn't own the unit.
      ownUnit(params.unitId, user);
      // `wrong` is left aside on purpose of the route: a description can be asked for while the
      // form is still incomplete, and `describe` copes with gaps.
      const { listing } = readListing(body, uploads.own);
      return askAssistant(store, user, 'broker', listing, () => ({
        description: describe(listing, store.properties.get(user.propertyId)!),
      }));
    },
    'POST /broker/listings/:unitId/photos': ({ user, params, files }) => {
      ownUnit(params.unitId, user);
      // The answer has just the addresses, and nothing is written to the listing here. Photos
      // become part of it with the fields of the PUT route.
      const photos = files('photos', ['image']).map(({ url }) => ({ url }));
      if (!photos.length) fail(400, 'Elige al menos una foto.', 'INVALID');
      return { photos };
    },

    'PUT /broker/listings/:unitId': ({ user, params, body }) => {
      const unit = ownUnit(params.unitId, user);
      needOffered(user);
      // Must be the boolean itself: a 1 or the text "true" is refused. This and the checks around
      // it come before the first write, so a refused form leaves the former listing as it was.
      if (body.consent !== true) fail(400, 'Falta tu autorización para publicar.', 'INVALID', { reason: 'CONSENT' });
      const { listing: fields, wrong } = readListing(body, uploads.own);
      if (wrong.length) {
        // The person reads the first message, while `errors` has the path of each wrong field.
        fail(422, wrong[0].message, 'LISTING_REFUSED', { errors: wrong.map(({ path }) => ({ path })) });
      }
      const former = listingOf(unit);
      // Token and counts aren't touched, so a listing withdrawn after 40 views returns at its old
      // address and goes on from 40. The new `createdAt` also makes it the newest candidate for
      // `sibling` in the prefill route.
      if (former) listings.change(former, { fields, status: 'active', createdAt: clock.iso() });
      else {
        listings.add({
          propertyId: unit.propertyId,
          unitId: unit._id,
          fields,
          status: 'active',
          token: newToken(),
          views: 0,
          favorites: 0,
          inquiries: 0,
        });
      }
      // The account belongs to the person, so publishing a second unit keeps the first account and
      // its token.
      if (!accountOf(user)) accounts.add({ userId: user._id, status: 'pending_activation', token: newToken() });
    },
    'POST /broker/listings/:unitId/pause': ({ user, params }) => turn(needListing(params.unitId, user), 'paused'),
    'POST /broker/listings/:unitId/resume': ({ user, params }) => {
      const listing = needListing(params.unitId, user);
      // Asked again because the building may have stopped allowing listings since the publication.
      // Pausing and withdrawing skip this check, so owners can still take a listing down.
      needOffered(user);
      turn(listing, 'active');
    },
    'DELETE /broker/listings/:unitId': ({ user, params }) => {
      // The row stays, with its token and counts, for a later publication to take up.
      needListing(params.unitId, user).status = 'withdrawn';
    },
    /** Replaces the former link, which stops working. */
    'POST /broker/listings/:unitId/activation-link': ({ user, params }) => {
      needListing(params.unitId, user);
      const account = accountOf(user) ?? fail(404, 'Todavía no tienes cuenta en Telqa Broker.', 'NOT_FOUND');
      if (account.status === 'active') fail(409, 'Tu cuenta en Telqa Broker ya está activa.', 'ALREADY_ACTIVE');
      // Both activation routes look the account up by its current token, so overwriting it is
      // enough to end the former link.
      account.token = newToken();
      return { ownerActivation: activation(account) };
    },

    'GET /broker/public/:token': open(({ params }) => {
      // A paused or withdrawn listing gets the same answer as an unknown token. Its token is kept,
      // so the same address works again once it is active.
      const listing = listings.find(({ token, status }) => token === params.token && status === 'active');
      const building = store.properties.get(listing?.propertyId);
      if (!listing || !building) return NOT_SHOWN;
      // Counted after the checks, so NOT_SHOWN adds no view. Each opening counts, also a repeated
      // one.
      listing.views += 1;
      return listingPage(listing.fields, building);
    }),
    'GET /broker/activation/:token': open(({ params }) => {
      const account = accounts.find(({ token }) => token === params.token);
      const owner = store.people.get(account?.userId);
      if (!account || !owner) return DEAD_LINK;
      return account.status === 'active' ? ACTIVATED : activationPage(fullName(owner));
    }),
    'POST /broker/activation/:token': open(({ params }) => {
      const account = accounts.find(({ token }) => token === params.token);
      if (!account) return DEAD_LINK;
      // The token stays valid afterwards, so sending the form twice shows ACTIVATED again and not
      // DEAD_LINK.
      account.status = 'active';
      return ACTIVATED;
    }),
  };
});
