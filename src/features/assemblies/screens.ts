/*
 * Declares the routes of the assemblies feature: the parameters each one takes, and the title,
 * path and component it is shown with. The components are imported through `lazy`, so that a
 * screen's code isn't needed before its turn.
 */
import type { AgendaItem } from '@/api/assembly';
import { text } from '@/i18n/text';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * `undefined` marks a route without parameters.
 */
export type AssembliesRoutes = {
  AssembliesList: undefined;
  CreateAssembly: undefined;
  AssemblyDetail: { assemblyId: string };
  AssemblyLive: { assemblyId: string };
  AssemblyPoll: { assemblyId: string; pollId: string };
  /**
   * The agenda travels along with the id, so whoever opens this screen must have it at hand.
   */
  CreatePoll: { assemblyId: string; agenda: AgendaItem[] };
  AssemblyProxy: { assemblyId: string };
  ManageProxies: { assemblyId: string };
};

/**
 * `:assemblyId` in the path must match the parameter's name above.
 */
export const assembliesScreens: Screens<AssembliesRoutes> = {
  AssembliesList: {
    title: 'assembliesList',
    path: 'asambleas',
    component: lazy(() => import('./AssembliesListScreen')),
  },
  CreateAssembly: { title: 'createAssembly', component: lazy(() => import('./CreateAssemblyScreen')) },
  AssemblyDetail: {
    title: 'assemblyDetail',
    path: 'asambleas/:assemblyId',
    component: lazy(() => import('./AssemblyDetailScreen')),
  },
  AssemblyLive: {
    // A function, so the title is looked up when asked for, not while this module loads.
    options: () => ({ title: text('assemblies:live.titleFallback') }),
    component: lazy(() => import('./AssemblyLiveScreen')),
  },
  AssemblyPoll: { title: 'assemblyPoll', component: lazy(() => import('./AssemblyPollScreen')) },
  CreatePoll: { title: 'createPoll', component: lazy(() => import('./CreatePollScreen')) },
  AssemblyProxy: { title: 'assemblyProxy', component: lazy(() => import('./AssemblyProxyScreen')) },
  ManageProxies: { title: 'manageProxies', component: lazy(() => import('./ManageProxiesScreen')) },
};
