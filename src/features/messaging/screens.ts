/*
 * Ties each messaging route to the screen that serves it, together with its title key and, for
 * most routes, a URL path. `MessagingRoutes` states the params a route takes, and
 * `Screens<MessagingRoutes>` holds the table to those names. Screens come in through `lazy` with a
 * dynamic import, so a screen's module is not imported statically here. The two list screens are
 * also handed out in `messagingTabs`.
 */
import { text } from '@/i18n/text';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * A union with `undefined` lets a route be opened without params, so its screen has to cope with
 * both cases.
 */
export type MessagingRoutes = {
  ChatsList: undefined;
  BroadcastsList: { view?: 'inbox' | 'sent' } | undefined;
  Chat: { chatId: string };
  NewChat: { filterRole?: 'SECURITY' | 'ADMIN' } | undefined;
  BroadcastDetail: { messageId: string };
  EditBroadcast: { messageId: string };
  CreateBroadcast: undefined;
  ComunicadoGenerator: undefined;
  SentBroadcasts: undefined;
  BroadcastReadStatus: { messageId: string };
};

/**
 * Held in a constant so that the route table and `messagingTabs` refer to the very same component.
 */
const ChatsList = lazy(() => import('./chats/ChatsListScreen'));
const BroadcastsList = lazy(() => import('./announcements/BroadcastsListScreen'));

export const messagingScreens: Screens<MessagingRoutes> = {
  ChatsList: { title: 'chatsList', path: 'mensajes/lista', component: ChatsList },
  BroadcastsList: { title: 'broadcasts', only: ['SECURITY'], component: BroadcastsList },
  Chat: { title: 'chat', path: 'mensajes/:chatId', component: lazy(() => import('./chats/ChatScreen')) },
  NewChat: {
    title: 'newChat',
    path: 'mensajes/nuevo',
    options: ({ route }) => {
      // `NewChat` may be opened without params; the empty object keeps the destructuring from
      // throwing then.
      const { filterRole } = route.params ?? {};
      // 'ADMIN' gives the key `intercom:new.titleAdmin` and 'SECURITY' gives
      // `intercom:new.titleSecurity`. Without a role the empty object overrides nothing.
      return filterRole ? { title: text(`intercom:new.title${filterRole === 'ADMIN' ? 'Admin' : 'Security'}`) } : {};
    },
    component: lazy(() => import('./chats/NewChatScreen')),
  },
  BroadcastDetail: {
    title: 'broadcastDetail',
    path: 'comunicados/:messageId',
    component: lazy(() => import('./announcements/BroadcastDetailScreen')),
  },
  EditBroadcast: { title: 'editBroadcast', component: lazy(() => import('./announcements/EditBroadcastScreen')) },
  CreateBroadcast: {
    title: 'createBroadcast',
    path: 'comunicados/nuevo',
    component: lazy(() => import('./announcements/CreateBroadcastScreen')),
  },
  ComunicadoGenerator: {
    title: 'comunicadoGenerator',
    path: 'comunicados/generador',
    component: lazy(() => import('./comunicado/ComunicadoGeneratorScreen')),
  },
  SentBroadcasts: {
    title: 'sentBroadcasts',
    path: 'comunicados/enviados',
    component: lazy(() => import('./announcements/SentBroadcastsScreen')),
  },
  BroadcastReadStatus: {
    title: 'broadcastReadStatus',
    component: lazy(() => import('./announcements/BroadcastReadStatusScreen')),
  },
};

/** The screens that stand behind tabs. */
export const messagingTabs = { Messages: ChatsList, Broadcasts: BroadcastsList };
