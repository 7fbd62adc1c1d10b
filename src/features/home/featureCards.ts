/*
 * Defines the shortcuts of the home screen and sorts them into its blocks. `getFeatureCards` joins
 * the lists that fit the viewer's flags, and `blocksOf` then distributes the result: by key for
 * the tiles, the smart home and the services, by object identity for the board. A card therefore
 * has to pass both steps to appear: its list must be granted, and a block must name its key or
 * belong to the board. `PUBLIC_TOPICS` stays outside this path.
 */
import type { TextKey } from '../../i18n/text';
import type { IconName } from '../../kit/Icon';
import type { Opens } from './target';
import type { Viewer } from './viewer';

/** A shortcut to a screen, drawn as a tile or as a row. */
export type FeatureCard = Opens<'route'> & {
  /**
   * The blocks find cards by this key and take the first match, so it has to be unique among the
   * cards that one viewer can get. A key that is renamed here but not in the blocks' lists makes
   * the card vanish without an error.
   */
  key: string;
  title: TextKey<'home'>;
  /** For those that their title doesn't explain; such rows stand out. */
  description?: TextKey<'home'>;
  icon: IconName;
};

/**
 * Six of these become the guard's tiles; `smart-home` is left out of `GUARD_TILES` because
 * `blocksOf` gives it a block of its own.
 */
const GUARD: FeatureCard[] = [
  {
    key: 'frequent-visitors-security',
    title: 'card.frequentVisitors',
    icon: 'user-check',
    route: 'SecurityFrequentVisitors',
  },
  { key: 'create-incident', title: 'card.reportIncident', icon: 'shield-alert', route: 'CreateIncidentLog' },
  { key: 'register-package', title: 'card.registerPackage', icon: 'package', route: 'RegisterPackage' },
  { key: 'visit-log', title: 'card.visitLog', icon: 'list-checks', route: 'VisitLog' },
  { key: 'patrol', title: 'card.patrol', icon: 'route', route: 'PatrolHome' },
  { key: 'protocols', title: 'card.protocols', icon: 'book-open', route: 'ProtocolsList' },
  { key: 'smart-home', title: 'card.smartHome', icon: 'wifi', route: 'SmartHome' },
];

/**
 * Owners get these too, since `viewerOf` sets `resident` for them as well. The order here doesn't
 * reach the screen: `TILES` and `SERVICES` set it.
 */
const RESIDENT: FeatureCard[] = [
  { key: 'new-reservation', title: 'card.newReservation', icon: 'calendar-plus', route: 'CreateReservation' },
  { key: 'my-reservations', title: 'card.myReservations', icon: 'calendar-clock', route: 'Reservations' },
  { key: 'events', title: 'card.classesEvents', icon: 'party-popper', route: 'EventsList' },
  { key: 'new-visit', title: 'card.newVisit', icon: 'user-plus', route: 'CreateVisit' },
  { key: 'my-visits', title: 'card.myVisits', icon: 'list-checks', route: 'Visits' },
  { key: 'frequent-visitors', title: 'card.frequentVisitors', icon: 'user-check', route: 'FrequentVisitors' },
  { key: 'reports', title: 'card.reports', icon: 'flag', route: 'ReportsList' },
  { key: 'my-packages', title: 'card.myPackages', icon: 'package', route: 'MyPackages' },
  { key: 'services', title: 'card.services', icon: 'wrench', route: 'ServicesList' },
  { key: 'gym', title: 'card.gym', icon: 'dumbbell', route: 'GymRoutines' },
];

/**
 * Carries the same title as the guard's `smart-home` but leads to another screen. It is granted
 * only with at least one free run.
 */
const FREE_RUN: FeatureCard = { key: 'free-run', title: 'card.smartHome', icon: 'wifi', route: 'FreeRun' };

/**
 * Added to the residents' cards, not in place of them.
 */
