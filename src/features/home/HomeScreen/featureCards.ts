import type { TextKey } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import type { Opens } from '@/kit/routing/openRoute';
import type { Viewer } from '../viewer';

/** A shortcut to a screen, drawn as a tile or as a row. */
export type FeatureCard = Opens<'route'> & {
  key: string;
  title: TextKey<'home'>;
  /** For those that their title doesn't explain; such rows stand out. */
  description?: TextKey<'home'>;
  icon: IconName;
};

const GUARD: FeatureCard[] = [
  {
    key: 'feature-frequent-visitors-security',
    title: 'card.frequentVisitors',
    icon: 'user-check',
    route: 'SecurityFrequentVisitors',
  },
  { key: 'feature-create-incident', title: 'card.reportIncident', icon: 'shield-alert', route: 'CreateIncidentLog' },
  { key: 'feature-register-package', title: 'card.registerPackage', icon: 'package', route: 'RegisterPackage' },
  { key: 'feature-visit-log', title: 'card.visitLog', icon: 'list-checks', route: 'VisitLog' },
  { key: 'feature-patrol', title: 'card.patrol', icon: 'route', route: 'PatrolHome' },
  { key: 'feature-protocols', title: 'card.protocols', icon: 'book-open', route: 'ProtocolsList' },
  { key: 'feature-smart-home', title: 'card.smartHome', icon: 'wifi', route: 'SmartHome' },
];

const RESIDENT: FeatureCard[] = [
  { key: 'feature-new-reservation', title: 'card.newReservation', icon: 'calendar-plus', route: 'CreateReservation' },
  { key: 'feature-my-reservations', title: 'card.myReservations', icon: 'calendar-clock', route: 'Reservations' },
  { key: 'feature-events', title: 'card.classesEvents', icon: 'party-popper', route: 'EventsList' },
  { key: 'feature-new-visit', title: 'card.newVisit', icon: 'user-plus', route: 'CreateVisit' },
  { key: 'feature-my-visits', title: 'card.myVisits', icon: 'list-checks', route: 'Visits' },
  { key: 'feature-frequent-visitors', title: 'card.frequentVisitors', icon: 'user-check', route: 'FrequentVisitors' },
  { key: 'feature-reports', title: 'card.reports', icon: 'flag', route: 'ReportsList' },
  { key: 'feature-my-packages', title: 'card.myPackages', icon: 'package', route: 'MyPackages' },
  { key: 'feature-services', title: 'card.services', icon: 'wrench', route: 'ServicesList' },
  { key: 'feature-gym', title: 'card.gym', icon: 'dumbbell', route: 'GymRoutines' },
];

const FREE_RUN: FeatureCard = { key: 'feature-free-run', title: 'card.smartHome', icon: 'wifi', route: 'FreeRun' };

const OWNER: FeatureCard[] = [
  {
    key: 'feature-manage-residents',
    title: 'card.residents',
    icon: 'users',
    route: 'ManageResidents',
    description: 'residentsDesc',
  },
  { key: 'feature-expediente', title: 'card.myExpediente', icon: 'file-text', route: 'ExpedienteList' },
  { key: 'feature-my-account-statement', title: 'card.accountStatement', icon: 'receipt', route: 'MyAccountStatement' },
  { key: 'feature-assemblies', title: 'card.assemblies', icon: 'vote', route: 'AssembliesList' },
];

const BROKER: FeatureCard = { key: 'feature-broker', title: 'card.broker', icon: 'tag', route: 'BrokerMyListings' };

const BOARD: FeatureCard[] = [
  {
    key: 'feature-board-panel',
    title: 'card.boardPanel',
    icon: 'layout-dashboard',
    route: 'BoardPanel',
    description: 'boardPanelDesc',
  },
  {
    key: 'feature-admin-activity',
    title: 'card.adminActivity',
    icon: 'clipboard-list',
    route: 'AdminActivity',
    description: 'adminActivityDesc',
  },
  {
    key: 'feature-expediente-junta',
    title: 'card.expedienteJunta',
    icon: 'gavel',
    route: 'ExpedienteList',
    params: { junta: true },
    description: 'expedienteJuntaDesc',
  },
  {
    key: 'feature-temas-edificio',
    title: 'card.temasEdificio',
    icon: 'messages-square',
    route: 'TemasAbiertos',
    params: { audience: 'PUBLIC' },
    description: 'temasEdificioDesc',
  },
  {
    key: 'feature-temas-abiertos',
    title: 'card.temasAbiertos',
    icon: 'message-square-lock',
    route: 'TemasAbiertos',
    params: { audience: 'BOARD' },
    description: 'temasAbiertosDesc',
  },
];

/** The building's topics for those who don't sit on the board. */
export const PUBLIC_TOPICS: FeatureCard = {
  key: 'feature-temas-publicos',
  title: 'buildingTopicsTitle',
  icon: 'messages-square',
  route: 'TemasAbiertos',
  description: 'buildingTopicsDesc',
};

/** Every shortcut that this person may use, from which the blocks pick theirs. */
export function getFeatureCards(viewer: Viewer, { freeRuns = 0, listings = false } = {}): FeatureCard[] {
  return [
    ...(viewer.guard ? GUARD : []),
    ...(viewer.resident ? RESIDENT : []),
    ...(viewer.resident && freeRuns > 0 ? [FREE_RUN] : []),
    ...(viewer.owner ? OWNER : []),
    ...(viewer.owner && listings ? [BROKER] : []),
    ...(viewer.board ? BOARD : []),
  ];
}

const GUARD_TILES = [
  'feature-frequent-visitors-security',
  'feature-create-incident',
  'feature-register-package',
  'feature-visit-log',
  'feature-patrol',
  'feature-protocols',
];
const TILES = [
  'feature-new-reservation',
  'feature-my-reservations',
  'feature-events',
  'feature-new-visit',
  'feature-my-visits',
  'feature-frequent-visitors',
];
const SERVICES = [
  'feature-reports',
  'feature-my-packages',
  'feature-expediente',
  'feature-my-account-statement',
  'feature-assemblies',
  'feature-services',
  'feature-gym',
  'feature-broker',
  'feature-manage-residents',
];

const pick = (cards: FeatureCard[], keys: string[]) =>
  keys.flatMap((key) => cards.find((item) => item.key === key) ?? []);

/** The shortcuts of each block, in the order in which they stand there. */
export const blocksOf = (cards: FeatureCard[], { guard }: Viewer) => ({
  quickAccess: pick(cards, guard ? GUARD_TILES : TILES),
  smartHome: pick(cards, [guard ? 'feature-smart-home' : 'feature-free-run']),
  board: cards.filter((item) => BOARD.includes(item)),
  services: pick(cards, SERVICES),
});
