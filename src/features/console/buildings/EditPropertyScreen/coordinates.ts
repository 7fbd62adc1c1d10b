import type { Translate } from '@/i18n/text';
import type { Place } from '@/kit/fields/place';

/** A coordinate as it was typed: null when there is none, NaN when it is no number. */
function parseCoord(text: string): number | null {
  const typed = text.trim().replace(',', '.');
  if (!typed) return null;
  return /^-?\d+(\.\d+)?$/.test(typed) ? Number(typed) : NaN;
}

const isWithin = (value: number | null, limit: number) => value === null || Math.abs(value) <= limit;

/** The error of each coordinate, if it has one. */
export function validateCoords(place: Place, t: Translate<'superadmin'>): { [N in keyof Place]?: string } {
  const [latitude, longitude] = [parseCoord(place.latitude), parseCoord(place.longitude)];
  const isLatitude = isWithin(latitude, 90);
  const isLongitude = isWithin(longitude, 180);
  if (!isLatitude || !isLongitude) {
    return {
      latitude: isLatitude ? undefined : t('propertyForm.errors.lat'),
      longitude: isLongitude ? undefined : t('propertyForm.errors.lng'),
    };
  }
  if ((latitude === null) === (longitude === null)) return {};
  return { [latitude === null ? 'latitude' : 'longitude']: t('propertyForm.errors.latLngPair') };
}

/** As it is stored: null without coordinates, undefined if they are wrong. */
export function locationOf(place: Place) {
  const [latitude, longitude] = [parseCoord(place.latitude), parseCoord(place.longitude)];
  if (latitude === null && longitude === null) return null;
  const isPlace = latitude !== null && longitude !== null && isWithin(latitude, 90) && isWithin(longitude, 180);
  return isPlace ? { latitude, longitude } : undefined;
}
