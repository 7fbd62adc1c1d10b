import common from './en/common.json';
import labels from './en/labels.json';
import profile from './en/profile.json';
import home from './en/home.json';
import auth from './en/auth.json';
import reservations from './en/reservations.json';
import events from './en/events.json';
import calendar from './en/calendar.json';
import expediente from './en/expediente.json';
import visits from './en/visits.json';
import security from './en/security.json';
import patrol from './en/patrol.json';
import packages from './en/packages.json';
import reports from './en/reports.json';
import broadcasts from './en/broadcasts.json';
import assemblies from './en/assemblies.json';
import intercom from './en/intercom.json';
import protocols from './en/protocols.json';
import notifications from './en/notifications.json';
import owner from './en/owner.json';
import superadmin from './en/superadmin.json';
import ai from './en/ai.json';
import smarthome from './en/smarthome.json';
import adminUsers from './en/adminUsers.json';
import adminActivity from './en/adminActivity.json';
import topics from './en/topics.json';
import adminOps from './en/adminOps.json';
import board from './en/board.json';
import components from './en/components.json';
import nav from './en/nav.json';
import services from './en/services.json';
import gym from './en/gym.json';
import broker from './en/broker.json';

/** The English texts, with the same keys. */
export const en = {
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
