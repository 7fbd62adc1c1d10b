import type { Broadcast, BroadcastLink } from '@/api/broadcasts';
import type { TargetAudience, UserRole } from '@/api/enums';
import { newest, table, type Me, type Store, type Stored } from '../../domain';
import { isHeld } from '../places';
import { demoBroadcasts } from './demo';

type Kept = Omit<
  Stored<Broadcast>,
  'isRead' | 'areas' | 'link' | 'canEdit' | 'isSender' | 'canSeeStats' | 'stats' | 'readPercentage'
>;
export interface StoredBroadcast extends Kept {
  propertyId: string;
  senderId: string;
  targetAudience: TargetAudience;
  /** Whoever belonged to the audience when it was sent, without the sender. */
  recipients: { userId: string; readAt?: string }[];
  areaIds?: string[];
  link?: BroadcastLink | null;
  remindedAt?: string;
}

export const broadcastTable = table<StoredBroadcast>(demoBroadcasts);
/**
 * The pictures of deleted announcements. As a record names them, they stay: to change the audience, the app deletes an
 * announcement and sends it again with them.
 */
export const formerPictureTable = table<Pick<StoredBroadcast, '_id' | 'propertyId' | 'coverUrl' | 'imageUrl'>>();

/** Members of the board are owners, too. */
const ROLES: Record<TargetAudience, readonly UserRole[] | undefined> = {
  ALL: undefined,
  OWNERS: ['OWNER', 'BOARD'],
  RESIDENTS: ['RESIDENT'],
  SECURITY: ['SECURITY'],
  OWNERS_RESIDENTS: ['OWNER', 'RESIDENT', 'BOARD'],
};

/** The recipients of an announcement that is sent now. */
export const recipientsFor = (store: Store, { propertyId, targetAudience, senderId }: Audience) =>
  store
    .peopleOf(propertyId, ROLES[targetAudience])
    .filter((person) => person._id !== senderId)
    .map((person) => ({ userId: person._id }));
type Audience = Pick<StoredBroadcast, 'propertyId' | 'targetAudience' | 'senderId'>;

const entryOf = ({ recipients }: StoredBroadcast, user: Me) => recipients.find((each) => each.userId === user._id);
/** Also true for whoever it wasn't sent to. */
export const isRead = (each: StoredBroadcast, user: Me) => {
  const entry = entryOf(each, user);
  return !entry || !!entry.readAt;
};
export function markRead(each: StoredBroadcast, user: Me, now: string) {
  const entry = entryOf(each, user);
  if (entry) entry.readAt ??= now;
}

/** The announcements that somebody received, the newest first. */
export const inboxOf = (store: Store, user: Me) =>
  newest(store.table(broadcastTable).of(user.propertyId), 'createdAt').filter((each) => entryOf(each, user));
export const unreadBroadcasts = (store: Store, user: Me) => inboxOf(store, user).filter((each) => !isRead(each, user));

/** The recipients who still belong to the building. */
export function readersOf(store: Store, { recipients, propertyId }: StoredBroadcast) {
  const here = new Set(
    store.places
      .of(propertyId)
      .filter(isHeld)
      .map(({ userId }) => userId),
  );
  return recipients.filter(({ userId }) => here.has(userId));
}

export function statsOf(store: Store, each: StoredBroadcast) {
  const readers = readersOf(store, each);
  const [total, read] = [readers.length, readers.filter(({ readAt }) => readAt).length];
  return {
    stats: { totalRecipients: total, totalRead: read },
    readPercentage: total ? Math.round((read / total) * 100) : 0,
  };
}
