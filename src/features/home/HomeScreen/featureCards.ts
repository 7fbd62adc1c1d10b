/*
 * Keeps the table of shortcuts and picks those that a person gets in one block. Each entry carries
 * its own rule, `isFor`, beside its texts, icon and route. The home screen joins the viewer's
 * roles with two loaded values into a person and asks `cardsOf` for one block at a time. The
 * filter keeps the order of the table, so moving an entry moves it on the screen.
 */
import type { TextKey } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import type { Opens } from '@/kit/routing/openRoute';
import type { Viewer } from '../viewer';

/** The blocks of the home screen that consist of shortcuts. */
type Block = 'quickAccess' | 'smartHome' | 'board' | 'topics' | 'services';

/**
 * What the rules judge by. The two values below come from loads of their own, so a card that needs
 * one can appear after the others.
 */
interface Person extends Viewer {
  /** How many air conditioners they may run freely. */
  freeRuns: number;
  /** Whether their building lets owners offer their units. */
  listings: boolean;
}

/** A shortcut to a screen: a tile under "quick access", a row in the other blocks. */
export type FeatureCard = Opens<'route'> & {
  /**
   * Unique in the table. React and the tests tell cards apart by it, and `Rows` looks up badges by
   * it: if a key changes here but not in the `badges` of the home screen, the number disappears
   * without an error.
   */
  key: string;
  /**
   * One block for each entry. A screen that is reached from two blocks needs two entries, as
   * `TemasAbiertos` has for the board and for other residents.
   */
  block: Block;
  /**
   * Runs again on each render of the home screen, so it should stay a plain check of the person
   * without side effects.
   */
  isFor: (person: Person) => boolean;
  /**
   * A translation key, turned into text when the tile or row is drawn.
   */
  title: TextKey<'home'>;
  /** For cards that need more than a title. Their rows have an accent border. */
  description?: TextKey<'home'>;
  icon: IconName;
};

