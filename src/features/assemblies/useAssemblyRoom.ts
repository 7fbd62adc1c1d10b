import { useEffect } from 'react';
import type { Heard, ServerEvent } from '@/api/liveEvents';
import { useLatest } from '@/kit/useLatest';
import { useSocket } from '@/session/socket';

interface Follower {
  assemblyId: string;
  comeBack: () => void;
}
/**
 * The screens that follow an assembly, the topmost last. Only the room of that one is entered: a second call may be
 * open over the first, and events don't say which assembly they are about.
 */
const followers: Follower[] = [];
const isFollowed = (assemblyId: string) => followers.at(-1)?.assemblyId === assemblyId;

/** The server sends these only to sockets that have entered the assembly's room. */
const ROOM_EVENTS = [
  'assembly:attendeeJoined',
  'assembly:attendeeLeft',
  'assembly:quorumUpdate',
  'assembly:pollCreated',
  'assembly:pollOpened',
  'assembly:pollClosed',
  'assembly:statusChanged',
  'assembly:voteReceived',
] as const satisfies ServerEvent[];
type RoomEvent = (typeof ROOM_EVENTS)[number];

interface Options {
  hear: { [E in RoomEvent]?: (payload: Heard<E>) => void };
  /** Called when the room is entered after loading: events were missed. Reconnecting reloads all screens anyway. */
  reload: () => unknown;
}

/** Listens to the events of an assembly's room while the screen is open, and enters it again after a reconnection. */
export function useAssemblyRoom(assemblyId: string, options: Options) {
  const { socket, listen } = useSocket();
  const latest = useLatest(options);

  useEffect(() => {
    const hear = <E extends RoomEvent>(event: E) =>
      listen(event, (payload) => {
        if (isFollowed(assemblyId)) latest.current.hear[event]?.(payload);
      });
    const stops = ROOM_EVENTS.map((event) => hear(event));
    return () => stops.forEach((stop) => stop());
  }, [listen, assemblyId, latest]);

  useEffect(() => {
    if (!socket) return;
    let isFirstConnection = !socket.connected;
    const enter = () => {
      if (isFollowed(assemblyId)) socket.emit('joinAssembly', assemblyId);
    };
    const onConnect = () => {
      enter();
      if (isFirstConnection) latest.current.reload();
      isFirstConnection = false;
    };
    const onFailure = () => {
      isFirstConnection = false;
    };
    const follower = {
      assemblyId,
      comeBack: () => {
        enter();
        latest.current.reload();
      },
    };
    const below = followers.at(-1);
    if (below && below.assemblyId !== assemblyId) socket.emit('leaveAssembly', below.assemblyId);
    followers.push(follower);
    if (socket.connected) enter();
    socket.on('connect', onConnect).on('connect_error', onFailure);
    return () => {
      socket.off('connect', onConnect).off('connect_error', onFailure);
      const wasTopmost = followers.at(-1) === follower;
      followers.splice(followers.indexOf(follower), 1);
      if (!wasTopmost || isFollowed(assemblyId)) return;
      socket.emit('leaveAssembly', assemblyId);
      followers.at(-1)?.comeBack();
    };
  }, [socket, assemblyId, latest]);
}
