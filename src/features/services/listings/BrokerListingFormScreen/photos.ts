import type { BrokerPhoto } from '@/api/broker';

export const MOST_PHOTOS = 20;

/** A removed photo and its place, to undo the removal. */
export interface Removal {
  photo: BrokerPhoto;
  at: number;
}

export const withCover = (photos: readonly BrokerPhoto[], cover: BrokerPhoto | null): BrokerPhoto[] =>
  photos.map((photo) => ({ ...photo, isPrimary: photo === cover }));

/** The very first photo becomes the cover. Later ones don't change it. */
export const afterAdding = (photos: BrokerPhoto[], before: readonly BrokerPhoto[]) =>
  before.length ? photos : withCover(photos, photos[0]);

/** Once the cover is removed, the first photo that is left takes its place. */
export const afterRemoving = (photos: BrokerPhoto[], { photo }: Removal) =>
  photo.isPrimary && !photos.some(({ isPrimary }) => isPrimary) ? withCover(photos, photos[0]) : photos;

export function afterUndoing(photos: readonly BrokerPhoto[], { photo, at }: Removal): BrokerPhoto[] {
  const others = photo.isPrimary ? withCover(photos, null) : photos;
  return [...others.slice(0, at), photo, ...others.slice(at)];
}
