/*
 * Translates between a listing as the service stores it, nested and with optional members, and the
 * flat values that the form edits. `valuesOf` reads a record into the form, and `listingOf` builds
 * the nested record again for sending. `suggestionsFor` works between the two and fills gaps in
 * the values while the form is open. Everything that is read passes through small readers that
 * accept any type, so a malformed member becomes an empty value and doesn't throw. A new field has
 * to be added to both directions, or publishing would drop it.
 */
import type { BrokerListing, BrokerPhoto, ListingFields, ListingPrefill } from '@/api/broker';
import { HIGHLIGHTS } from '@/api/listingWords';
import { readPoint, type Place } from '@/kit/fields/place';

/** A listing as its form holds it. A number that isn't typed is null. */
export interface ListingValues {
  /**
   * A plain text, because `valuesOf` takes over whatever code is stored. `listingOf` casts it back
   * without checking it.
   */
  operation: string;
  /** Empty for none. */
  availableFrom: string;
  currency: string;
  salePrice: number | null;
  rentPrice: number | null;
  rentPeriod: string;
  minimumLeaseMonths: number | null;
  maintenanceFee: number | null;
  negotiable: boolean;
  propertyType: string;
  /**
   * For the four counts 0 is an answer of its own, as for a studio without a bedroom, and differs
   * from null.
   */
  bedrooms: number | null;
  bathrooms: number | null;
  halfBathrooms: number | null;
  parkingSpaces: number | null;
  builtArea: number | null;
  cadastralNumber: string;
  petsAllowed: boolean;
  showExactAddress: boolean;
  amenities: string[];
  features: string[];
  /**
   * Two texts as typed, so that an unfinished coordinate can be held. They become a point only on
   * sending.
   */
  location: Place;
  yearBuilt: number | null;
  neighborhood: string;
  province: string;
  postalCode: string;
  title: string;
  description: string;
  summary: string;
  /** Those chosen from the ready-made ones. */
  highlights: string[];
  /** The owner's own, one per line. */
  otherHighlights: string;
  showingName: string;
  showingPhone: string;
  showingNotes: string;
  /**
   * Sent in this order, with the cover marked by `isPrimary`.
   */
  photos: BrokerPhoto[];
  /** Asked again for every publication. */
  consent: boolean;
}

/** The listing service may send values of other types than its records promise: one of them must not empty the form. */
type Unsure<T> = {
  /**
   * Makes every member optional. Simple values and lists become `unknown`, which forces the code
   * through the readers below, while nested objects are treated likewise and may be null. So
   * `pricing` needs `?.`, and its `salePrice` needs `numberOf`.
   */
  [K in keyof T]?: NonNullable<T[K]> extends unknown[] | string | number | boolean ? unknown : Unsure<T[K]> | null;
};

/**
 * Numbers are turned into text as well, since coordinates may come as numbers: 0 becomes '0' and
 * isn't taken for missing. Anything else, such as null or an object, gives an empty text.
 */
const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');
/** Also reads a text. Its point is a decimal one and its commas separate thousands, whatever the app's language. */
const numberOf = (value: unknown) => {
  // Drops a comma only if exactly three digits follow it: '385,000' becomes 385000, where
  // `parseFloat` alone would stop at the comma and give 385. An empty text gives NaN and so null.
  const number = parseFloat(textOf(value).replace(/,(?=\d{3}(?!\d))/g, ''));
  return Number.isNaN(number) ? null : number;
};
/**
 * Gives an empty list for anything but an array, and leaves out entries that aren't texts.
 */
const textsOf = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter((each) => typeof each === 'string') : [];
/**
 * An entry without a URL is left out, and `?.` lets a null among the photos pass without an error.
 */
const photosOf = (value: unknown): BrokerPhoto[] =>
  Array.isArray(value) ? value.filter((photo) => textOf(photo?.url)) : [];

/**
 * Compares the exact text, so a different spelling counts as the owner's own highlight.
 */
const isReadyMade = (highlight: string) => HIGHLIGHTS.includes(highlight);

/** What the form starts from, with or without a listing. */
export function valuesOf(listing: BrokerListing | null): ListingValues {
  // Without a listing, an empty object takes the same path, so that every field gets its default
  // below.
  const { operation, availableFrom, pricing, unit, building, content, showing, media }: Unsure<BrokerListing> =
    listing ?? {};
  const highlights = textsOf(content?.highlights);
  // `|| null` also turns a stored 0 into an empty field, which suits prices, the area and the
  // year. The counts do without it, so 0 bedrooms stays 0. `negotiable` is true unless false is
  // stored, whereas the other switches are off unless set.
  return {
    operation: textOf(operation) || 'sale',
    availableFrom: textOf(availableFrom),
    currency: textOf(pricing?.currency) || 'USD',
    salePrice: numberOf(pricing?.salePrice) || null,
    rentPrice: numberOf(pricing?.rentPrice) || null,
    rentPeriod: textOf(pricing?.rentPeriod) || 'monthly',
    minimumLeaseMonths: numberOf(pricing?.minimumLeaseMonths) || null,
    maintenanceFee: numberOf(pricing?.maintenanceFee) || null,
    negotiable: pricing?.negotiable !== false,
    propertyType: textOf(unit?.propertyType) || 'apartment',
    bedrooms: numberOf(unit?.bedrooms),
    bathrooms: numberOf(unit?.bathrooms),
    halfBathrooms: numberOf(unit?.halfBathrooms),
    parkingSpaces: numberOf(unit?.parkingSpaces),
    builtArea: numberOf(unit?.builtArea?.value) || null,
    cadastralNumber: textOf(unit?.cadastralNumber),
    petsAllowed: !!unit?.petsAllowed,
    showExactAddress: !!unit?.showExactAddress,
    amenities: textsOf(building?.amenities),
    features: textsOf(unit?.features),
    location: {
      latitude: textOf(building?.location?.latitude),
      longitude: textOf(building?.location?.longitude),
    },
    yearBuilt: numberOf(building?.yearBuilt) || null,
    neighborhood: textOf(building?.neighborhood),
    province: textOf(building?.province),
    postalCode: textOf(building?.postalCode),
    title: textOf(content?.title),
    description: textOf(content?.description),
    summary: textOf(content?.summary),
    highlights: highlights.filter(isReadyMade),
    otherHighlights: highlights.filter((highlight) => !isReadyMade(highlight)).join('\n'),
    showingName: textOf(showing?.contactName),
    showingPhone: textOf(showing?.contactPhone),
    showingNotes: textOf(showing?.notes),
    photos: photosOf(media?.photos),
    consent: false,
  };
}

