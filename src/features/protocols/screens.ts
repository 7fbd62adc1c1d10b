/*
 * Lists the routes of the protocols feature twice: first with the parameters that each takes, then
 * with the title, the lazily imported component and, for two of them, the path of each. Both lists
 * use the same route names, and `:protocolId` in the path repeats the name of the parameter.
 */
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

export type ProtocolsRoutes = {
  ProtocolsList: undefined;
  ProtocolDetail: { protocolId: string };
  CreateProtocol: undefined;
  /**
   * Opens the same component as `CreateProtocol`, which here gets the id of a protocol.
   */
  EditProtocol: { protocolId: string };
  /** `run` is the run that the page has started: after a reload, it goes on with that one instead of a new one. */
  ExecuteProtocol: { protocolId: string; run?: string };
  ExecutionHistory: undefined;
  ExecutionDetail: { executionId: string };
};

export const protocolsScreens: Screens<ProtocolsRoutes> = {
  ProtocolsList: { title: 'protocolsList', path: 'protocolos', component: lazy(() => import('./ProtocolsListScreen')) },
  ProtocolDetail: {
    title: 'protocolDetail',
    path: 'protocolos/:protocolId',
    component: lazy(() => import('./ProtocolDetailScreen')),
  },
  CreateProtocol: { title: 'createProtocol', component: lazy(() => import('./CreateProtocolScreen')) },
  EditProtocol: { title: 'editProtocol', component: lazy(() => import('./CreateProtocolScreen')) },
  ExecuteProtocol: { title: 'executeProtocol', component: lazy(() => import('./ExecuteProtocolScreen')) },
  ExecutionHistory: { title: 'executionHistory', component: lazy(() => import('./ExecutionHistoryScreen')) },
  ExecutionDetail: { title: 'executionDetail', component: lazy(() => import('./ExecutionDetailScreen')) },
};
