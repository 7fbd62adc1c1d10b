import type { NavigationProp } from '@react-navigation/native';
import type { TextKey } from '../../i18n/text';
import type { IconName } from '../../kit/Icon';
import type { Viewer } from './viewer';

export type Navigation = Pick<NavigationProp<ReactNavigation.RootParamList>, 'navigate'>;

/** A shortcut to a screen, drawn as a tile or as a row. */
export interface FeatureCard {
  key: string;
  title: TextKey<'home'>;
  /** For those that their title doesn't explain; such rows stand out. */
  description?: TextKey<'home'>;
  icon: IconName;
  /** `title` is the card's title as shown: the topics take it for their header. */
  open: (to: Navigation, title: string) => void;
}

const card = (
  key: string,
  title: FeatureCard['title'],
  icon: IconName,
  open: FeatureCard['open'],
  description?: FeatureCard['description'],
): FeatureCard => ({ key: `feature-${key}`, title, icon, open, description });

const GUARD = [
  card('frequent-visitors-security', 'card.frequentVisitors', 'user-check', (to) =>
    to.navigate('SecurityFrequentVisitors'),
  ),
  card('create-incident', 'card.reportIncident', 'shield-alert', (to) => to.navigate('CreateIncidentLog')),
  card('register-package', 'card.registerPackage', 'package', (to) => to.navigate('RegisterPackage')),
  card('visit-log', 'card.visitLog', 'list-checks', (to) => to.navigate('VisitLog')),
  card('patrol', 'card.patrol', 'route', (to) => to.navigate('PatrolHome')),
  card('protocols', 'card.protocols', 'book-open', (to) => to.navigate('ProtocolsList')),
  card('smart-home', 'card.smartHome', 'wifi', (to) => to.navigate('SmartHome')),
];

const RESIDENT = [
  card('new-reservation', 'card.newReservation', 'calendar-plus', (to) => to.navigate('CreateReservation')),
  card('my-reservations', 'card.myReservations', 'calendar-clock', (to) => to.navigate('Reservations')),
  card('events', 'card.classesEvents', 'party-popper', (to) => to.navigate('EventsList')),
  card('new-visit', 'card.newVisit', 'user-plus', (to) => to.navigate('CreateVisit')),
  card('my-visits', 'card.myVisits', 'list-checks', (to) => to.navigate('Visits')),
  card('frequent-visitors', 'card.frequentVisitors', 'user-check', (to) => to.navigate('FrequentVisitors')),
  card('reports', 'card.reports', 'flag', (to) => to.navigate('ReportsList')),
  card('my-packages', 'card.myPackages', 'package', (to) => to.navigate('MyPackages')),
  card('services', 'card.services', 'wrench', (to) => to.navigate('ServicesList')),
  card('gym', 'card.gym', 'dumbbell', (to) => to.navigate('GymRoutines')),
];

const FREE_RUN = card('free-run', 'card.smartHome', 'wifi', (to) => to.navigate('FreeRun'));

const OWNER = [
  card('manage-residents', 'card.residents', 'users', (to) => to.navigate('ManageResidents'), 'residentsDesc'),
  card('expediente', 'card.myExpediente', 'file-text', (to) => to.navigate('ExpedienteList')),
  card('my-account-statement', 'card.accountStatement', 'receipt', (to) => to.navigate('MyAccountStatement')),
  card('assemblies', 'card.assemblies', 'vote', (to) => to.navigate('AssembliesList')),
];

const BROKER = card('broker', 'card.broker', 'tag', (to) => to.navigate('BrokerMyListings'));

const BOARD = [
  card('board-panel', 'card.boardPanel', 'layout-dashboard', (to) => to.navigate('BoardPanel'), 'boardPanelDesc'),
  card(
    'admin-activity',
    'card.adminActivity',
    'clipboard-list',
    (to) => to.navigate('AdminActivity'),
    'adminActivityDesc',
  ),
  card(
    'expediente-junta',
    'card.expedienteJunta',
    'gavel',
    (to) => to.navigate('ExpedienteList', { junta: true }),
    'expedienteJuntaDesc',
  ),
  card(
    'temas-edificio',
    'card.temasEdificio',
    'messages-square',
    (to, title) => to.navigate('TemasAbiertos', { audience: 'PUBLIC', title }),
    'temasEdificioDesc',
  ),
  card(
    'temas-abiertos',
    'card.temasAbiertos',
    'message-square-lock',
    (to, title) => to.navigate('TemasAbiertos', { audience: 'BOARD', title }),
    'temasAbiertosDesc',
  ),
];

/** The building's topics for those who don't sit on the board. */
export const PUBLIC_TOPICS = card(
  'temas-publicos',
  'buildingTopicsTitle',
  'messages-square',
  (to) => to.navigate('TemasAbiertos'),
  'buildingTopicsDesc',
);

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
  'frequent-visitors-security',
  'create-incident',
  'register-package',
  'visit-log',
  'patrol',
  'protocols',
];
const TILES = ['new-reservation', 'my-reservations', 'events', 'new-visit', 'my-visits', 'frequent-visitors'];
const SERVICES = [
  'reports',
  'my-packages',
  'expediente',
  'my-account-statement',
  'assemblies',
  'services',
  'gym',
  'broker',
  'manage-residents',
];

const pick = (cards: FeatureCard[], keys: string[]) =>
  keys.flatMap((key) => cards.find((item) => item.key === `feature-${key}`) ?? []);

/** The shortcuts of each block, in the order in which they stand there. */
export const blocksOf = (cards: FeatureCard[], { guard }: Viewer) => ({
  quickAccess: pick(cards, guard ? GUARD_TILES : TILES),
  smartHome: pick(cards, [guard ? 'smart-home' : 'free-run']),
  board: cards.filter((item) => BOARD.includes(item)),
  services: pick(cards, SERVICES),
});
