import { io } from 'socket.io-client';
import type { LocalServer } from '../server/app';
import type { DemoPerson } from '../server/demo';

/** Every event of that kind that these people hear in the demo building, until it is closed. */
export async function listen(server: LocalServer, kind: string, ...people: DemoPerson[]) {
  const heard: [DemoPerson, string, any][] = [];
  const lines = await Promise.all(
    people.map(async (person) => {
      const line = io(server.url, { auth: { token: server.token(person) }, transports: ['websocket'] });
      line.onAny((event, payload) => String(event).startsWith(kind) && heard.push([person, event, payload]));
      await line.emitWithAck('join', server.people[person]._id);
      await line.emitWithAck('joinProperty', server.building._id);
      return line;
    }),
  );
  return {
    heard,
    /** Waits for what is on its way. */
    settle: () => Promise.all(lines.map((line) => line.emitWithAck('join', ''))),
    close: () => lines.forEach((line) => line.close()),
  };
}
