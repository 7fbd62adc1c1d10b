import { NotHereYet } from '../../kit/NotHereYet';
import type { Screens } from '../../kit/screens';

export type ProtocolsRoutes = {
  ProtocolsList: undefined;
  ProtocolDetail: { protocolId: string };
  CreateProtocol: undefined;
  EditProtocol: { protocolId: string };
  ExecuteProtocol: { protocolId: string };
  ExecutionHistory: undefined;
  ExecutionDetail: { executionId: string };
};

export const protocolsScreens: Screens<ProtocolsRoutes> = {
  ProtocolsList: { title: 'protocolsList', path: 'protocolos', component: NotHereYet },
  ProtocolDetail: { title: 'protocolDetail', path: 'protocolos/:protocolId', component: NotHereYet },
  CreateProtocol: { title: 'createProtocol', component: NotHereYet },
  EditProtocol: { title: 'editProtocol', component: NotHereYet },
  ExecuteProtocol: { title: 'executeProtocol', component: NotHereYet },
  ExecutionHistory: { title: 'executionHistory', component: NotHereYet },
  ExecutionDetail: { title: 'executionDetail', component: NotHereYet },
};
