import { createContext, useContext, useEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { io, type Socket } from 'socket.io-client';
import type { ClientEvents, Heard, ServerEvent } from '@/api/liveEvents';
import { idOf } from '@/api/refs';
import { normalized } from '@/api/normalized';
import { REALTIME_ORIGIN, STORAGE_KEYS } from '@/config';
import { secureStore } from '@/platform/secureStore';
import { tellReconnected } from './reconnects';
import { useAuth } from './session';

/** Without the server's events: all of them come in through `onAny`, and are handed on by `listen`. */
type Connection = Socket<Record<never, never>, { [E in keyof ClientEvents]: (id: ClientEvents[E]) => void }>;

type Listener<E extends ServerEvent> = (payload: Heard<E>) => void;
type Unsubscribe = () => void;

/** The same functions for the provider's whole life. */
interface Subscriptions {
  listen: <E extends ServerEvent>(event: E, listener: Listener<E>) => Unsubscribe;
  onNotification: (listener: Listener<'notification'>) => Unsubscribe;
  onNewMessage: (listener: Listener<'newMessage'>) => Unsubscribe;
  onGlobalMessage: (listener: Listener<'globalMessage'>) => Unsubscribe;
  onVisitNew: (listener: Listener<'visit:new'>) => Unsubscribe;
}

interface Channel extends Subscriptions {
  /** Null while signed out. */
  socket: Connection | null;
  isConnected: boolean;
}

const SocketContext = createContext<Channel | null>(null);

/** Subscriptions outlive the connection: listeners also hear the events of the next one. */
function createSubscriptions() {
  const listeners = new Map<string, Set<(payload: any) => void>>();
  const listen: Subscriptions['listen'] = (event, listener) => {
    const those = listeners.get(event) ?? new Set();
    listeners.set(event, those.add(listener));
    return () => void those.delete(listener);
  };
  /** Hands on each event of the server, which may come without a payload. */
  const hear = (event: string, payload?: object | null) => {
    const told = normalized(payload ?? {});
    listeners.get(event)?.forEach((listener) => listener(told));
  };
  const subscriptions: Subscriptions = {
    listen,
    onNotification: (listener) => listen('notification', listener),
    onNewMessage: (listener) => listen('newMessage', listener),
    onGlobalMessage: (listener) => listen('globalMessage', listener),
    onVisitNew: (listener) => listen('visit:new', listener),
  };
  return { subscriptions, hear };
}

/** One connection while somebody is signed in, replaced whenever something in their profile has changed. */
export function SocketProvider({ children }: { children: ReactNode }) {
  const { isAuthenticated, user, token } = useAuth();
  const [{ subscriptions, hear }] = useState(createSubscriptions);
  const [socket, setSocket] = useState<Connection | null>(null);
  const [isConnected, setConnected] = useState(false);
  /** Events may have been missed. Outlives the connection, which a changed profile may replace while it is cut off. */
  const cutOff = useRef(false);

  useEffect(() => {
    if (!isAuthenticated || !user) {
      cutOff.current = false;
      return;
    }
    const connection: Connection = io(REALTIME_ORIGIN, {
      path: '/socket.io/',
      transports: ['websocket'],
      // A connection that comes back after days needs the token as the server has renewed it since.
      auth: (give) => {
        const tell = (newest?: string | null) => give({ token: newest || token });
        secureStore.get(STORAGE_KEYS.AUTH_TOKEN).then(tell, () => tell());
      },
      forceNew: true, // the former user's connection may still be closing
    });
    const onFailure = () => {
      cutOff.current = true;
      setConnected(false);
    };
    connection.on('connect', () => {
      setConnected(true);
      connection.emit('join', user._id);
      const propertyId = idOf(user.propertyId);
      if (propertyId) connection.emit('joinProperty', propertyId);
      if (cutOff.current) tellReconnected();
      cutOff.current = false;
    });
    connection.on('disconnect', onFailure).on('connect_error', onFailure);
    connection.onAny(hear);
    setSocket(connection);

    return () => {
      connection.off('disconnect', onFailure).disconnect();
      setSocket(null);
      setConnected(false);
    };
    // A renewed token alone is no reason to reconnect.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [isAuthenticated, user, hear]);

  const channel = useMemo(() => ({ socket, isConnected, ...subscriptions }), [socket, isConnected, subscriptions]);
  return <SocketContext.Provider value={channel}>{children}</SocketContext.Provider>;
}

export function useSocket() {
  const channel = useContext(SocketContext);
  if (!channel) throw new Error('useSocket must be used within a SocketProvider');
  return channel;
}
