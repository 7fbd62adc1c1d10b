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
  /** Fixed when it is sent; the sender is none of them. */
  recipients: { userId: string; readAt?: string }[];
  areaIds?: string[];
  link?: BroadcastLink | null;
  remindedAt?: string;
}

export const broadcastTable = table<StoredBroadcast>(demoBroadcasts);

/** The board is made up of owners. */
const ROLES: Record<TargetAudience, readonly UserRole[] | undefined> = {
  ALL: undefined,
  OWNERS: ['OWNER', 'BOARD'],
  RESIDENTS: ['RESIDENT'],
  SECURITY: ['SECURITY'],
  OWNERS_RESIDENTS: ['OWNER', 'RESIDENT', 'BOARD'],
};

/** Whom an announcement that is sent now is for. */
export const recipientsFor = (store: Store, { propertyId, targetAudience, senderId }: Audience) =>
  store
    .peopleOf(propertyId, ROLES[targetAudience])
    .filter((person) => person._id !== senderId)
    .map((person) => ({ userId: person._id }));
type Audience = Pick<StoredBroadcast, 'propertyId' | 'targetAudience' | 'senderId'>;

const entryOf = ({ recipients }: StoredBroadcast, user: Me) => recipients.find((each) => each.userId === user._id);
/** Whoever it wasn't sent to has nothing left to read. */
export const isRead = (each: StoredBroadcast, user: Me) => {
  const entry = entryOf(each, user);
  return !entry || !!entry.readAt;
};
export function markRead(each: StoredBroadcast, user: Me, now: string) {
  const entry = entryOf(each, user);
  if (entry) entry.readAt ??= now;
}

/** What somebody was sent, newest first. */
export const inboxOf = (store: Store, user: Me) =>
  newest(store.table(broadcastTable).of(user.propertyId), 'createdAt').filter((each) => entryOf(each, user));
export const unreadBroadcasts = (store: Store, user: Me) => inboxOf(store, user).filter((each) => !isRead(each, user));

/** Whoever has left the building counts no more. */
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
