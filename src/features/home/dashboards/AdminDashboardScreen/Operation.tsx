/*
 * Turns the static tile groups into translated, pressable tools and hands them to `ToolGroups`.
 * The alerts come from the same filtered list that the attention section shows, so both speak of
 * the same things.
 */
import type { AttentionAlert } from '@/api/stats';
import { useTranslation } from '@/i18n/text';
import type { Navigation } from '@/kit/routing/openRoute';
import { openTile } from '../../target';
import { totalOf } from '../alerts';
import { ToolGroups } from '../ToolGroups';
import { TILE_GROUPS } from './tiles';

interface Props {
  /** Counted on the tiles. */
  alerts: AttentionAlert[];
  navigation: Navigation;
}

/**
 * Passed on uncalled, so the column count can follow the measured width: 599 gives 2, 600 gives 3,
 * 900 gives 4.
 */
const columnsIn = (width: number) => (width >= 900 ? 4 : width >= 600 ? 3 : 2);

/** The administration's tools, in as many columns as there is room for. */
export function Operation({ alerts, navigation }: Props) {
  const { t } = useTranslation('adminUsers');
  const groups = TILE_GROUPS.map(({ key, tiles }) => ({
    title: t(`dashboard.groups.${key}`),
    tools: tiles.map((tile) => {
      const label = t(`dashboard.tiles.${tile.labelKey}`);
      // A tile may gather several types: `expediente` counts both of its own. Without an `alerts`
      // list the optional call yields undefined, so no alert passes the filter.
      const count = totalOf(alerts.filter(({ type }) => tile.alerts?.includes(type)));
      return {
        testID: `tile-${tile.key}`,
        icon: tile.icon,
        label,
        spoken: count > 0 ? t('dashboard.tileWithCount', { label, count }) : label,
        count,
        onPress: () => openTile(navigation, tile, label),
      };
    }),
  }));
  return <ToolGroups title={t('dashboard.sections.operation')} groups={groups} columns={columnsIn} />;
}
