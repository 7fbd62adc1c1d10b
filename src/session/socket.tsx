import { createContext, useContext, useEffect, useMemo, useState, type ReactNode } from 'react';
import { io, type Socket } from 'socket.io-client';
import type { Notification } from '../api/records';
import { idOf } from '../api/refs';
import { REALTIME_ORIGIN } from '../config';
import { tellReconnected } from './reconnects';
import { useAuth } from './session';

/** A notice as it arrives live. */
export type LiveNotification = Partial<Notification> & { propertyId?: string; propertyName?: string };
export interface LiveMessage {
  chatId?: string;
  message?: { content?: string };
  content?: string;
}

interface BaseEvents {
  notification: LiveNotification;
  newMessage: LiveMessage;
  globalMessage: unknown;
  'visit:new': unknown;
}
type Listener<T> = (payload: T) => void;
type Subscribe<T> = (listener: Listener<T>) => () => void;

interface Channel {
  /** For the events of single features; null while signed out. */
  socket: Socket | null;
  isConnected: boolean;
  onNotification: Subscribe<LiveNotification>;
  onNewMessage: Subscribe<LiveMessage>;
  onGlobalMessage: Subscribe<unknown>;
  onVisitNew: Subscribe<unknown>;
}

const SocketContext = createContext<Channel | null>(null);

/** Subscribers outlive connections: whoever subscribed once hears the next one too. */
function createSubscribers() {
  const listeners = {
    notification: new Set<Listener<LiveNotification>>(),
    newMessage: new Set<Listener<LiveMessage>>(),
    globalMessage: new Set<Listener<unknown>>(),
    'visit:new': new Set<Listener<unknown>>(),
  };
  const subscribe =
    <E extends keyof BaseEvents>(event: E): Subscribe<BaseEvents[E]> =>
    (listener) => {
      const set = listeners[event] as Set<Listener<BaseEvents[E]>>;
      set.add(listener);
      return () => void set.delete(listener);
    };
  return {
    listenTo(socket: Socket) {
      for (const [event, set] of Object.entries(listeners)) {
        socket.on(event, (payload) => set.forEach((listener: Listener<never>) => listener(payload as never)));
      }
    },
    subscriptions: {
      onNotification: subscribe('notification'),
      onNewMessage: subscribe('newMessage'),
      onGlobalMessage: subscribe('globalMessage'),
      onVisitNew: subscribe('visit:new'),
    },
  };
}

/** One connection while somebody is signed in, built anew with every new user record. */
export function SocketProvider({ children }: { children: ReactNode }) {
  const { isAuthenticated, user, token } = useAuth();
  const [subscribers] = useState(createSubscribers);
  const [socket, setSocket] = useState<Socket | null>(null);
  const [isConnected, setConnected] = useState(false);

  useEffect(() => {
    if (!isAuthenticated || !user) return;
    const connection = io(REALTIME_ORIGIN, {
      path: '/socket.io/',
      transports: ['websocket'],
      auth: { token },
      forceNew: true, // the former user's connection may still be closing
    });
    let cutOff = false;
    const onFailure = () => {
      cutOff = true;
      setConnected(false);
    };
    connection.on('connect', () => {
      setConnected(true);
      connection.emit('join', user._id ?? user.id);
      const propertyId = idOf(user.propertyId);
      if (propertyId) connection.emit('joinProperty', propertyId);
      if (cutOff) tellReconnected();
      cutOff = false;
    });
    connection.on('disconnect', onFailure).on('connect_error', onFailure);
    subscribers.listenTo(connection);
    setSocket(connection);

    return () => {
      connection.disconnect();
      setSocket(null);
      setConnected(false);
    };
    // A renewed token alone is no reason to reconnect.
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [isAuthenticated, user, subscribers]);

  const channel = useMemo(
    () => ({ socket, isConnected, ...subscribers.subscriptions }),
    [socket, isConnected, subscribers],
  );
  return <SocketContext.Provider value={channel}>{children}</SocketContext.Provider>;
}

export function useSocket() {
  const channel = useContext(SocketContext);
  if (!channel) throw new Error('useSocket must be used within a SocketProvider');
  return channel;
}