const OWNER: FeatureCard[] = [
  {
    key: 'manage-residents',
    title: 'card.residents',
    icon: 'users',
    route: 'ManageResidents',
    description: 'residentsDesc',
  },
  { key: 'expediente', title: 'card.myExpediente', icon: 'file-text', route: 'ExpedienteList' },
  { key: 'my-account-statement', title: 'card.accountStatement', icon: 'receipt', route: 'MyAccountStatement' },
  { key: 'assemblies', title: 'card.assemblies', icon: 'vote', route: 'AssembliesList' },
];

/**
 * Apart from `OWNER` because it also depends on `listings`.
 */
const BROKER: FeatureCard = { key: 'broker', title: 'card.broker', icon: 'tag', route: 'BrokerMyListings' };

/**
 * `blocksOf` recognises these by reference, so the objects must be passed on as they are: a copied
 * card would drop out of the board's block. Their order is also the order on screen. Several share
 * a route with each other or with an owner's card and differ only in `params`, such as
 * `ExpedienteList` with and without `junta`.
 */
const BOARD: FeatureCard[] = [
  {
    key: 'board-panel',
    title: 'card.boardPanel',
    icon: 'layout-dashboard',
    route: 'BoardPanel',
    description: 'boardPanelDesc',
  },
  {
    key: 'admin-activity',
    title: 'card.adminActivity',
    icon: 'clipboard-list',
    route: 'AdminActivity',
    description: 'adminActivityDesc',
  },
  {
    key: 'expediente-junta',
    title: 'card.expedienteJunta',
    icon: 'gavel',
    route: 'ExpedienteList',
    params: { junta: true },
    description: 'expedienteJuntaDesc',
  },
  {
    key: 'temas-edificio',
    title: 'card.temasEdificio',
    icon: 'messages-square',
    route: 'TemasAbiertos',
    params: { audience: 'PUBLIC' },
    description: 'temasEdificioDesc',
  },
  {
    key: 'temas-abiertos',
    title: 'card.temasAbiertos',
    icon: 'message-square-lock',
    route: 'TemasAbiertos',
    params: { audience: 'BOARD' },
    description: 'temasAbiertosDesc',
  },
];

/** The building's topics for those who don't sit on the board. */
export const PUBLIC_TOPICS: FeatureCard = {
  key: 'temas-publicos',
  title: 'buildingTopicsTitle',
  icon: 'messages-square',
  route: 'TemasAbiertos',
  description: 'buildingTopicsDesc',
};

/** Every shortcut that this person may use, from which the blocks pick theirs. */
export function getFeatureCards(viewer: Viewer, { freeRuns = 0, listings = false } = {}): FeatureCard[] {
  // The flags are independent, so the lists add up. An owner on the board with 2 free runs and no
  // listings gets 10 + 1 + 4 + 5 = 20 cards. With the default options, the free-run and broker
  // cards are left out.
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
/**
 * Names residents' cards only; guards get `GUARD_TILES` instead, even if other flags are set too.
 */
const TILES = ['new-reservation', 'my-reservations', 'events', 'new-visit', 'my-visits', 'frequent-visitors'];
/**
 * May name cards that the viewer lacks. A resident who isn't an owner is left with `reports`,
 * `my-packages`, `services` and `gym`, in that order.
 */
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

/**
 * The keys set the order, not the cards. A key without a card becomes `[]`, which `flatMap`
 * flattens away, so no gap or undefined remains.
 */
const pick = (cards: FeatureCard[], keys: string[]) =>
  keys.flatMap((key) => cards.find((item) => item.key === key) ?? []);

/** The shortcuts of each block, in the order in which they stand there. */
export const blocksOf = (cards: FeatureCard[], { guard }: Viewer) => ({
  quickAccess: pick(cards, guard ? GUARD_TILES : TILES),
  smartHome: pick(cards, [guard ? 'smart-home' : 'free-run']),
  board: cards.filter((item) => BOARD.includes(item)),
  services: pick(cards, SERVICES),
});
