import type { UserRole } from '@/api/enums';
import type { Conversation } from '@/api/intercom';
import type { UserRef } from '@/api/records';

export const isAdministrator = (role?: UserRole) => role === 'ADMIN' || role === 'SUPER_ADMIN';

export const othersIn = ({ participants = [] }: Pick<Conversation, 'participants'>, userId?: string): UserRef[] =>
  participants.filter(({ _id }) => _id !== userId);

/** One of others, reported to the administration: it reads along and takes no part. */
export const isOfOthers = ({ participants = [], sharedWithRole }: Conversation, userId?: string) =>
  !sharedWithRole && participants.length > 0 && participants.every(({ _id }) => _id !== userId);

/** Whom a conversation is with: somebody of the building before its administration, which takes part as a whole. */
export function getOtherParticipant(chat: Pick<Conversation, 'participants'>, userId?: string): UserRef | undefined {
  const others = othersIn(chat, userId);
  return others.find(({ role }) => !isAdministrator(role)) ?? others[0] ?? chat.participants?.[0];
}
