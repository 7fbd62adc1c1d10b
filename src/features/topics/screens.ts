import { NotHereYet } from '../../kit/NotHereYet';
import type { Screens } from '../../kit/screens';

export type TopicsRoutes = {
  ExpedienteList: { junta?: boolean } | undefined;
  ExpedienteEdit: undefined;
  ExpedienteDetail: { expedienteId: string };
  TemasAbiertos: { audience?: 'BOARD' | 'PUBLIC'; title?: string } | undefined;
  CreateTopic: undefined;
  TopicDetail: { topicId: string; focusVoteId?: string };
  AiSummary: undefined;
  CreateReport: undefined;
  ReportsList: { statusFilter?: string } | undefined;
  ReportDetail: { reportId: string };
};

export const topicsScreens: Screens<TopicsRoutes> = {
  ExpedienteList: { title: 'expedienteList', path: 'expedientes', component: NotHereYet },
  ExpedienteEdit: { title: 'expedienteEdit', component: NotHereYet },
  ExpedienteDetail: { title: 'expedienteDetail', path: 'expedientes/:expedienteId', component: NotHereYet },
  TemasAbiertos: { title: 'temasAbiertos', path: 'temas', component: NotHereYet },
  CreateTopic: { title: 'newTopic', path: 'temas/nuevo', component: NotHereYet },
  TopicDetail: { title: 'topicDetail', path: 'temas/:topicId', component: NotHereYet },
  AiSummary: { title: 'aiSummary', component: NotHereYet },
  CreateReport: { title: 'createReport', path: 'reportes/nuevo', component: NotHereYet },
  ReportsList: { title: 'reports', path: 'reportes/lista', component: NotHereYet },
  ReportDetail: { title: 'reportDetail', path: 'reportes/:reportId', component: NotHereYet },
};

/** The screens that stand behind tabs. */
export const topicsTabs = { Reports: NotHereYet };
