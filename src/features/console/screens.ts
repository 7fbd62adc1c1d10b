import { lazy } from '../../kit/lazy';
import { NotHereYet } from '../../kit/NotHereYet';
import type { Screens } from '../../kit/screens';

export type ConsoleRoutes = {
  CreateProperty: undefined;
  EditProperty: { propertyId: string };
  PropertyAdmins: { propertyId: string; propertyName: string };
  CreateAdmin: { propertyId: string; propertyName: string };
  Supervisor: undefined;
};

export const consoleScreens: Screens<ConsoleRoutes> = {
  CreateProperty: { title: 'createProperty', component: NotHereYet },
  EditProperty: { title: 'editProperty', component: NotHereYet },
  PropertyAdmins: { title: 'propertyAdmins', component: NotHereYet },
  CreateAdmin: { title: 'createAdmin', component: NotHereYet },
  Supervisor: {
    title: 'supervisor',
    path: 'supervisor',
    component: lazy(() => import('./service/SupervisorScreen')),
  },
};

/** The screens that stand behind tabs. */
export const consoleTabs = {
  Properties: NotHereYet,
  AiUsageStats: lazy(() => import('./service/AiUsageStatsScreen')),
  NeighborServices: lazy(() => import('./service/NeighborServicesScreen')),
  ServerHealth: lazy(() => import('./service/ServerHealthScreen')),
};
