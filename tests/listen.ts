import { io } from 'socket.io-client';
import type { LocalServer } from '../server/app';
import type { DemoPerson } from '../server/demo';

/** Collects the live events of that kind that these people receive in the demo building, until it is closed. */
export async function listen(server: LocalServer, kind: string, ...people: DemoPerson[]) {
  const heard: [DemoPerson, string, any][] = [];
  const connections = await Promise.all(
    people.map(async (person) => {
      const connection = io(server.url, { auth: { token: server.token(person) }, transports: ['websocket'] });
      connection.onAny((event, payload) => String(event).startsWith(kind) && heard.push([person, event, payload]));
      await connection.emitWithAck('join', server.people[person]._id);
      await connection.emitWithAck('joinProperty', server.building._id);
      return connection;
    }),
  );
  return {
    heard,
    /** Waits until everything sent so far has arrived. */
    settle: () => Promise.all(connections.map((connection) => connection.emitWithAck('join', ''))),
    close: () => connections.forEach((connection) => connection.close()),
  };
}
