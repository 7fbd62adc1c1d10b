import type { UserRole } from '@/api/enums';
import type { Conversation } from '@/api/intercom';
import type { UserRef } from '@/api/records';

export const isAdministrator = (role?: UserRole) => role === 'ADMIN' || role === 'SUPER_ADMIN';

export const othersIn = ({ participants = [] }: Pick<Conversation, 'participants'>, userId?: string): UserRef[] =>
  participants.filter(({ _id }) => _id !== userId);

/** Whether it is a conversation of other people that was reported to the administration, which can only read it. */
export const isOfOthers = ({ participants = [], sharedWithRole }: Conversation, userId?: string) =>
  !sharedWithRole && participants.length > 0 && participants.every(({ _id }) => _id !== userId);

/** The person after whom a conversation is named. Administrators come last: all of them take part in theirs. */
export function getOtherParticipant(chat: Pick<Conversation, 'participants'>, userId?: string): UserRef | undefined {
  const others = othersIn(chat, userId);
  return others.find(({ role }) => !isAdministrator(role)) ?? others[0] ?? chat.participants?.[0];
}
