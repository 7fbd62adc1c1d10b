/*
 * Holds the building's discussion topics with a plain count of unread messages per person, and
 * answers how many there are and which ones a user may see. Requests pass through one visibility
 * filter first, and the filters for audience, status and unread messages work on what it lets
 * through. The counts come from the table's initial rows, and both routes only read them.
 */
import type { Topic, TopicAudience } from '../../src/api/records';
import { domain, HOUR, newest, oneOf, optional, table, type Me, type Person, type Store, type Stored } from '../domain';

/**
 * The messages themselves aren't stored here, only the number that each person has left to read. A
 * person without an entry has none.
 */
export type StoredTopic = Omit<Stored<Topic>, 'messages'> & {
  propertyId: string;
  audience: TopicAudience;
  createdBy: string;
  updatedAt: string;
  /** Messages that each person has yet to read. */
  unread: Record<string, number>;
};

export const topicTable = table<StoredTopic>(({ building, people, clock }) => {
  const { resident, owner, director, board, treasurer, admin } = people;
  // A topic was last updated after three quarters of its age: one created 40 hours ago was updated
  // 10 hours ago.
  const by = (person: Person, hours: number) => ({
    propertyId: building._id,
    createdBy: person._id,
    createdAt: clock.iso(-hours * HOUR),
    updatedAt: clock.iso((-hours / 4) * HOUR),
  });
  return [
    {
      ...by(admin, 40),
      title: 'Cambio de las luces de los pasillos',
      status: 'ABIERTO',
      category: 'COTIZACIONES',
      audience: 'PUBLIC',
      unread: { [resident._id]: 1, [owner._id]: 2, [director._id]: 1 },
    },
    {
      ...by(admin, 24 * 6),
      title: 'Reglamento de mascotas',
      status: 'EN_PROCESO',
      category: 'GENERAL',
      audience: 'PUBLIC',
      unread: {},
    },
    {
      ...by(board, 20),
      title: 'Propuestas para el contrato de limpieza',
      status: 'ABIERTO',
      category: 'LIMPIEZA',
      audience: 'BOARD',
      unread: { [director._id]: 2, [treasurer._id]: 1, [admin._id]: 1 },
    },
    {
      ...by(treasurer, 60),
      title: 'Reparación del muro del estacionamiento',
      status: 'ABIERTO',
      category: 'HANDYMAN',
      audience: 'BOARD',
      unread: { [board._id]: 3 },
    },
  ];
});

/** The board's topics are for the board and the administration. */
const topicsOf = (store: Store, user: Me) =>
  newest(store.table(topicTable).of(user.propertyId), 'updatedAt').filter(
    (each) => each.audience === 'PUBLIC' || user.is('ADMIN', 'BOARD', 'SUPER_ADMIN'),
  );

/**
 * Both a missing entry and a 0 drop the topic, so whoever adds up these topics finds a number for
 * this user in each.
 */
export const topicsWithNews = (store: Store, user: Me) =>
  topicsOf(store, user).filter((each) => each.status !== 'CERRADO' && each.unread[user._id]);

export const topics = domain(({ store, embed }) => ({
  'GET /topics': ({ user, query }) => {
    const audience = optional(query.audience, oneOf, ['PUBLIC', 'BOARD'], 'audiencia');
    const status = optional(query.status, oneOf, ['ABIERTO', 'EN_PROCESO', 'CERRADO'], 'estado');
    // The audience filter can only narrow what the user may see. Someone with none of the three
    // roles who asks for `BOARD` gets an empty list, not an error. `unread` is taken out so that
    // nobody receives the counts of others.
    return {
      topics: topicsOf(store, user)
        .filter((each) => (!audience || each.audience === audience) && (!status || each.status === status))
        .map(({ unread, ...each }) => ({ ...embed(each, 'createdBy'), unreadCount: unread[user._id] ?? 0 })),
    };
  },
  /** Stands at the door to the board's topics for whoever sits on it, and to the building's for everybody else. */
  'GET /topics/unread-count': ({ user }) => ({
    count: topicsWithNews(store, user)
      .filter((each) => each.audience === (user.is('BOARD') ? 'BOARD' : 'PUBLIC'))
      .reduce((sum, each) => sum + each.unread[user._id], 0),
  }),
}));