/** All shortcuts of the home screen. Each block shows its own in this order. */
const CARDS: FeatureCard[] = [
  {
    key: 'feature-frequent-visitors-security',
    block: 'quickAccess',
    // Shares its title with a card for residents further down, but has another key and another
    // route.
    isFor: ({ guard }) => guard,
    title: 'card.frequentVisitors',
    icon: 'user-check',
    route: 'SecurityFrequentVisitors',
  },
  {
    key: 'feature-create-incident',
    block: 'quickAccess',
    isFor: ({ guard }) => guard,
    title: 'card.reportIncident',
    icon: 'shield-alert',
    route: 'CreateIncidentLog',
  },
  {
    key: 'feature-register-package',
    block: 'quickAccess',
    isFor: ({ guard }) => guard,
    title: 'card.registerPackage',
    icon: 'package',
    route: 'RegisterPackage',
  },
  {
    key: 'feature-visit-log',
    block: 'quickAccess',
    isFor: ({ guard }) => guard,
    title: 'card.visitLog',
    icon: 'list-checks',
    route: 'VisitLog',
  },
  {
    key: 'feature-patrol',
    block: 'quickAccess',
    isFor: ({ guard }) => guard,
    title: 'card.patrol',
    icon: 'route',
    route: 'PatrolHome',
  },
  {
    key: 'feature-protocols',
    block: 'quickAccess',
    isFor: ({ guard }) => guard,
    title: 'card.protocols',
    icon: 'book-open',
    route: 'ProtocolsList',
  },
  {
    key: 'feature-new-reservation',
    block: 'quickAccess',
    // The tiles from here on are for residents. Someone who is neither guard nor resident matches
    // no entry of this block, and the home screen then leaves out the grid.
    isFor: ({ resident }) => resident,
    title: 'card.newReservation',
    icon: 'calendar-plus',
    route: 'CreateReservation',
  },
  {
    key: 'feature-my-reservations',
    block: 'quickAccess',
    isFor: ({ resident }) => resident,
    title: 'card.myReservations',
    icon: 'calendar-clock',
    route: 'Reservations',
  },
  {
    key: 'feature-events',
    block: 'quickAccess',
    isFor: ({ resident }) => resident,
    title: 'card.classesEvents',
    icon: 'party-popper',
    route: 'EventsList',
  },
  {
    key: 'feature-new-visit',
    block: 'quickAccess',
    isFor: ({ resident }) => resident,
    title: 'card.newVisit',
    icon: 'user-plus',
    route: 'CreateVisit',
  },
  {
    key: 'feature-my-visits',
    block: 'quickAccess',
    isFor: ({ resident }) => resident,
    title: 'card.myVisits',
    icon: 'list-checks',
    route: 'Visits',
  },
  {
    key: 'feature-frequent-visitors',
    block: 'quickAccess',
    isFor: ({ resident }) => resident,
    title: 'card.frequentVisitors',
    icon: 'user-check',
    route: 'FrequentVisitors',
  },
  {
    key: 'feature-smart-home',
    block: 'smartHome',
    // Guards get this card whatever `freeRuns` is. The next entry has the same title but leads
    // residents to another screen.
    isFor: ({ guard }) => guard,
    title: 'card.smartHome',
    icon: 'wifi',
    route: 'SmartHome',
  },
  {
    key: 'feature-free-run',
    block: 'smartHome',
    // One air conditioner is enough: 0 hides the card, 1 shows it.
    isFor: ({ resident, freeRuns }) => resident && freeRuns > 0,
    title: 'card.smartHome',
    icon: 'wifi',
    route: 'FreeRun',
  },
  {
    key: 'feature-board-panel',
    block: 'board',
    // `board` alone decides throughout this block, so a member who is neither resident nor owner
    // gets all five cards.
    isFor: ({ board }) => board,
    title: 'card.boardPanel',
    description: 'boardPanelDesc',
    icon: 'layout-dashboard',
    route: 'BoardPanel',
  },
  {
    key: 'feature-admin-activity',
    block: 'board',
    isFor: ({ board }) => board,
    title: 'card.adminActivity',
    description: 'adminActivityDesc',
    icon: 'clipboard-list',
    route: 'AdminActivity',
  },
  {
    key: 'feature-expediente-junta',
    block: 'board',
    // The same route as the owner's 'feature-expediente' below. Only `junta: true` tells the two
    // apart.
    isFor: ({ board }) => board,
    title: 'card.expedienteJunta',
    description: 'expedienteJuntaDesc',
    icon: 'gavel',
    route: 'ExpedienteList',
    params: { junta: true },
  },
  {
    key: 'feature-temas-edificio',
    block: 'board',
    // This card and the next open the same screen and differ in `audience`: PUBLIC here, BOARD
    // there.
    isFor: ({ board }) => board,
    title: 'card.temasEdificio',
    description: 'temasEdificioDesc',
    icon: 'messages-square',
    route: 'TemasAbiertos',
    params: { audience: 'PUBLIC' },
  },
  {
    key: 'feature-temas-abiertos',
    block: 'board',
    // The home screen puts the number of unread topics on this card, by its key.
    isFor: ({ board }) => board,
    title: 'card.temasAbiertos',
    description: 'temasAbiertosDesc',
    icon: 'message-square-lock',
    route: 'TemasAbiertos',
    params: { audience: 'BOARD' },
  },
  {
    key: 'feature-temas-publicos',
    block: 'topics',
    // Board members already have this screen in their own block. Without `!board`, a resident on
    // the board would find it twice, both times with the unread number.
    isFor: ({ resident, board }) => resident && !board,
    title: 'buildingTopicsTitle',
    description: 'buildingTopicsDesc',
    icon: 'messages-square',
    route: 'TemasAbiertos',
  },
  {
    key: 'feature-reports',
    block: 'services',
    isFor: ({ resident }) => resident,
    title: 'card.reports',
    icon: 'flag',
    route: 'ReportsList',
  },
  {
    key: 'feature-my-packages',
    block: 'services',
    isFor: ({ resident }) => resident,
    title: 'card.myPackages',
    icon: 'package',
    route: 'MyPackages',
  },
  {
    key: 'feature-expediente',
    block: 'services',
    isFor: ({ owner }) => owner,
    title: 'card.myExpediente',
    icon: 'file-text',
    route: 'ExpedienteList',
  },
  {
    key: 'feature-my-account-statement',
    block: 'services',
    isFor: ({ owner }) => owner,
    title: 'card.accountStatement',
    icon: 'receipt',
    route: 'MyAccountStatement',
  },
  {
    key: 'feature-assemblies',
    block: 'services',
    isFor: ({ owner }) => owner,
    title: 'card.assemblies',
    icon: 'vote',
    route: 'AssembliesList',
  },
  {
    key: 'feature-services',
    block: 'services',
    isFor: ({ resident }) => resident,
    title: 'card.services',
    icon: 'wrench',
    route: 'ServicesList',
  },
  {
    key: 'feature-gym',
    block: 'services',
    isFor: ({ resident }) => resident,
    title: 'card.gym',
    icon: 'dumbbell',
    route: 'GymRoutines',
  },
  {
    key: 'feature-broker',
    block: 'services',
    // `listings` is about the building, so the person must be an owner as well. It is false until
    // its load answers, which is why the home screen hands that load to the block of services.
    isFor: ({ owner, listings }) => owner && listings,
    title: 'card.broker',
    icon: 'tag',
    route: 'BrokerMyListings',
  },
  {
    key: 'feature-manage-residents',
    block: 'services',
    // The only card of this block with a description, and so its only row with the accent border.
    isFor: ({ owner }) => owner,
    title: 'card.residents',
    description: 'residentsDesc',
    icon: 'users',
    route: 'ManageResidents',
  },
];

/**
 * An empty result is fine for `Rows`, which then draws nothing. A resident who is not an owner
 * gets four of the nine services: reports, packages, services and gym.
 */
export const cardsOf = (block: Block, person: Person) =>
  CARDS.filter((card) => card.block === block && card.isFor(person));
