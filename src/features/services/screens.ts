/*
 * Declares which params each page of the services area takes, and binds each route name to a
 * title, a component and, for some, a path. The two halves share their keys: a page added to the
 * type needs its entry in the object below. Components are given as imports inside functions, so a
 * page's module isn't loaded along with this table.
 */
import type { ServiceListing } from '@/api/serviceCatalog';
import { text } from '@/i18n/text';
import { lazy } from '@/kit/routing/lazy';
import type { Screens } from '@/kit/routing/screens';

/**
 * Where the params may be undefined, a page can be opened without them and has to read them with
 * `?.`.
 */
export type ServicesRoutes = {
  BrokerMyListings: undefined;
  BrokerListingForm: { unitId: string };
  BrokerListingDetail: { unitId: string };
  GymRoutines: undefined;
  GymRoutineDetail: { id: string };
  GymFollow: { id: string };
  GymAdmin: undefined;
  /** With `promoOnly`: the promotions of all buildings, for the operator who publishes them. */
  ServicesList: { promoOnly?: boolean } | undefined;
  /** With a listing: changes it. `forcePromo` starts a new one as a promotion. */
  CreateService: { listing?: ServiceListing; forcePromo?: boolean } | undefined;
  /** The record where a list has it, else its id. */
  ServiceDetail: { listing?: ServiceListing; listingId?: string } | undefined;
};

export const servicesScreens: Screens<ServicesRoutes> = {
  BrokerMyListings: {
    title: 'brokerMyListings',
    component: lazy(() => import('./listings/BrokerMyListingsScreen')),
  },
  BrokerListingForm: {
    title: 'brokerForm',
    component: lazy(() => import('./listings/BrokerListingFormScreen')),
  },
  BrokerListingDetail: {
    title: 'brokerDetail',
    component: lazy(() => import('./listings/BrokerListingDetailScreen')),
  },
  GymRoutines: { title: 'gym', path: 'gimnasio', component: lazy(() => import('./gym/GymRoutinesScreen')) },
  GymRoutineDetail: { title: 'gymRoutine', component: lazy(() => import('./gym/GymRoutineDetailScreen')) },
  GymFollow: { title: 'gymFollow', component: lazy(() => import('./gym/GymFollowScreen')) },
  GymAdmin: { title: 'gymAdmin', component: lazy(() => import('./gym/GymAdminScreen')) },
  ServicesList: {
    title: 'services',
    path: 'servicios',
    component: lazy(() => import('./neighbors/ServicesListScreen')),
  },
  CreateService: {
    // The title depends on the params, so it is worked out per visit: with a listing the key is
    // `services:form.editTitle`, without params or listing `services:form.createTitle`.
    options: ({ route }) => ({ title: text(`services:form.${route.params?.listing ? 'editTitle' : 'createTitle'}`) }),
    component: lazy(() => import('./neighbors/CreateServiceScreen')),
  },
  ServiceDetail: { title: 'serviceDetail', component: lazy(() => import('./neighbors/ServiceDetailScreen')) },
};
