/*
 * Declares the routes for expedientes, topics, reports and the digest, with the parameters that
 * each one takes, and maps them to their titles, paths and components. Components are loaded
 * through `lazy`, so naming a screen here doesn't import its code up front. The list of reports is
 * registered twice, as a page and behind a tab, from one shared component.
 */
import type { TopicCategory } from '@/api/enums';
import type { TopicAudience } from '@/api/topics';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * Where `undefined` is allowed, a route can be opened without parameters. The others can't do
 * without theirs: a detail page needs the id of its record, and the digest needs its kind.
 */
export type TopicsRoutes = {
  ExpedienteList: { junta?: boolean } | undefined;
  ExpedienteEdit: undefined;
  ExpedienteDetail: { expedienteId: string };
  TemasAbiertos: { audience?: TopicAudience; category?: TopicCategory; title?: string } | undefined;
  CreateTopic:
    | {
        presetTitle?: string;
        presetDescription?: string;
        category?: TopicCategory;
        /** BOARD unless set. */
        audience?: TopicAudience;
        /** The report from which the topic is created. */
        sourceReportId?: string;
      }
    | undefined;
  TopicDetail: { topicId: string; focusVoteId?: string };
  AiSummary: { kind: 'topics' | 'reports' };
  CreateReport: undefined;
  ReportsList: { statusFilter?: string } | undefined;
  ReportDetail: { reportId: string };
};

/** Both a tab and a page above the tabs. */
const ReportsListScreen = lazy(() => import('./reports/ReportsListScreen'));

/**
 * The type ties this table to the routes above. Some entries, such as `AiSummary`, have no path. A
 * new route needs its parameters there and its entry here.
 */
export const topicsScreens: Screens<TopicsRoutes> = {
  ExpedienteList: {
    title: 'expedienteList',
    path: 'expedientes',
    component: lazy(() => import('./expediente/ExpedienteListScreen')),
  },
  ExpedienteEdit: { title: 'expedienteEdit', component: lazy(() => import('./expediente/ExpedienteEditScreen')) },
  ExpedienteDetail: {
    title: 'expedienteDetail',
    path: 'expedientes/:expedienteId',
    component: lazy(() => import('./expediente/ExpedienteDetailScreen')),
  },
  TemasAbiertos: {
    title: 'temasAbiertos',
    path: 'temas',
    // A title passed in the parameters replaces the usual one. An absent or empty title gives no
    // options, so `temasAbiertos` stays in force.
    options: ({ route }) => (route.params?.title ? { title: route.params.title } : {}),
    component: lazy(() => import('./topics/TemasAbiertosScreen')),
  },
  CreateTopic: {
    title: 'newTopic',
    path: 'temas/nuevo',
    component: lazy(() => import('./topics/CreateTopicScreen')),
  },
  TopicDetail: {
    title: 'topicDetail',
    path: 'temas/:topicId',
    component: lazy(() => import('./topics/TopicDetailScreen')),
  },
  AiSummary: { title: 'aiSummary', component: lazy(() => import('./summary/AiSummaryScreen')) },
  CreateReport: {
    title: 'createReport',
    path: 'reportes/nuevo',
    only: ['OWNER', 'RESIDENT', 'BOARD'], // the server refuses reports from the staff
    component: lazy(() => import('./reports/CreateReportScreen')),
  },
  ReportsList: { title: 'reports', path: 'reportes/lista', component: ReportsListScreen },
  ReportDetail: {
    title: 'reportDetail',
    path: 'reportes/:reportId',
    component: lazy(() => import('./reports/ReportDetailScreen')),
  },
};

/** The screens that stand behind tabs. */
export const topicsTabs = { Reports: ReportsListScreen };
