/*
 * Describes this feature's screens for the app's navigation: a title key, a component and, for
 * many of them, a path. `SecurityRoutes` says which params each screen takes and types the table
 * below it. The components are given as functions around a dynamic import, so loading this table
 * does not by itself load the screens' modules.
 */
import type { Package } from '@/api/packages';
import type { PatrolRound } from '@/api/patrol';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * `undefined` marks a screen that is opened without params.
 */
export type SecurityRoutes = {
  RegisterPackage: undefined;
  MyPackages: undefined;
  /**
   * Everything is optional here, so the types accept an id, a whole package, both or neither.
   */
  PackageDetail: { packageId?: string; package?: Package; fromScan?: boolean };
  /**
   * Can be opened with a round, with an empty object or with no params at all.
   */
  ActiveRound: { round?: PatrolRound } | undefined;
  ScanPatrolPoint: { roundId: string };
  ReportIncident: { roundId: string };
  RoundHistory: undefined;
  /**
   * The name has to match `:roundId` in this screen's path below.
   */
  RoundDetail: { roundId: string };
  ManagePatrol: undefined;
  CreateIncidentLog: undefined;
  AdminIncidentLog: undefined;
  PatrolHome: undefined;
};

/**
 * Each of these two is made once and used both in the table and in `securityTabs`, so a route and
 * its tab share the very same component.
 */
const PackagesList = lazy(() => import('./packages/PackagesListScreen'));
const IncidentLog = lazy(() => import('./incidents/AdminIncidentLogScreen'));

export const securityScreens: Screens<SecurityRoutes> = {
  RegisterPackage: {
    title: 'registerPackage',
    path: 'paquetes/nuevo',
    component: lazy(() => import('./packages/RegisterPackageScreen')),
  },
  MyPackages: { title: 'myPackages', path: 'mis-paquetes', component: PackagesList },
  PackageDetail: { title: 'packageDetail', component: lazy(() => import('./packages/PackageDetailScreen')) },
  ActiveRound: { title: 'activeRound', component: lazy(() => import('./patrol/ActiveRoundScreen')) },
  ScanPatrolPoint: { title: 'scanPatrolPoint', component: lazy(() => import('./patrol/ScanPatrolPointScreen')) },
  ReportIncident: { title: 'reportIncident', component: lazy(() => import('./patrol/ReportIncidentScreen')) },
  RoundHistory: {
    title: 'roundHistory',
    path: 'patrullaje/historial',
    component: lazy(() => import('./patrol/RoundHistoryScreen')),
  },
  RoundDetail: {
    title: 'roundDetail',
    path: 'patrullaje/rondas/:roundId',
    component: lazy(() => import('./patrol/RoundDetailScreen')),
  },
  ManagePatrol: {
    title: 'managePatrol',
    path: 'patrullaje/configuracion',
    component: lazy(() => import('./patrolSetup/ManagePatrolScreen')),
  },
  CreateIncidentLog: {
    title: 'createIncidentLog',
    path: 'bitacora/nueva',
    component: lazy(() => import('./incidents/CreateIncidentLogScreen')),
  },
  AdminIncidentLog: { title: 'adminIncidentLog', path: 'incidentes', component: IncidentLog },
  PatrolHome: { title: 'patrolHome', path: 'patrullaje', component: lazy(() => import('./patrol/PatrolHomeScreen')) },
};

/** The screens that are opened by tabs. */
export const securityTabs = { IncidentLog, Packages: PackagesList };
