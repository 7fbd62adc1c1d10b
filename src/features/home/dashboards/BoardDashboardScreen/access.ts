/*
 * Lists the tiles that lead from the board's dashboard to other screens, sorted into finance,
 * communication and operations. It is plain data: a tile carries a route, with params where
 * needed, and a key that names its text. The key types are derived from the board's translation
 * keys, so a tile or group without a text does not compile.
 */
import type { TextKey } from '../../../../i18n/text';
import type { IconName } from '../../../../kit/Icon';
import type { Opens } from '../target';

/**
 * Takes the part after the group's dot from each matching key: 'access.statements' gives
 * 'statements'. `infer Key` makes the inner condition run on each member of the union separately;
 * non-matching keys become `never` and vanish.
 */
type NameUnder<Group extends string> =
  TextKey<'board'> extends infer Key ? (Key extends `${Group}.${infer Name}` ? Name : never) : never;

export type AccessTile = Opens<'route'> & {
  key: NameUnder<'access'>;
  icon: IconName;
  /** Also for owners who sit on the board. */
  ownerBoard?: boolean;
};

/** The screens that the board works with. */
export const BOARD_ACCESS_GROUPS: { key: NameUnder<'accessGroups'>; tiles: AccessTile[] }[] = [
  {
    key: 'finance',
    tiles: [
      { key: 'statements', icon: 'dollar-sign', route: 'AccountStatements', ownerBoard: true },
      { key: 'financial', icon: 'chart-column', route: 'FinancialReport', ownerBoard: true },
    ],
  },
  {
    key: 'communication',
    tiles: [
      { key: 'broadcasts', icon: 'megaphone', route: 'SentBroadcasts', ownerBoard: true },
      {
        key: 'topics',
        icon: 'messages-square',
        route: 'TemasAbiertos',
        params: { audience: 'BOARD' },
        ownerBoard: true,
      },
      { key: 'expediente', icon: 'file-text', route: 'ExpedienteList', ownerBoard: true },
      { key: 'calendar', icon: 'calendar-days', route: 'Calendar', ownerBoard: true },
    ],
  },
  {
    key: 'operations',
    tiles: [
      { key: 'reservations', icon: 'calendar', route: 'CalendarReservations' },
      { key: 'certifications', icon: 'shield-check', route: 'Certifications', ownerBoard: true },
      { key: 'providers', icon: 'truck', route: 'Providers' },
      { key: 'incidents', icon: 'shield-alert', route: 'AdminIncidentLog' },
      { key: 'visits', icon: 'user-check', route: 'AdminVisitsLog' },
      { key: 'patrol', icon: 'footprints', route: 'PatrolHome' },
      { key: 'activity', icon: 'clipboard-list', route: 'AdminActivity', ownerBoard: true },
    ],
  },
];
