import type { Package } from '../../api/records';
import { lazy } from '../../kit/lazy';
import { NotHereYet } from '../../kit/NotHereYet';
import type { Screens } from '../../kit/screens';

export type SecurityRoutes = {
  RegisterPackage: undefined;
  MyPackages: undefined;
  PackageDetail: { packageId?: string; package?: Package; fromScan?: boolean };
  ActiveRound: undefined;
  ScanPatrolPoint: undefined;
  ReportIncident: undefined;
  RoundHistory: undefined;
  RoundDetail: { roundId: string };
  ManagePatrol: undefined;
  CreateIncidentLog: undefined;
  AdminIncidentLog: undefined;
  PatrolHome: undefined;
};

const PackagesList = lazy(() => import('./parcels/PackagesListScreen'));
const IncidentLog = lazy(() => import('./incidents/AdminIncidentLogScreen'));

export const securityScreens: Screens<SecurityRoutes> = {
  RegisterPackage: {
    title: 'registerPackage',
    path: 'paquetes/nuevo',
    component: lazy(() => import('./parcels/RegisterPackageScreen')),
  },
  MyPackages: { title: 'myPackages', path: 'mis-paquetes', component: PackagesList },
  PackageDetail: { title: 'packageDetail', component: lazy(() => import('./parcels/PackageDetailScreen')) },
  ActiveRound: { title: 'activeRound', component: NotHereYet },
  ScanPatrolPoint: { title: 'scanPatrolPoint', component: NotHereYet },
  ReportIncident: { title: 'reportIncident', component: NotHereYet },
  RoundHistory: { title: 'roundHistory', path: 'patrullaje/historial', component: NotHereYet },
  RoundDetail: { title: 'roundDetail', path: 'patrullaje/rondas/:roundId', component: NotHereYet },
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
  PatrolHome: { title: 'patrolHome', path: 'patrullaje', component: NotHereYet },
};

/** The screens that stand behind tabs. */
export const securityTabs = { IncidentLog, Packages: PackagesList };
