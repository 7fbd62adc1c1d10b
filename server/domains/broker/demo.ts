/*
 * Makes the demo data of the listings: drawn photos, three listings that differ in status, and the
 * accounts of their owners. `demoListings` builds each listing from shared fields, which the
 * listing's own then replace, and stores its photos through `uploads`. A photo is computed point
 * by point, by choosing floor, frame, sea, sun or sky. The units used need an area and the
 * building a location, as both are taken for granted.
 */
import type { ListingFields } from '@/api/broker';
import { picture, type Demo } from '../../demo';
import { fullName, newToken, type New } from '../../domain';
import type { ListingAccount, StoredListing } from './records';

type Colour = [red: number, green: number, blue: number];
/**
 * A `part` of 0 gives `one` and 1 gives `other`. Halfway from [120, 92, 68] to [82, 60, 44] lies
 * [101, 76, 56].
 */
const mix = (one: Colour, other: Colour, part: number) =>
  one.map((value, at) => Math.round(value + (other[at] - value) * part)) as Colour;

/** A photo for listings: a living room's window with a view of the sea. `height` is where the sun stands. */
const livingRoom = (height: number) =>
  picture(300, 200, (x, y) => {
    // A border at the left, right and top, and a thin bar in the middle.
    const isFrame = x < 0.08 || x > 0.92 || y < 0.08 || Math.abs(x - 0.5) < 0.008;
    // The floor is tested first, so that the frame ends where it begins. From here on the order of
    // the tests decides what covers what.
    if (y > 0.78) return mix([120, 92, 68], [82, 60, 44], y);
    if (isFrame) return mix([236, 230, 220], [206, 198, 186], y);
    if (y > 0.56) return mix([70, 130, 150], [28, 74, 100], (y - 0.56) * 4);
    // The factor 1.5 makes up for the picture's 300 by 200, so the sun is round. At a height of
    // 0.5 its lower edge, 0.5 + 0.06, just touches the sea at 0.56.
    const isSun = Math.hypot((x - 0.68) * 1.5, y - height) < 0.06;
    return isSun ? [255, 236, 190] : mix([94, 148, 196], [250, 190, 140], y * 1.6);
  });

/** A listing in each status. The owner's second unit has none. */
export function demoListings({ building, units, people, uploads, clock }: Demo): New<StoredListing>[] {
  // A function, so that each listing gets its own photos. The first one, at index 0, is the
  // primary.
  const photos = () =>
    [0.24, 0.36, 0.5].map((height, at) => ({
      url: uploads.keep(() => livingRoom(height), `sala-${at + 1}.png`).url,
      isPrimary: !at,
    }));
  // `more` is spread last and replaces whole groups: a listing for rent must bring its complete
  // `pricing`, currency included, and thereby loses the sale price.
  const listing = (
    unit: string,
    owner: keyof Demo['people'],
    title: string,
    more: Partial<ListingFields>,
    standing: Pick<StoredListing, 'status' | 'views' | 'favorites' | 'inquiries'>,
  ): New<StoredListing> => ({
    ...standing,
    propertyId: building._id,
    unitId: units[unit]._id,
    token: newToken(),
    fields: {
      operation: 'sale',
      pricing: { currency: 'USD', salePrice: 268000, maintenanceFee: units[unit].maintenanceFee, negotiable: true },
      unit: {
        propertyType: 'apartment',
        bedrooms: 3,
        bathrooms: 2,
        parkingSpaces: 2,
        builtArea: { value: units[unit].area!, unit: 'm2' },
        features: ['balcony', 'air_conditioning', 'built_in_closets'],
        petsAllowed: true,
        showExactAddress: false,
      },
      building: {
        location: building.settings!.brokerLocation!,
        amenities: ['party_room', 'tennis_court', 'bbq_area', 'security_24h', 'elevator', 'visitor_parking'],
        yearBuilt: 2016,
        neighborhood: 'Bella Vista',
        province: 'Panamá',
      },
      content: {
        language: 'es',
        title,
        description: 'Apartamento de esquina con vista a la bahía. El balcón da a la sala y al cuarto principal.',
        highlights: ['Vista al mar', 'Muy luminoso', 'A dos cuadras de la Cinta Costera'],
      },
      showing: { contactName: fullName(people[owner]), contactPhone: people[owner].phone },
      media: { photos: photos() },
      ...more,
    },
  });

  return [
    listing(
      'A-5B',
      'owner',
      'Apartamento de 3 recámaras con vista al mar',
      { availableFrom: clock.day(45) },
      { status: 'active', views: 184, favorites: 12, inquiries: 3 },
    ),
    listing(
      'A-5A',
      'neighbor',
      'Apartamento familiar en piso alto',
      {
        operation: 'rent',
        pricing: { currency: 'USD', rentPrice: 1650, rentPeriod: 'monthly', minimumLeaseMonths: 12 },
      },
      { status: 'paused', views: 61, favorites: 4, inquiries: 1 },
    ),
    listing(
      'A-3A',
      'director',
      'Apartamento remodelado en Avenida Balboa',
      {},
      { status: 'withdrawn', views: 240, favorites: 9, inquiries: 6 },
    ),
  ];
}

/**
 * One account for each owner of a demo listing. The first still awaits activation, so that this
 * step can be tried out, too.
 */
export const demoAccounts = ({ people }: Demo): New<ListingAccount>[] => [
  { userId: people.owner._id, status: 'pending_activation', token: newToken() },
  { userId: people.neighbor._id, status: 'active', token: newToken() },
  { userId: people.director._id, status: 'active', token: newToken() },
];
