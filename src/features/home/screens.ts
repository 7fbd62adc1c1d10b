/*
 * Registers the home feature's screens with their titles and paths, and separately those opened as
 * tabs. Each component is given to `lazy` as a function around a dynamic import.
 */
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * `undefined` means that the route takes no parameters. A new screen needs its name here as well
 * as an entry in `homeScreens`.
 */
export type HomeRoutes = {
  AdminSettings: undefined;
  Attention: undefined;
  AdminActivity: undefined;
  BoardPanel: undefined;
  BoardSpaceUsage: undefined;
};

/**
 * Declared once because it serves twice: as the `BoardPanel` screen and as the `BoardDashboard`
 * tab, which thus share one component.
 */
const BoardDashboardScreen = lazy(() => import('./dashboards/BoardDashboardScreen'));

export const homeScreens: Screens<HomeRoutes> = {
  AdminSettings: {
    title: 'adminSettings',
    path: 'configuracion',
    component: lazy(() => import('./dashboards/AdminSettingsScreen')),
  },
  Attention: { title: 'attention', path: 'atencion', component: lazy(() => import('./dashboards/AttentionScreen')) },
  AdminActivity: {
    title: 'adminActivity',
    path: 'actividad',
    component: lazy(() => import('./dashboards/AdminActivityScreen')),
  },
  BoardPanel: { title: 'boardPanel', path: 'junta', component: BoardDashboardScreen },
  BoardSpaceUsage: {
    title: 'spaceUsage',
    path: 'junta/uso-de-areas',
    component: lazy(() => import('./dashboards/BoardSpaceUsageScreen')),
  },
};

/** Screens that are opened as tabs. */
export const homeTabs = {
  Home: lazy(() => import('./HomeScreen')),
  Notifications: lazy(() => import('./NotificationsScreen')),
  More: lazy(() => import('./SecurityMoreScreen')),
  AdminDashboard: lazy(() => import('./dashboards/AdminDashboardScreen')),
  BoardDashboard: BoardDashboardScreen,
};
