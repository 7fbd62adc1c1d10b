import { createContext, useContext, useEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { io, type Socket } from 'socket.io-client';
import type { Notification } from '@/api/notifications';
import { idOf } from '@/api/refs';
import { REALTIME_ORIGIN, STORAGE_KEYS } from '@/config';
import { secureStore } from '@/platform/secureStore';
import { tellReconnected } from './reconnects';
import { useAuth } from './session';

/** A notice as it arrives live. */
export type LiveNotification = Partial<Notification> & { propertyId?: string; propertyName?: string };
interface LiveMessage {
  chatId?: string;
  message?: { content?: string };
  content?: string;
}

type Subscribe<T> = (listener: (payload: T) => void) => () => void;

interface Channel {
  /** For the events of single features; null while signed out. */
  socket: Socket | null;
  isConnected: boolean;
  onNotification: Subscribe<LiveNotification>;
  onNewMessage: Subscribe<LiveMessage>;
  onGlobalMessage: Subscribe<unknown>;
  onVisitNew: Subscribe<unknown>;
  onAlertsChanged: Subscribe<unknown>;
}

const SocketContext = createContext<Channel | null>(null);

/** Subscribers outlive connections: whoever subscribed once hears the next one too. */
function createSubscriptions() {
  const attach: ((socket: Socket) => void)[] = [];
  const to = <T,>(event: string): Subscribe<T> => {
    const listeners = new Set<(payload: T) => void>();
    attach.push((socket) => socket.on(event, (payload: T) => listeners.forEach((listener) => listener(payload))));
    return (listener) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    };
  };
  return {
    subscriptions: {
      onNotification: to<LiveNotification>('notification'),
      onNewMessage: to<LiveMessage>('newMessage'),
      onGlobalMessage: to('globalMessage'),
      onVisitNew: to('visit:new'),
      onAlertsChanged: to('alerts:changed'),
    },
    listenTo: (socket: Socket) => attach.forEach((listen) => listen(socket)),
  };
}

/** One connection while somebody is signed in, built anew whenever something in their record has changed. */
export function SocketProvider({ children }: { children: ReactNode }) {
  const { isAuthenticated, user, token } = useAuth();
  const [{ subscriptions, listenTo }] = useState(createSubscriptions);
  const [socket, setSocket] = useState<Socket | null>(null);
  const [isConnected, setConnected] = useState(false);
  /** Something may have been missed. Outlives the connection: the record may change while the line is cut. */
  const cutOff = useRef(false);

  useEffect(() => {
    if (!isAuthenticated || !user) {
      cutOff.current = false;
      return;
    }
    const connection = io(REALTIME_ORIGIN, {
      path: '/socket.io/',
      transports: ['websocket'],
      // A line that comes back after days needs the token as the server has renewed it since.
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
    listenTo(connection);
    setSocket(connection);

    return () => {
      connection.off('disconnect', onFailure).disconnect();
      setSocket(null);
      setConnected(false);
    };
    // A renewed token alone is no reason to reconnect.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [isAuthenticated, user, listenTo]);

  const channel = useMemo(() => ({ socket, isConnected, ...subscriptions }), [socket, isConnected, subscriptions]);
  return <SocketContext.Provider value={channel}>{children}</SocketContext.Provider>;
}

export function useSocket() {
  const channel = useContext(SocketContext);
  if (!channel) throw new Error('useSocket must be used within a SocketProvider');
  return channel;
}
