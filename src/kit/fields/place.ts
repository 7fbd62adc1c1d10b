import type { Point } from '@/platform/PinMap';

/** A point as it is typed. */
export interface Place {
  latitude: string;
  longitude: string;
}

/** In a coordinate every comma is the decimal point. */
function readCoordinate(text: string): number | null {
  const number = parseFloat(text.replaceAll(',', '.'));
  return Number.isNaN(number) ? null : number;
}

export function readPoint(place: Place): Point | null {
  const [latitude, longitude] = [readCoordinate(place.latitude), readCoordinate(place.longitude)];
  return latitude === null || longitude === null ? null : { latitude, longitude };
}

/** A point of the map, exact to some ten centimetres. */
export const placeOf = ({ latitude, longitude }: Point): Place => ({
  latitude: latitude.toFixed(6),
  longitude: longitude.toFixed(6),
});

/** Both coordinates in one text, as maps copy them: "8.9786, -79.5208". */
const BOTH = /^[\s(]*([-+]?\d+(?:[.,]\d+)?)(?:\s*[,;]\s*|\s+)([-+]?\d+[.,]\d+)[\s)]*$/;

/** The place after a change of one field. Both coordinates are only read from it if they were pasted, not typed. */
export function withTyped(was: Place, name: keyof Place, text: string): Place {
  const both = text.length > was[name].length + 1 && BOTH.exec(text);
  return both ? { latitude: both[1], longitude: both[2] } : { ...was, [name]: text };
}
