/*
 * Offers the board its tools in groups, narrowed for owners who sit on the board. The constant
 * list carries the routes and a flag for each tile; `Access` filters by that flag, adds the texts
 * and passes the result to `ToolGroups`.
 */
import { useTranslation, type NameIn } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import { openRoute, type Navigation, type Opens } from '@/kit/routing/openRoute';
import { ToolGroups } from '../ToolGroups';

type AccessTile = Opens<'route'> & {
  /**
   * Serves as the text name under `access` and as the end of the test ID, so `topics` gives
   * `access.topics` and `access-topics`.
   */
  key: NameIn<'board', 'access'>;
  icon: IconName;
  /** Also for owners who sit on the board. */
  ownerBoard?: boolean;
};

/** The screens that the board works with. */
const BOARD_ACCESS_GROUPS: { key: NameIn<'board', 'accessGroups'>; tiles: AccessTile[] }[] = [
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

interface Props {
  /** False for owners who sit on the board. */
  full: boolean;
  navigation: Navigation;
  /**
   * Already a number here, whereas the administration's dashboard gives `ToolGroups` a function of
   * the width.
   */
  columns: number;
}

export function Access({ full, navigation, columns }: Props) {
  const { t } = useTranslation('board');
  // With `full` false only flagged tiles remain: `operations` shrinks from seven to
  // `certifications` and `activity`, while the other two groups stay whole. Groups themselves are
  // not filtered, so one without a flagged tile would be passed on with a title and no tools.
  const groups = BOARD_ACCESS_GROUPS.map(({ key, tiles }) => ({
    title: t(`accessGroups.${key}`),
    tools: tiles
      .filter(({ ownerBoard }) => full || ownerBoard)
      .map(({ key, icon, route, params }) => ({
        testID: `access-${key}`,
        icon,
        label: t(`access.${key}`),
        onPress: () => openRoute(navigation, route, params),
      })),
  }));
  return <ToolGroups title={t('sections.access')} groups={groups} columns={columns} />;
}
