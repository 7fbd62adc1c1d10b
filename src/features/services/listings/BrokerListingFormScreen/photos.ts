import type { BrokerPhoto } from '@/api/broker';

export const MOST_PHOTOS = 20;

/** A photo that was taken out, and where it stood. */
export interface Removal {
  photo: BrokerPhoto;
  at: number;
}

export const withCover = (photos: readonly BrokerPhoto[], cover: BrokerPhoto | null): BrokerPhoto[] =>
  photos.map((photo) => ({ ...photo, isPrimary: photo === cover }));

/** The first ones bring the cover with them; where there are others, it is among those or chosen. */
export const afterAdding = (photos: BrokerPhoto[], before: readonly BrokerPhoto[]) =>
  before.length ? photos : withCover(photos, photos[0]);

/** Without its cover, a list takes the first photo that is left. */
export const afterRemoving = (photos: BrokerPhoto[], { photo }: Removal) =>
  photo.isPrimary && !photos.some(({ isPrimary }) => isPrimary) ? withCover(photos, photos[0]) : photos;

export function afterUndoing(photos: readonly BrokerPhoto[], { photo, at }: Removal): BrokerPhoto[] {
  const others = photo.isPrimary ? withCover(photos, null) : photos;
  return [...others.slice(0, at), photo, ...others.slice(at)];
}
