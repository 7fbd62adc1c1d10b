import { useEffect } from 'react';
import type { Heard, ServerEvent } from '@/api/liveEvents';
import { useLatest } from '@/kit/useLatest';
import { useSocket } from '@/session/socket';

/** How many screens follow an assembly: that of a vote lies over the live one, and leaves it there. */
const followers = new Map<string, number>();

/** What happens in an assembly is told only to those who have entered its room. */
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
  /** What was loaded before the room was entered may be out of date. After a cut line, every screen reloads by itself. */
  reload: () => unknown;
}

/** Follows an assembly while the screen is open, also over a new connection. */
export function useAssemblyRoom(assemblyId: string, options: Options) {
  const { socket, listen } = useSocket();
  const latest = useLatest(options);

  useEffect(() => {
    const hear = <E extends RoomEvent>(event: E) => listen(event, (payload) => latest.current.hear[event]?.(payload));
    const stops = ROOM_EVENTS.map((event) => hear(event));
    return () => stops.forEach((stop) => stop());
  }, [listen, latest]);

  useEffect(() => {
    if (!socket) return;
    let isFirstLine = !socket.connected;
    const enter = () => socket.emit('joinAssembly', assemblyId);
    const onConnect = () => {
      enter();
      if (isFirstLine) latest.current.reload();
      isFirstLine = false;
    };
    const onFailure = () => {
      isFirstLine = false;
    };
    if (socket.connected) enter();
    socket.on('connect', onConnect).on('connect_error', onFailure);
    followers.set(assemblyId, (followers.get(assemblyId) ?? 0) + 1);
    return () => {
      socket.off('connect', onConnect).off('connect_error', onFailure);
      const others = (followers.get(assemblyId) ?? 1) - 1;
      if (others) followers.set(assemblyId, others);
      else {
        followers.delete(assemblyId);
        socket.emit('leaveAssembly', assemblyId);
      }
    };
  }, [socket, assemblyId, latest]);
}
