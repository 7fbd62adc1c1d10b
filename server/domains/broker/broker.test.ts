/** @jest-environment node */
import type { ListingFields } from '@/api/broker';
import { startServer, type LocalServer } from '../../app';
import { listingTable } from './records';

let server: LocalServer;
// Tests change listings and the building's settings in place, so each one starts its own server.
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

const pathOf = (unit: string) => `/broker/listings/${server.units[unit]._id}`;
/**
 * Reads the store directly, past all access checks. The unit needs a demo listing: for 'B-2C',
 * which has none, this would throw.
 */
const fieldsOf = (unit: string): ListingFields =>
  server.store.table(listingTable).find(({ unitId }) => unitId === server.units[unit]._id)!.fields;
/** Somebody without the app, in a browser. */
const visit = (url: string): Promise<string> => server.as().get(url);

test('a listing belongs to whoever owns the unit: its tenant, its neighbour and the administration don’t get at it', async () => {
  const path = pathOf('A-5B');
  // A complete body, so that a refused PUT can only be about the person and not about a field.
  const sent = { consent: true, ...fieldsOf('A-5B') };
  for (const person of ['resident', 'neighbor', 'admin', 'operator'] as const) {
    const client = server.as(person);
    // Functions rather than promises, so that each call starts only when its turn comes.
    for (const call of [() => client.get(path), () => client.put(path, sent), () => client.delete(path)]) {
      await expect(call()).rejects.toMatchObject({ status: 403 });
    }
    // The list refuses nobody: it holds just one's own units, and the neighbour's is 'A-5A'.
    expect((await client.get('/broker/my-listings')).items).toHaveLength(person === 'neighbor' ? 1 : 0);
  }
  const { items } = await server.as('owner').get('/broker/my-listings');
  // The owner's second unit is listed as well, without a listing, so the app can offer to publish
  // it.
  expect(items.map((item: { listing?: { status: string } }) => item.listing?.status)).toEqual(['active', undefined]);
  expect(JSON.stringify(items)).not.toContain('activation'); // the link is only sent with a single listing
});

test('only a complete listing is published, and the invalid fields are named', async () => {
  const path = pathOf('B-2C');
  const owner = server.as('owner');
  // 'B-2C' has no listing yet, so it borrows valid fields, including photos that this server
  // keeps.
  const good = fieldsOf('A-5B');
  const publish = (more: object) => owner.put(path, { consent: true, ...good, ...more });

  // All fields are valid here, so the missing consent alone is refused, with 400 instead of the
  // 422 for invalid fields.
  await expect(publish({ consent: false })).rejects.toMatchObject({ status: 400, data: { reason: 'CONSENT' } });
  // Four errors: the borrowed listing has no rent price, which this operation asks for, 95 is
  // beyond 90 degrees, 'Corto' has 5 of the 10 characters needed, and the photo is from elsewhere.
  const wrong = {
    operation: 'sale_and_rent',
    building: { ...good.building, location: { latitude: 95, longitude: -79 } },
    content: { ...good.content, title: 'Corto' },
    media: { photos: [{ url: 'https://example.com/otra.jpg' }] },
  };
  // `toMatchObject` compares arrays by length and order, so one error more, or another order of
  // reading, would fail.
  await expect(publish(wrong)).rejects.toMatchObject({
    status: 422,
    data: {
      errors: ['pricing.rentPrice', 'building.location.latitude', 'content.title', 'media.photos'].map((each) => ({
        path: each,
      })),
    },
  });
  expect((await owner.get(path)).listing).toBeNull();

  await publish({});
  // JSON leaves out `undefined`, so the date is simply not sent. A PUT replaces all fields, hence
  // it must be gone afterwards.
  await publish({ availableFrom: undefined });
  expect((await owner.get(path)).listing).toEqual({
    ...good,
    availableFrom: undefined, // taken out again
    status: 'active',
    broker: expect.anything(),
  });

  // The same fields were accepted a moment ago, so only the setting can cause the refusal.
  server.building.settings!.allowBrokerListings = false;
  await expect(publish({})).rejects.toMatchObject({ status: 403 });
});

