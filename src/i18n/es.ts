import common from './es/common.json';
import labels from './es/labels.json';
import profile from './es/profile.json';
import home from './es/home.json';
import auth from './es/auth.json';
import reservations from './es/reservations.json';
import events from './es/events.json';
import calendar from './es/calendar.json';
import expediente from './es/expediente.json';
import visits from './es/visits.json';
import security from './es/security.json';
import patrol from './es/patrol.json';
import packages from './es/packages.json';
import reports from './es/reports.json';
import broadcasts from './es/broadcasts.json';
import assemblies from './es/assemblies.json';
import intercom from './es/intercom.json';
import protocols from './es/protocols.json';
import notifications from './es/notifications.json';
import owner from './es/owner.json';
import superadmin from './es/superadmin.json';
import ai from './es/ai.json';
import smarthome from './es/smarthome.json';
import adminUsers from './es/adminUsers.json';
import adminActivity from './es/adminActivity.json';
import topics from './es/topics.json';
import adminOps from './es/adminOps.json';
import board from './es/board.json';
import components from './es/components.json';
import nav from './es/nav.json';
import services from './es/services.json';
import gym from './es/gym.json';
import broker from './es/broker.json';

/** The Spanish texts: the default language, and what every text key is checked against. */
export const es = {
  common,
  labels,
  profile,
  home,
  auth,
  reservations,
  events,
  calendar,
  expediente,
  visits,
  security,
  patrol,
  packages,
  reports,
  broadcasts,
  assemblies,
  intercom,
  protocols,
  notifications,
  owner,
  superadmin,
  ai,
  smarthome,
  adminUsers,
  adminActivity,
  topics,
  adminOps,
  board,
  components,
  nav,
  services,
  gym,
  broker,
};
