import { useState } from 'react';
import type { AttentionAlert } from '@/api/stats';
import { useTranslation } from '@/i18n/text';
import type { Navigation } from '@/kit/routing/openRoute';
import { openTile } from '../../target';
import { totalOf } from '../alerts';
import { ToolGroups } from '../ToolGroups';
import { TILE_GROUPS, tileWidth } from './tiles';

interface Props {
  /** Counted on the tiles. */
  alerts: AttentionAlert[];
  navigation: Navigation;
}

/** The administration's tools, in as many columns as there is room for. */
export function Operation({ alerts, navigation }: Props) {
  const { t } = useTranslation('adminUsers');
  const [width, setWidth] = useState(0);
  const groups = TILE_GROUPS.map(({ key, tiles }) => ({
    title: t(`dashboard.groups.${key}`),
    tools: tiles.map((tile) => {
      const label = t(`dashboard.tiles.${tile.labelKey}`);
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
  return (
    <ToolGroups
      title={t('dashboard.sections.operation')}
      groups={groups}
      tileStyle={{ width: tileWidth(width) }}
      // Browsers measure none while another tab is open: without the last one, the tiles would jump on return.
      onLayout={({ nativeEvent }) => setWidth((last) => nativeEvent.layout.width || last)}
    />
  );
}