test('everybody may read a listing’s page while it is live, without whom to call and without markup from its texts', async () => {
  const owner = server.as('owner');
  const good = fieldsOf('A-5B');
  await owner.put(pathOf('A-5B'), {
    consent: true,
    ...good,
    content: { ...good.content, description: '<script>alert(1)</script>' },
  });
  // Read before the visit, so that the counts can be compared afterwards.
  const { url, stats } = (await owner.get(pathOf('A-5B'))).listing.broker;
  const page = await visit(url);
  expect(page).toContain(good.content.title);
  // Holds only while the page has no plain script tag of its own, either.
  expect(page).not.toContain('<script>');
  expect(page).not.toContain(good.showing.contactPhone);
  expect(page).not.toContain(server.building.address); // the owner doesn't show it
  // Exactly one view more: the owner's own requests in between don't count.
  expect((await owner.get(pathOf('A-5B'))).listing.broker.stats).toEqual({ ...stats, views: stats.views + 1 });

  // Pairs of a way to end a listing and the way to bring it back.
  for (const [end, again] of [
    [() => owner.post(`${pathOf('A-5B')}/pause`), () => owner.post(`${pathOf('A-5B')}/resume`)],
    [() => owner.delete(pathOf('A-5B')), () => owner.put(pathOf('A-5B'), { consent: true, ...good })],
  ]) {
    await end();
    await end(); // its first answer got lost
    expect((await owner.get(pathOf('A-5B'))).listing.broker).not.toHaveProperty('url');
    expect(await visit(url)).not.toContain(good.content.title);
    await again();
    // The address from before works again, so links that were already shared survive a pause or a
    // withdrawal.
    expect(await visit(url)).toContain(good.content.title);
  }
  // Only a paused listing can be resumed; a withdrawn one has to be published anew.
  await owner.delete(pathOf('A-5B'));
  await expect(owner.post(`${pathOf('A-5B')}/resume`)).rejects.toMatchObject({ status: 409 });
});

test('an account is activated with its newest address, and only upon a press', async () => {
  const owner = server.as('owner');
  const account = async () => (await owner.get(pathOf('A-5B'))).listing.broker.ownerActivation;
  const old = (await account()).url;
  const { ownerActivation } = await owner.post(`${pathOf('A-5B')}/activation-link`);
  expect(await account()).toEqual(ownerActivation);
  // The new link replaced the old one, which now gets a page that says so.
  expect(await server.as().post(old)).toContain('Este enlace ya no sirve');
  expect(await visit(ownerActivation.url)).toContain('Activar mi cuenta');
  // Opening the page changed nothing, so a program that merely loads the link can't activate the
  // account.
  expect((await account()).status).toBe('pending_activation');
  expect(await server.as().post(ownerActivation.url)).toContain('Tu cuenta está activa');
  // `toEqual` also proves that no address is left once the account is active.
  expect(await account()).toEqual({ status: 'active' });
});

test('a new listing begins with what is known, and its description says what was filled in', async () => {
  const owner = server.as('owner');
  const suggested = async () => owner.get(`${pathOf('B-2C')}/prefill`);
  server.building.settings!.brokerAmenities = ['gym'];
  // The neighbourhood comes from another listing of the building, but 'gym' from the setting, as
  // no demo listing has it.
  expect(await suggested()).toMatchObject({
    source: 'sibling',
    prefill: {
      unit: { builtArea: 86, maintenanceFee: 172 },
      building: { amenities: ['gym'], neighborhood: 'Bella Vista' },
    },
  });
  const listings = server.store.table(listingTable);
  // Without other listings and without the setting, only the building's own data is left to
  // suggest from.
  listings.all().forEach(listings.remove);
  server.building.settings!.brokerAmenities = [];
  const { source, prefill } = await suggested();
  expect(source).toBe('ai');
  expect(prefill.building).toEqual({
    location: server.building.settings!.brokerLocation,
    amenities: ['tennis_court', 'party_room', 'meeting_room'], // its common areas
  });

  const { description } = await owner.post(`${pathOf('B-2C')}/describe`, {
    operation: 'rent',
    unit: { propertyType: 'studio', bedrooms: 1, features: ['balcony', 'central_ac'] },
    building: { amenities: ['gym', 'cctv'] },
    content: { highlights: ['Piso alto'] },
  });
  // Codes become Spanish words, and a single bedroom is put in the singular.
  expect(description).toBe(
    'Studio en alquiler en PH Vista del Mar. Tiene 1 recámara. Características: balcón y AC central. Piso alto. ' +
      'El edificio ofrece gimnasio y CCTV.',
  );
});
