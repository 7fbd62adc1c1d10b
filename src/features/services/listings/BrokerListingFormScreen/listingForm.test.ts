/*
 * Tests the logic behind the listing form without drawing a screen or calling a server. Most of it
 * concerns the way of a listing into the form and back, through `valuesOf` and `listingOf`. The
 * rest covers merging suggestions, assigning the service's refusals to fields and keeping a cover
 * among the photos. The tests share one full record, `stored`, and spread it into changed copies,
 * so none of them alters it for the next.
 */
import type { BrokerListing, ListingFields } from '@/api/broker';
import { brokerErrorField } from './check';
import { afterAdding, afterRemoving, afterUndoing, withCover } from './photos';
import { listingOf, suggestionsFor, valuesOf } from './values';

/**
 * Filled with values that a careless conversion would lose: 0 bedrooms, a latitude of 0,
 * `negotiable` as false and fractions such as 2.5. One highlight is ready-made and the other
 * isn't, with the latter first.
 */
const stored: BrokerListing = {
  status: 'active',
  operation: 'sale_and_rent',
  availableFrom: '2030-02-01',
  pricing: {
    currency: 'PAB',
    salePrice: 385000,
    rentPrice: 2400,
    rentPeriod: 'yearly',
    minimumLeaseMonths: 12,
    maintenanceFee: 310.5,
    negotiable: false,
  },
  unit: {
    propertyType: 'loft',
    bedrooms: 0,
    bathrooms: 2.5,
    halfBathrooms: 1,
    parkingSpaces: 2,
    builtArea: { value: 128, unit: 'm2' },
    features: ['balcony'],
    petsAllowed: true,
    showExactAddress: true,
    cadastralNumber: '30-11',
  },
  building: {
    location: { latitude: 0, longitude: -79.4661 },
    amenities: ['gym', 'spa'],
    yearBuilt: 2019,
    neighborhood: 'Bella Vista',
    province: 'Panamá',
    postalCode: '0801',
  },
  content: {
    language: 'es',
    title: 'Loft con vista al mar',
    description: 'Amplio.',
    summary: 'Loft',
    highlights: ['Piso 20', 'Vista al mar'],
  },
  showing: { contactName: 'Ana', contactPhone: '6000-0000', notes: 'De día' },
  media: { photos: [{ url: '/a.jpg', isPrimary: true }] },
};

// The status is taken out because it isn't among the fields that are sent. The highlights come
// back in another order: 'Piso 20' passes through the free text, which is appended after the
// chips.
test('a stored listing goes through the form and back unchanged, with the ready-made highlights first', () => {
  const { status, ...fields } = stored;
  const highlights = ['Vista al mar', 'Piso 20'];
  expect(listingOf(valuesOf(stored))).toEqual({ ...fields, content: { ...fields.content, highlights } });
});

// Going through JSON removes the undefined members, which leaves what a request body would hold. A
// bedroom count of 0 survives, while an area of 0 counts as empty. The eight chosen highlights and
// three own ones make eleven, so 'c' is cut off, and the blank lines between them don't count.
test('what is left empty isn’t sent, no bedrooms are, and of the highlights ten', () => {
  const values = valuesOf(null);
  const mine = ['a', 'b', 'c'];
  const sent: ListingFields = JSON.parse(
    JSON.stringify(
      listingOf({
        ...values,
        bedrooms: 0,
        builtArea: 0,
        highlights: Array(8).fill('Remodelado'),
        otherHighlights: ` ${mine.join('\n\n ')}\n`,
      }),
    ),
  );
  expect(sent).toMatchObject({
    operation: 'sale',
    pricing: { currency: 'USD', rentPeriod: 'monthly', negotiable: true },
  });
  expect(sent.unit).toEqual({
    propertyType: 'apartment',
    bedrooms: 0,
    features: [],
    petsAllowed: false,
    showExactAddress: false,
  });
  // The location is missing too, since two empty texts make no point. The list of amenities is
  // sent even when empty.
  expect(sent.building).toEqual({ amenities: [] });
  expect(sent.content.highlights).toEqual([...Array(8).fill('Remodelado'), 'a', 'b']);
});

