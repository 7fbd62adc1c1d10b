/*
 * Lists the console's screens in two groups: those opened by route, with their parameters and
 * titles, and those opened as tabs. Both load a screen's code through `lazy`, so importing this
 * list doesn't import the screens themselves.
 */
import { text } from '@/i18n/text';
import { HeaderTitle } from '@/kit/layout/HeaderTitle';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * `undefined` marks a route without parameters. `consoleScreens` is typed by these keys, so a
 * route added here needs an entry there.
 */
export type ConsoleRoutes = {
  CreateProperty: undefined;
  EditProperty: { propertyId: string };
  PropertyAdmins: { propertyId: string; propertyName: string };
  CreateAdmin: { propertyId: string; propertyName: string };
  Supervisor: undefined;
};

export const consoleScreens: Screens<ConsoleRoutes> = {
  CreateProperty: { title: 'createProperty', component: lazy(() => import('./buildings/CreatePropertyScreen')) },
  EditProperty: { title: 'editProperty', component: lazy(() => import('./buildings/EditPropertyScreen')) },
  PropertyAdmins: {
    title: 'propertyAdmins',
    // An empty name returns no options, which leaves the general title in place instead of a
    // heading with a gap in it.
    options: ({ route: { params } }) =>
      params.propertyName
        ? {
            title: text('superadmin:propertyAdmins.headerTitle', { name: params.propertyName }),
            headerTitle: HeaderTitle,
          }
        : {},
    component: lazy(() => import('./buildings/PropertyAdminsScreen')),
  },
  CreateAdmin: { title: 'createAdmin', component: lazy(() => import('./buildings/CreateAdminScreen')) },
  Supervisor: {
    title: 'supervisor',
    path: 'supervisor',
    component: lazy(() => import('./service/SupervisorScreen')),
  },
};

/** Screens that are opened as tabs. */
export const consoleTabs = {
  Properties: lazy(() => import('./buildings/ManagePropertiesScreen')),
  AiUsageStats: lazy(() => import('./service/AiUsageStatsScreen')),
  NeighborServices: lazy(() => import('./service/NeighborServicesScreen')),
  ServerHealth: lazy(() => import('./service/ServerHealthScreen')),
};