/**
 * Counts ready-made and own highlights together. `listingOf` cuts off the rest without a message.
 */
const MOST_HIGHLIGHTS = 10;

/** The complete listing, as every publication sends it. Empty fields are left out. */
export function listingOf(values: ListingValues): ListingFields {
  // A text of spaces only becomes undefined, and such members disappear when the listing is
  // written as JSON.
  const given = (text: string) => text.trim() || undefined;
  // Uses `??` and not `||`, which keeps 0 as a value.
  const number = (value: number | null) => value ?? undefined;
  // Splits the text into lines, trims them and drops blank ones, since `flatMap` adds nothing for
  // an empty array: ' a\n\nb' gives 'a' and 'b'.
  const own = values.otherHighlights.split('\n').flatMap((line) => given(line) ?? []);
  // Title, description and the contact's name and phone are trimmed but sent even when empty,
  // unlike the optional texts. The language is fixed, and a cover mark that is missing on a photo
  // is sent as false.
  return {
    operation: values.operation as ListingFields['operation'],
    availableFrom: given(values.availableFrom),
    pricing: {
      currency: values.currency,
      salePrice: number(values.salePrice),
      rentPrice: number(values.rentPrice),
      rentPeriod: values.rentPeriod,
      minimumLeaseMonths: number(values.minimumLeaseMonths),
      maintenanceFee: number(values.maintenanceFee),
      negotiable: values.negotiable,
    },
    unit: {
      propertyType: values.propertyType,
      bedrooms: number(values.bedrooms),
      bathrooms: number(values.bathrooms),
      halfBathrooms: number(values.halfBathrooms),
      parkingSpaces: number(values.parkingSpaces),
      builtArea: values.builtArea ? { value: values.builtArea, unit: 'm2' } : undefined,
      features: values.features,
      petsAllowed: values.petsAllowed,
      showExactAddress: values.showExactAddress,
      cadastralNumber: given(values.cadastralNumber),
    },
    building: {
      location: readPoint(values.location) ?? undefined,
      amenities: values.amenities,
      yearBuilt: number(values.yearBuilt),
      neighborhood: given(values.neighborhood),
      province: given(values.province),
      postalCode: given(values.postalCode),
    },
    content: {
      language: 'es',
      title: values.title.trim(),
      description: values.description.trim(),
      summary: given(values.summary),
      highlights: [...values.highlights, ...own].slice(0, MOST_HIGHLIGHTS),
    },
    showing: {
      contactName: values.showingName.trim(),
      contactPhone: values.showingPhone.trim(),
      notes: given(values.showingNotes),
    },
    media: { photos: values.photos.map((photo) => ({ ...photo, isPrimary: !!photo.isPrimary })) },
  };
}

/** The server's suggestions for fields that are still empty. */
export function suggestionsFor(values: ListingValues, { prefill }: ListingPrefill): Partial<ListingValues> {
  const { unit, building, content }: Unsure<ListingPrefill['prefill']> = prefill ?? {};
  // The location is merged here, coordinate by coordinate, so that a typed latitude stays while a
  // missing longitude is filled in.
  const known = {
    builtArea: numberOf(unit?.builtArea),
    maintenanceFee: numberOf(unit?.maintenanceFee),
    location: {
      latitude: values.location.latitude || textOf(building?.location?.latitude),
      longitude: values.location.longitude || textOf(building?.location?.longitude),
    },
    amenities: textsOf(building?.amenities),
    yearBuilt: numberOf(building?.yearBuilt),
    neighborhood: textOf(building?.neighborhood),
    province: textOf(building?.province),
    postalCode: textOf(building?.postalCode),
    title: textOf(content?.title),
  };
  // Looks at the form's value and not at the suggestion. A 0 or any typed text counts as filled,
  // and so does a list with one entry.
  const isEmpty = (name: string) => {
    const value = values[name as keyof typeof known];
    return value === null || value === '' || (Array.isArray(value) && !value.length);
  };
  // The location skips the test because it is an object, which `isEmpty` would take for filled,
  // and it already holds what was typed.
  return Object.fromEntries(Object.entries(known).filter(([name]) => name === 'location' || isEmpty(name)));
}

/** Whether the server had any suggestion that is worth a note above the form. */
export function hasSuggested({ prefill }: ListingPrefill): boolean {
  // Looks at a few of the suggestions only: a year or a province alone is filled in without a
  // note.
  const { unit, building, content } = prefill ?? {};
  return !!(unit?.builtArea || building?.location || building?.amenities?.length || content?.title);
}
