/*
 * Declares the routes of the visits feature twice over: VisitsRoutes says which params each takes,
 * and visitsScreens gives its title, path and component. Each component is imported through a
 * function, so a screen's module is not loaded along with this table. The routes with a path are
 * those that take no params; the four that take some have none. A new screen needs an entry in
 * both places under the same name.
 */
import type { FrequentVisitor } from '@/api/frequentVisitors';
import type { Visit } from '@/api/visits';
import { text } from '@/i18n/text';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

export type VisitsRoutes = {
  CreateVisit: undefined;
  Visits: undefined;
  /**
   * Takes the whole visit rather than its id, so whoever navigates here must already have the
   * record.
   */
  VisitDetail: { visit: Visit; showShareOptions?: boolean };
  RegisterVisit: undefined;
  Scanner: undefined;
  VisitLog: undefined;
  FrequentVisitors: undefined;
  /** With a visitor: edits them. */
  CreateFrequentVisitor: { visitor?: FrequentVisitor } | undefined;
  /** The pass's picture comes along right after the visitor was registered. */
  FrequentVisitorDetail: { visitorId: string; qrCode?: string };
  SecurityFrequentVisitors: undefined;
  /** With the scanned code, or with the id of somebody who was picked from the list. */
  FrequentVisitorCheckIn: {
    /**
     * All of these are optional because the page is reached in more than one way; it can't count
     * on any single one being there.
     */
    visitor?: FrequentVisitor;
    canAccess?: boolean;
    message?: string;
    qrToken?: string;
    visitorId?: string;
    /** Their entry was registered on this page. */
    entered?: boolean;
  };
  AdminVisitsLog: undefined;
};

/**
 * VisitLog and AdminVisitsLog share a title but differ in path and component, so the route name,
 * not the title, tells them apart. VisitLog is also the one entry limited to a role, through
 * "only".
 */
export const visitsScreens: Screens<VisitsRoutes> = {
  CreateVisit: { title: 'createVisit', path: 'visitas/nueva', component: lazy(() => import('./CreateVisitScreen')) },
  Visits: { title: 'visits', path: 'visitas', component: lazy(() => import('./VisitsScreen')) },
  VisitDetail: { title: 'visitDetail', component: lazy(() => import('./VisitDetailScreen')) },
  RegisterVisit: {
    title: 'registerVisitManual',
    path: 'visitas/manual',
    component: lazy(() => import('./gate/RegisterVisitScreen')),
  },
  Scanner: { title: 'scanner', path: 'escanear', component: lazy(() => import('./gate/QRScannerScreen')) },
  VisitLog: {
    title: 'visitLog',
    path: 'bitacora-visitas',
    only: ['SECURITY'],
    component: lazy(() => import('./gate/VisitLogScreen')),
  },
  FrequentVisitors: {
    title: 'frequentVisitors',
    path: 'visitas-frecuentes',
    component: lazy(() => import('./FrequentVisitorsScreen')),
  },
  CreateFrequentVisitor: {
    title: 'createFrequentVisitor',
    // Params may be undefined when somebody new is being added, hence the optional chaining. Only
    // a visitor with an _id switches to the edit title; one without it is treated as new, and the
    // empty object overrides nothing. The text is looked up when the options are asked for, not
    // when this module loads.
    options: ({ route }) =>
      route.params?.visitor?._id ? { title: text('owner:createFrequentVisitor.editTitle') } : {},
    component: lazy(() => import('./CreateFrequentVisitorScreen')),
  },
  FrequentVisitorDetail: {
    title: 'frequentVisitorDetail',
    component: lazy(() => import('./FrequentVisitorDetailScreen')),
  },
  SecurityFrequentVisitors: {
    title: 'securityFrequentVisitors',
    path: 'garita/visitas-frecuentes',
    component: lazy(() => import('./gate/SecurityFrequentVisitorsScreen')),
  },
  FrequentVisitorCheckIn: {
    title: 'frequentVisitorCheckIn',
    component: lazy(() => import('./gate/FrequentVisitorCheckInScreen')),
  },
  AdminVisitsLog: {
    title: 'visitLog',
    path: 'visitas/bitacora',
    component: lazy(() => import('./gate/AdminVisitsLogScreen')),
  },
};
