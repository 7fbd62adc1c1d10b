import { useEffect, useRef } from 'react';
import type { Heard, ServerEvent } from '@/api/liveEvents';
import { useSocket } from '@/session/socket';
import { useLatest } from '../useLatest';

/**
 * Calls `onEvent` for each real-time event while the screen is mounted, and once without a payload after a reconnect:
 * events that were missed are not sent again.
 */
export function useServerEvent<E extends ServerEvent>(event: E, onEvent: (payload?: Heard<E>) => void) {
  const { socket, listen } = useSocket();
  const latest = useLatest(onEvent);
  const wasCutOff = useRef(false);
  useEffect(() => listen(event, (payload) => latest.current(payload)), [listen, event, latest]);
  useEffect(() => {
    if (!socket) return;
    const onDisconnect = () => {
      wasCutOff.current = true;
    };
    const onConnect = () => {
      if (wasCutOff.current) latest.current();
      wasCutOff.current = false;
    };
    socket.on('connect', onConnect).on('disconnect', onDisconnect);
    return () => {
      if (socket.connected) wasCutOff.current = true; // events until then are missed
      socket.off('connect', onConnect).off('disconnect', onDisconnect);
    };
  }, [socket, latest]);
}
