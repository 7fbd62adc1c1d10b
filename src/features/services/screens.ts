import { NotHereYet } from '../../kit/NotHereYet';
import type { Screens } from '../../kit/screens';

export type ServicesRoutes = {
  BrokerMyListings: undefined;
  BrokerListingForm: undefined;
  BrokerListingDetail: undefined;
  GymRoutines: undefined;
  GymRoutineDetail: undefined;
  GymFollow: undefined;
  GymAdmin: undefined;
  ServicesList: undefined;
  CreateService: undefined;
  ServiceDetail: undefined;
};

export const servicesScreens: Screens<ServicesRoutes> = {
  BrokerMyListings: { title: 'brokerMyListings', component: NotHereYet },
  BrokerListingForm: { title: 'brokerForm', component: NotHereYet },
  BrokerListingDetail: { title: 'brokerDetail', component: NotHereYet },
  GymRoutines: { title: 'gym', path: 'gimnasio', component: NotHereYet },
  GymRoutineDetail: { title: 'gymRoutine', component: NotHereYet },
  GymFollow: { title: 'gymFollow', component: NotHereYet },
  GymAdmin: { title: 'gymAdmin', component: NotHereYet },
  ServicesList: { title: 'services', path: 'servicios', component: NotHereYet },
  CreateService: { title: 'createService', component: NotHereYet },
  ServiceDetail: { title: 'serviceDetail', component: NotHereYet },
};
