/** @jest-environment node */
import { io, type Socket } from 'socket.io-client';
import { startServer, type LocalServer } from './app';
import { assemblyTable } from './domains/assembly';
import type { Audience } from './realtime';

let server: LocalServer;
/**
 * Filled by `listen` and read by `settle`. `splice` empties it while closing, so a later test
 * starts with its own sockets only.
 */
const sockets: Socket[] = [];
beforeAll(async () => void (server = await startServer()));
afterEach(() => sockets.splice(0).forEach((socket) => socket.close()));
afterAll(() => server.close());

type Person = Parameters<LocalServer['token']>[0];

/** Connects as the app does, for the user and building in `claims` or its own, and collects the titles of notices. */
async function listen(
  person: Person,
  claims: { userId?: string; propertyId?: string } = {},
  token = server.token(person),
) {
  // socket.io waits about a second by default before it reconnects; 20 ms keeps the test of broken
  // connections short.
  const socket = io(server.url, { auth: { token }, transports: ['websocket'], reconnectionDelay: 20 });
  sockets.push(socket);
  const heard: string[] = [];
  socket.on('notification', ({ title }) => heard.push(title));
  // The server answers a refused request just like a granted one, so this resolves either way and
  // only silence shows a refusal.
  const join = () =>
    Promise.all([
      socket.emitWithAck('join', claims.userId ?? server.people[person]._id),
      socket.emitWithAck('joinProperty', claims.propertyId ?? server.building._id),
    ]);
  // Runs at each connect, because a new connection starts without these rooms. It is registered
  // before the listener below, so both requests are already sent when `settle` adds its own, whose
  // answer then comes after the rooms are joined.
  socket.on('connect', join);
  await new Promise<void>((resolve, reject) => socket.once('connect', resolve).once('connect_error', reject));
  await settle();
  return { socket, heard };
}
/** Waits for events that are on their way: the answer to a call arrives after them. */
const settle = () =>
  Promise.all(sockets.filter((socket) => socket.connected).map((socket) => socket.emitWithAck('join', '')));
const tell = (to: Audience, title: string, options?: { except: string }) =>
  server.emit(to, 'notification', { type: 'TEST', title, message: '' }, options);
/**
 * Call it before whatever breaks the connection: a disconnect that has already happened is not
 * reported again.
 */
const ends = (socket: Socket) => new Promise((resolve) => socket.once('disconnect', resolve));

test('an event reaches those it is for, while they look at its building', async () => {
  const resident = await listen('resident');
  const guard = await listen('guard');
  const director = await listen('director');
  const elsewhere = await listen('twohomes', { propertyId: server.second._id });

  // A unit without people yields no rooms, and socket.io takes no rooms for everybody; if `emit`
  // didn't stop there, 'nobody' would turn up in all four lists.
  const empty = server.store.units.find(({ _id }) => !server.store.membersOf(_id).length)!;
  tell({ unit: empty._id }, 'nobody');
  tell({ unit: server.units['A-5B']._id }, 'unit');
  tell({ property: server.building._id, roles: ['SECURITY', 'BOARD'] }, 'roles');
  // `except` leaves out the room `user:` plus the guard's id, which `listen` entered through
  // 'join'; the event itself goes to the rooms that also have the building in their name.
  tell({ property: server.building._id }, 'everybody', { except: server.people.guard._id });
  await settle();

  expect(resident.heard).toEqual(['unit', 'everybody']);
  expect(guard.heard).toEqual(['roles']);
  expect(director.heard).toEqual(['roles', 'everybody']);
  expect(elsewhere.heard).toEqual([]);
});

test('whoever has left the board, the unit or the building hears no more of it', async () => {
  const director = await listen('director');
  const [place] = server.store.placesOf(server.people.director._id);
  const assembly = server.store.table(assemblyTable).of(server.building._id)[0]._id;
  await director.socket.emitWithAck('joinAssembly', assembly);
  const tellAll = async () => {
    tell({ property: server.building._id, roles: ['BOARD'] }, 'board');
    tell({ unit: server.units['A-3A']._id }, 'unit');
    tell({ property: server.building._id }, 'building');
    tell({ room: `assembly:${assembly}` }, 'assembly');
    await settle();
    return director.heard.splice(0);
  };
  expect(await tellAll()).toEqual(['board', 'unit', 'building', 'assembly']);
  // Only the board event stops: the place is still approved, which is all that `clear` asks for
  // the assembly's room.
  place.isBoardMember = false;
  expect(await tellAll()).toEqual(['unit', 'building', 'assembly']);
  // Without an approved place nobody is found for the first three events, and `clear` takes the
  // socket out of the assembly's room before sending.
  place.status = 'INACTIVE';
  expect(await tellAll()).toEqual([]);
  tell({ user: place.userId, property: place.propertyId }, 'a conversation there');
  await settle();
  expect(director.heard).toEqual([]);
  Object.assign(place, { isBoardMember: true, status: 'APPROVED' });
});

test('an app that connects while its building is off hears from it once that is on again', async () => {
  const setActive = (isActive: boolean) =>
    server.as('operator').patch(`/properties/${server.building._id}`, { isActive });
  // Taken while the building is still on; by default `listen` would ask for it only after the
  // switch.
  const token = server.token('guard');
  await setActive(false);
  const { heard } = await listen('guard', {}, token);
  tell({ property: server.building._id }, 'off');
  await setActive(true);
  tell({ property: server.building._id }, 'on');
  await settle();
  expect(heard).toEqual(['on']);
});

test('nobody can subscribe to the events of another person or building', async () => {
  const curious = await listen('owner', { userId: server.people.admin._id, propertyId: server.second._id });
  server.notify({ user: server.people.admin._id }, { type: 'TEST', title: 'Solo para Marisol', message: '' });
  tell({ property: server.second._id }, 'second');
  await settle();
  expect(curious.heard).toEqual([]);
});

test('a walk-in is told live by the name that the app counts it under', async () => {
  const resident = await listen('resident');
  // Listens before the visit is registered, since the event may arrive before the answer to the
  // request.
  const told = new Promise((resolve) => resident.socket.once('notification', resolve));
  const unitId = server.units['A-5B']._id;
  await server.as('guard').post('/visits/register-visit', { visitType: 'VISIT', unitId, visitors: [{ name: 'Eva' }] });
  expect(await told).toMatchObject({ type: 'visit_pending', isRead: false });
  const [stored] = (await server.as('resident').get('/notifications')).notifications;
  expect(stored.type).toBe('VISIT_VALIDATION');
});

test('no connection without a valid token, and none after signing out', async () => {
  // No token has this text, so the check at connecting refuses it, and its message reaches
  // `listen` as a `connect_error`.
  await expect(listen('owner', {}, 'dead')).rejects.toThrow('Inicia sesión');

  const token = server.token('owner');
  const { socket } = await listen('owner', {}, token);
  const ended = ends(socket);
  server.sessions.end(server.sessions.find(token)!.session);
  expect(await ended).toBe('io server disconnect'); // the client doesn't try again
});

test('a broken connection is restored by itself', async () => {
  const { socket, heard } = await listen('owner');
  const ended = ends(socket);
  server.faults.set({ mode: 'down' });
  await ended;

  server.faults.set({ mode: 'none' });
  // The `connect` listener in `listen` was registered first, so it has asked for the rooms again
  // by the time this resolves; `settle` then waits until they are joined.
  await new Promise<void>((resolve) => socket.once('connect', resolve));
  await settle();
  tell({ user: server.people.owner._id }, 'back');
  await settle();
  expect(heard).toEqual(['back']);
});
