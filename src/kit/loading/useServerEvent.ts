import { useEffect, useRef } from 'react';
import { useSocket } from '@/session/socket';
import { useLatest } from '../useLatest';

/**
 * Hears a real-time event while the screen is mounted. After a reconnect it is called without a payload, since the
 * events that were missed never come back.
 */
export function useServerEvent<P = unknown>(event: string, onEvent: (payload?: P) => void) {
  const { socket } = useSocket();
  const latest = useLatest(onEvent);
  const wasCutOff = useRef(false);
  useEffect(() => {
    if (!socket) return;
    const hear = (payload: P) => latest.current(payload);
    const onDisconnect = () => {
      wasCutOff.current = true;
    };
    const onConnect = () => {
      if (wasCutOff.current) latest.current();
      wasCutOff.current = false;
    };
    socket.on(event, hear).on('connect', onConnect).on('disconnect', onDisconnect);
    return () => {
      if (socket.connected) wasCutOff.current = true; // the next connection begins with a gap
      socket.off(event, hear).off('connect', onConnect).off('disconnect', onDisconnect);
    };
  }, [socket, event, latest]);
}