// The cast lets the test pass shapes that the type forbids but the service might send.
test('one bad member of a stored listing leaves all others in the form', () => {
  const whole = valuesOf(stored);
  const storedWith = (more: object) => valuesOf({ ...stored, ...more } as BrokerListing);
  // Without any pricing, its seven fields fall back to the values of a new listing and the rest
  // stays.
  expect(storedWith({ pricing: null })).toEqual({
    ...whole,
    currency: 'USD',
    salePrice: null,
    rentPrice: null,
    rentPeriod: 'monthly',
    minimumLeaseMonths: null,
    maintenanceFee: null,
    negotiable: true,
  });
  // A text where a list is expected is dropped as a whole and not split into letters.
  expect(storedWith({ unit: { ...stored.unit, features: 'balcony', builtArea: null } })).toEqual({
    ...whole,
    features: [],
    builtArea: null,
  });
  expect(storedWith({ media: { photos: [null, { url: '/a.jpg', isPrimary: true }] } })).toEqual(whole);
  // The comma separates thousands, so this reads as the same 385000. In the next line the point is
  // a decimal one, so 1.125 must not become 1125.
  expect(storedWith({ pricing: { ...stored.pricing, salePrice: '385,000' } })).toEqual(whole);
  expect(storedWith({ pricing: { ...stored.pricing, salePrice: 1.125 } }).salePrice).toBe(1.125);
});

// The typed title wins over the suggested one. The location is merged by coordinate: latitude '9'
// stays and only the longitude is filled in. The empty province in the answer changes nothing.
test('suggestions fill what is still empty when they arrive', () => {
  const typed = { ...valuesOf(null), title: 'Mi apartamento', location: { latitude: '9', longitude: '' } };
  const prefill = {
    unit: { builtArea: 86 },
    building: { location: { latitude: 8.97, longitude: -79.52 }, amenities: ['gym'], province: '' },
    content: { title: 'Apartamento en PH Vista del Mar' },
  };
  expect({ ...typed, ...suggestionsFor(typed, { prefill }) }).toEqual({
    ...typed,
    builtArea: 86,
    amenities: ['gym'],
    location: { latitude: '9', longitude: '-79.52' },
  });
});

// A refusal may name a path such as 'pricing.salePrice' or a code such as 'SALE_PRICE', and both
// must lead to the same field. What can't be assigned gives undefined.
test('each refusal of the listing service is told at its field', () => {
  const fields = {
    salePrice: ['pricing.salePrice', 'SALE_PRICE'],
    rentPrice: ['RENT_PRICE'],
    location: ['building.location.latitude', 'LOCATION'],
    title: ['title', 'content.description', 'CONTENT'],
    showingName: ['showing.contactName'],
    showingPhone: ['showing.contactPhone'],
    photos: ['media.photos', 'PHOTOS'],
    consent: ['CONSENT'],
  };
  for (const [field, texts] of Object.entries(fields))
    expect(texts.map(brokerErrorField)).toEqual(texts.map(() => field));
  expect(['unit.bedrooms', 'subtitle', undefined].map(brokerErrorField)).toEqual([undefined, undefined, undefined]);
});

test('a listing keeps one cover, whatever is added, taken out and brought back', () => {
  const photo = (url: string) => ({ url, id: url });
  // Writes a list of photos as a word with the cover in upper case: 'Abc' means three photos with
  // the first as cover.
  const shown = (photos: { url: string; isPrimary?: boolean }[]) =>
    photos.map(({ url, isPrimary }) => (isPrimary ? url.toUpperCase() : url)).join('');
  const all = afterAdding([photo('a'), photo('b'), photo('c')], []);
  expect(shown(all)).toBe('Abc');
  expect(shown(afterAdding([...all, photo('d')], all))).toBe('Abcd');

  // Removes the cover, so 'b' takes over. Undoing it must bring 'a' back as the cover and take
  // that role from 'b' again. Later, place 2 lies beyond the end of an empty list, and the photo
  // is still put back.
  const removal = { photo: all[0], at: 0 };
  const left = afterRemoving(all.slice(1), removal);
  expect(shown(left)).toBe('Bc');
  expect(shown(afterUndoing(left, removal))).toBe('Abc');
  expect(shown(afterUndoing([], { photo: all[2], at: 2 }))).toBe('c');
  expect(afterRemoving([], removal)).toEqual([]);
  // The cover is found by identity, so the very object from the list has to be passed, not a copy.
  expect(withCover(all, all[1])[1]).toEqual({ url: 'b', id: 'b', isPrimary: true });
});
