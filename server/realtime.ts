import type { Server as HttpServer } from 'node:http';
import { Server } from 'socket.io';
import type { UserRole } from '@/api/enums';
import type { ClientEvents, ServerEvent, ServerEvents } from '@/api/liveEvents';
import type { Listener } from './domain';
import { Failure } from './input';
import type { Me, Sessions } from './sessions';
import type { Person, Store } from './store';
import { LOOPBACK_PAGE } from './web';

/**
 * Who receives an event.
 * - user: those people, wherever they are; with `property`, only while they look at that building; with `roles`, only
 *   while they hold one of these there
 * - unit: the unit's people, while they look at its building
 * - property: everybody there; with `roles`, only these roles ("BOARD": also whoever sits on the board)
 * - room: those whom a domain's own `ON …` listener let in
 */
export type Audience =
  | { user: string | readonly string[]; property?: string; roles?: readonly UserRole[] }
  | { unit: string }
  | { property: string; roles?: readonly UserRole[] }
  | { room: string };

export type Emit = <E extends ServerEvent>(
  to: Audience,
  event: E,
  payload: ServerEvents[E],
  options?: { except?: string },
) => void;

export type People = Exclude<Audience, { room: string }>;

/** The building that an event or notice belongs to, if any. */
export const buildingOf = (store: Store, to: People) =>
  'unit' in to ? store.units.get(to.unit)?.propertyId : to.property;

/** The people that an event or notice is for, by their current places. */
function peopleIn(store: Store, to: People): Person[] {
  if ('user' in to) return ([to.user].flat() as string[]).flatMap((id) => store.people.get(id) ?? []);
  return 'unit' in to ? store.membersOf(to.unit) : store.peopleOf(to.property, to.roles);
}

/** The same without those who have since left the building or role that it is about. */
export function peopleThere(store: Store, to: People): Person[] {
  const people = peopleIn(store, to);
  if (!('user' in to) || !to.property) return people;
  const there = new Set(
    to.roles
      ? store.peopleOf(to.property, to.roles).map(({ _id }) => _id)
      : store.places.of(to.property).flatMap((place) => (place.status === 'APPROVED' ? place.userId : [])),
  );
  return people.filter(({ _id, role }) => there.has(_id) || role === 'SUPER_ADMIN');
}

export function openRealtime(
  http: HttpServer,
  store: Store,
  sessions: Sessions,
  listeners: Map<keyof ClientEvents, Listener>,
) {
  let down = false;
  const io = new Server(http, {
    path: '/socket.io/',
    cors: { origin: LOOPBACK_PAGE },
    serveClient: false,
    allowRequest: (_request, answer) => answer(null, !down),
  });

  io.use((socket, next) => {
    const token = sessions.find(socket.handshake.auth.token);
    socket.data = { token };
    next(sessions.who(token) ? undefined : new Error('Inicia sesión de nuevo.'));
  });

  io.on('connection', (socket) => {
    if (down) return void socket.conn.close(); // it was still connecting when `hangUp` closed the others
    const { token } = socket.data;
    socket.join(`session:${token.session}`);

    const hear = (event: keyof ClientEvents, listener: (user: Me, data: unknown) => unknown) =>
      socket.on(event, async (data: unknown, answer: unknown) => {
        const reply = typeof answer === 'function' ? answer : () => {};
        const user = sessions.who(sessions.find(token.text));
        if (!user) return reply({ message: 'Inicia sesión de nuevo.' });
        try {
          reply((await listener(user, data)) ?? {});
        } catch (error) {
          if (!(error instanceof Failure)) console.error(`${event}:`, error);
          reply({ message: error instanceof Failure ? error.message : 'Algo salió mal.' });
        }
      });

    // The client names the user or building whose events it wants, and gets them only if its token is for the same.
    hear('join', ({ _id }, userId) => {
      if (userId === _id) socket.join(`user:${_id}`);
    });
    // Allowed also while the building is switched off: connections stay open, and its people must hear from it again
    // once it is on. `emit` checks each time who may be told.
    hear('joinProperty', ({ _id }, wanted) => {
      if (wanted && wanted === token.propertyId) socket.join(`user:${_id}:${token.propertyId}`);
    });

    const join = (room: string) => void socket.join(`room:${room}`);
    const leave = (room: string) => void socket.leave(`room:${room}`);
    for (const [event, listener] of listeners) hear(event, (user, data) => listener({ user, data, join, leave }));
  });
  sessions.onEnd((session) => io.in(`session:${session}`).disconnectSockets(true));

  /** Removes from a room whoever no longer belongs to the building in which they joined it. */
  const clear = (room: string) => {
    const { adapter, sockets } = io.of('/');
    for (const id of adapter.rooms.get(room) ?? []) {
      const socket = sockets.get(id)!;
      const { userId: user, propertyId: property } = socket.data.token;
      if (!peopleThere(store, { user, property }).length) void socket.leave(room);
    }
    return room;
  };
  const rooms = (to: Audience): string[] => {
    if ('room' in to) return [clear(`room:${to.room}`)];
    const building = buildingOf(store, to);
    return peopleThere(store, to).map(({ _id }) => (building ? `user:${_id}:${building}` : `user:${_id}`));
  };
  const emit: Emit = (to, event, payload, { except } = {}) => {
    const names = rooms(to);
    if (!names.length) return; // no room would mean everybody
    const others = except ? io.to(names).except(`user:${except}`) : io.to(names);
    others.emit(event, payload);
  };
  /** Closes every connection, as a bad network does: the clients reconnect by themselves. */
  const hangUp = (stayDown: boolean) => {
    down = stayDown;
    if (down) io.of('/').sockets.forEach((socket) => socket.conn.close());
  };
  return { emit, hangUp, close: () => io.close() };
}
