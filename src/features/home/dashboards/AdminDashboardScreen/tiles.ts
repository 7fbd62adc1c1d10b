/*
 * Holds the tools of the administration's dashboard as plain data, grouped under headings.
 * `Operation` walks the groups in this order, looks up the texts, adds up the alerts whose type a
 * tile lists, and passes the whole tile to `openTile` when it is pressed. A new tool therefore
 * needs only an entry here and its text. Alert types are plain strings that the compiler does not
 * check: a misspelt one matches nothing, and the tile simply shows no count for it.
 */
import type { NameIn } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import type { Opens } from '@/kit/routing/openRoute';

/**
 * `Opens` ties the route to its parameters, so one screen can serve two tiles: `temas-abiertos`
 * and `temas-publicos` both open `TemasAbiertos`, the first with the audience BOARD, the second
 * with PUBLIC.
 */
type Tile = Opens<'route'> & {
  /**
   * Ends up in the test ID, as in `tile-pending-res`, so it has to be unique across the groups,
   * and tests that look for the tile depend on its spelling. It need not match `labelKey`:
   * `smarthome` has the label `smartHome`.
   */
  key: string;
  /**
   * Names a text under `dashboard.tiles`; the type rejects a name that the `adminUsers` texts
   * lack.
   */
  labelKey: NameIn<'adminUsers', 'dashboard.tiles'>;
  icon: IconName;
  /** The types of alerts that are counted on the tile. */
  alerts?: string[];
};

/** The administration's tools. */
export const TILE_GROUPS: { key: NameIn<'adminUsers', 'dashboard.groups'>; tiles: Tile[] }[] = [
  {
    key: 'communication',
    tiles: [
      { key: 'broadcast', labelKey: 'broadcast', icon: 'megaphone', route: 'SentBroadcasts' },
      {
        key: 'comunicado',
        labelKey: 'comunicado',
        icon: 'sparkles',
        route: 'ComunicadoGenerator',
      },
      {
        key: 'messages',
        labelKey: 'messages',
        icon: 'message-square',
        route: 'NewChat',
        alerts: ['unreadMessages'],
      },
      {
        key: 'temas-abiertos',
        labelKey: 'temasAbiertos',
        icon: 'messages-square',
        route: 'TemasAbiertos',
        params: { audience: 'BOARD' },
        alerts: ['topicMessages'],
      },
      {
        key: 'temas-publicos',
        labelKey: 'temasPublicos',
        icon: 'users',
        route: 'TemasAbiertos',
        params: { audience: 'PUBLIC' },
      },
      {
        key: 'ai',
        labelKey: 'ai',
        icon: 'circle-question-mark',
        route: 'AIQuestions',
        alerts: ['pendingAIQuestions'],
      },
    ],
  },
  {
    key: 'reservations',
    tiles: [
      {
        key: 'pending-res',
        labelKey: 'pendingRes',
        icon: 'calendar-clock',
        route: 'PendingReservations',
        alerts: ['pendingReservations'],
      },
      { key: 'reservations', labelKey: 'reservations', icon: 'calendar', route: 'CalendarReservations' },
      { key: 'calendar', labelKey: 'calendar', icon: 'calendar-days', route: 'Calendar' },
      { key: 'gimnasio', labelKey: 'gimnasio', icon: 'dumbbell', route: 'GymAdmin' },
    ],
  },
  {
    key: 'finance',
    tiles: [
      {
        key: 'statements',
        labelKey: 'statements',
        icon: 'file-spreadsheet',
        route: 'AccountStatements',
        alerts: ['uploadStatement'],
      },
      {
        key: 'payments',
        labelKey: 'payments',
        icon: 'receipt',
        route: 'PaymentsReceived',
        alerts: ['pendingProofs'],
      },
      { key: 'billing', labelKey: 'billing', icon: 'wallet', route: 'BillingConfig' },
    ],
  },
  {
    key: 'security',
    tiles: [
      { key: 'visits', labelKey: 'visits', icon: 'user-check', route: 'AdminVisitsLog', alerts: ['pendingVisits'] },
      {
        key: 'incidents',
        labelKey: 'incidents',
        icon: 'shield-alert',
        route: 'AdminIncidentLog',
        alerts: ['newIncidents'],
      },
      { key: 'reports', labelKey: 'reports', icon: 'triangle-alert', route: 'Reports', alerts: ['openReports'] },
      { key: 'activity', labelKey: 'activity', icon: 'clipboard-list', route: 'AdminActivity' },
    ],
  },
  {
    key: 'management',
    tiles: [
      { key: 'unit', labelKey: 'unit', icon: 'house', route: 'UnitManagement' },
      {
        key: 'expediente',
        labelKey: 'expediente',
        icon: 'file-text',
        route: 'ExpedienteList',
        alerts: ['expedientesDescargo', 'expedienteVotos'],
      },
      {
        key: 'assemblies',
        labelKey: 'assemblies',
        icon: 'vote',
        route: 'AssembliesList',
        alerts: ['activeAssemblies'],
      },
      {
        key: 'certifications',
        labelKey: 'certifications',
        icon: 'shield-check',
        route: 'Certifications',
        alerts: ['certsToRenew'],
      },
      { key: 'providers', labelKey: 'providers', icon: 'truck', route: 'Providers' },
      { key: 'servicios', labelKey: 'servicios', icon: 'wrench', route: 'ServicesList' },
      { key: 'smarthome', labelKey: 'smartHome', icon: 'snowflake', route: 'SmartHome' },
    ],
  },
];
