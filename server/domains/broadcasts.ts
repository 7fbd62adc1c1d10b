/*
 * Stores each building's announcements with the ids of those who read them, and serves the inbox,
 * the unread count and the read mark. inboxOf picks by building and role, and the unread count
 * filters that same list, so the two agree. Marking as read adds to `readBy`, from which both
 * isRead and readPercentage work.
 */
import type { TargetAudience, UserRole } from '../../src/api/enums';
import type { Broadcast } from '../../src/api/records';
import { DAY, domain, HOUR, newest, optional, table, whole, type Me, type Store, type Stored } from '../domain';

export type StoredBroadcast = Stored<Broadcast> & { propertyId: string; readBy: string[] };

export const broadcastTable = table<StoredBroadcast>(({ building, second, people, clock, store }) => {
  // Spread first in each entry below, so that later keys win: the guard's entries replace senderId
  // and senderRole.
  const admin = {
    senderId: people.admin._id,
    senderRole: people.admin.role,
    propertyId: building._id,
    style: 'classic' as const,
  };
  const everyone = store.peopleOf(building._id).map((person) => person._id);
  // People of the building who are not among the named demo people. Listing them as readers leaves
  // unread announcements to the named ones.
  const neighbors = everyone.filter((id) => !Object.values(people).some((person) => person._id === id));
  return [
    {
      ...admin,
      title: 'Mañana sin agua de 9:00 a 12:00',
      content: 'Se limpiarán los tanques de reserva. Guarden el agua que necesiten.',
      priority: 'URGENT',
      targetAudience: 'ALL',
      readBy: [people.admin._id, people.neighbor._id, ...neighbors],
      createdAt: clock.iso(-2 * HOUR),
    },
    {
      ...admin,
      senderId: people.guard._id,
      senderRole: people.guard.role,
      title: 'Portón del estacionamiento en modo manual',
      content: 'Hasta que llegue el técnico, la garita abre a mano. Anuncien su llegada.',
      priority: 'NORMAL',
      targetAudience: 'OWNERS_RESIDENTS',
      readBy: neighbors,
      createdAt: clock.iso(-5 * HOUR),
    },
    {
      ...admin,
      title: 'Nuevo horario de la piscina',
      content: 'Desde este mes abre de 6:00 a 21:00, también los domingos.',
      priority: 'NORMAL',
      targetAudience: 'ALL',
      readBy: everyone,
      createdAt: clock.iso(-3 * DAY),
    },
    {
      ...admin,
      title: 'Fumigación de áreas comunes',
      content: 'El sábado por la mañana. Cierren ventanas y balcones.',
      priority: 'NORMAL',
      targetAudience: 'ALL',
      readBy: everyone,
      createdAt: clock.iso(-9 * DAY),
    },
    {
      ...admin,
      senderId: people.twohomes._id,
      propertyId: second._id,
      title: 'Cambio de bombillos en escaleras',
      content: 'Esta semana se cambian los bombillos de todos los pisos.',
      priority: 'NORMAL',
      targetAudience: 'ALL',
      readBy: [],
      createdAt: clock.iso(-26 * HOUR),
    },
  ];
});

/**
 * An audience without a row here, such as ALL, is not restricted: isFor falls back to true. A new
 * audience without a row would therefore reach everybody.
 */
const AUDIENCES: Partial<Record<TargetAudience, readonly UserRole[]>> = {
  OWNERS: ['OWNER'],
  RESIDENTS: ['RESIDENT'],
  SECURITY: ['SECURITY'],
  OWNERS_RESIDENTS: ['OWNER', 'RESIDENT'],
};

/** What a person in this role is sent; the administration sees all of it. */
const isFor = ({ targetAudience = 'ALL' }: Pick<Broadcast, 'targetAudience'>, role: UserRole) =>
  (AUDIENCES[targetAudience]?.includes(role) ?? true) || role === 'ADMIN';

/**
 * Senders count as having read their own announcement without being listed in `readBy`.
 */
const isRead = (each: StoredBroadcast, user: Me) => each.readBy.includes(user._id) || each.senderId === user._id;

/** A person's announcements, newest first. */
const inboxOf = (store: Store, user: Me) =>
  newest(store.table(broadcastTable).of(user.propertyId), 'createdAt').filter((each) => isFor(each, user.role));
export const unreadBroadcasts = (store: Store, user: Me) => inboxOf(store, user).filter((each) => !isRead(each, user));

/** How many of those it was sent to have read it, in whole percent. */
export function readPercentage(
  store: Store,
  { propertyId, targetAudience = 'ALL', senderId, readBy }: StoredBroadcast,
) {
  // The sender is left out of both numbers. With three owners besides the sender, two of whom have
  // read it, the result is 67.
  const readers = store.peopleOf(propertyId, AUDIENCES[targetAudience]).filter((person) => person._id !== senderId);
  const read = readers.filter((person) => readBy.includes(person._id));
  // With nobody to read it the answer is 0, since the division would give NaN.
  return readers.length ? Math.round((read.length / readers.length) * 100) : 0;
}

export const broadcasts = domain(({ store, embed }) => {
  const broadcasts = store.table(broadcastTable);
  const show = (user: Me) => (each: StoredBroadcast) => {
    // `readBy` is taken out, so a person learns only whether they have read it themselves, not who
    // else has.
    const { readBy, ...shown } = each;
    return { ...embed(shown, 'senderId'), isRead: isRead(each, user) };
  };

  return {
    'GET /broadcasts/inbox': ({ user, query }) => {
      const limit = optional(query.limit, whole, 'límite', { min: 1 });
      // Filtering comes before the cut, so the limit counts only announcements meant for this
      // person. Without a limit, slice returns them all.
      return { messages: inboxOf(store, user).slice(0, limit).map(show(user)) };
    },
    'GET /broadcasts/unread-count': ({ user }) => ({ count: unreadBroadcasts(store, user).length }),
    'PATCH /broadcasts/:id/read': ({ user, params }) => {
      const { readBy } = broadcasts.need(params.id, user);
      // Adds to the stored array in place; the test keeps a repeated request from listing the
      // person twice.
      if (!readBy.includes(user._id)) readBy.push(user._id);
    },
  };
});
