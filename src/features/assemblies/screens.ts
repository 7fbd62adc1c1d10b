import { NotHereYet } from '../../kit/NotHereYet';
import type { Screens } from '../../kit/screens';

export type AssembliesRoutes = {
  AssembliesList: undefined;
  CreateAssembly: undefined;
  AssemblyDetail: { assemblyId: string };
  AssemblyLive: undefined;
  AssemblyPoll: undefined;
  CreatePoll: undefined;
  AssemblyProxy: undefined;
  ManageProxies: undefined;
};

export const assembliesScreens: Screens<AssembliesRoutes> = {
  AssembliesList: { title: 'assembliesList', path: 'asambleas', component: NotHereYet },
  CreateAssembly: { title: 'createAssembly', component: NotHereYet },
  AssemblyDetail: { title: 'assemblyDetail', path: 'asambleas/:assemblyId', component: NotHereYet },
  AssemblyLive: { component: NotHereYet },
  AssemblyPoll: { title: 'assemblyPoll', component: NotHereYet },
  CreatePoll: { title: 'createPoll', component: NotHereYet },
  AssemblyProxy: { title: 'assemblyProxy', component: NotHereYet },
  ManageProxies: { title: 'manageProxies', component: NotHereYet },
};
