import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { AttentionAlert } from '../../../../api/stats';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Icon } from '../../../../kit/Icon';
import { formatBadgeCount } from '../../../../kit/ListRow';
import type { Navigation } from '../../featureCards';
import { SectionTitle } from '../../HomeScreen/Widget';
import { totalOf } from '../alerts';
import { openRoute } from '../target';
import { TILE_GROUPS, tileWidth, type Tile } from './tiles';

interface Props {
  /** Counted on the tiles. */
  alerts: AttentionAlert[];
  isBoard: boolean;
  navigation: Navigation;
}

/** The administration's tools, in as many columns as there is room for. */
export function Operation({ alerts, isBoard, navigation }: Props) {
  const { t } = useTranslation('adminUsers');
  const [width, setWidth] = useState(0);
  const groups = TILE_GROUPS.map(({ key, tiles }) => ({
    key,
    tiles: tiles.filter(({ adminOnly }) => !(adminOnly && isBoard)),
  }));
  return (
    <View style={styles.section} onLayout={({ nativeEvent }) => setWidth(Math.round(nativeEvent.layout.width))}>
      <SectionTitle title={t('dashboard.sections.operation')} />
      {groups.map(
        ({ key, tiles }) =>
          tiles.length > 0 && (
            <View key={key} style={styles.group}>
              <Text role="heading" aria-level={3} style={styles.title}>
                {t(`dashboard.groups.${key}`)}
              </Text>
              <View style={styles.tiles}>
                {tiles.map((tile) => (
                  <TileButton
                    key={tile.key}
                    tile={tile}
                    width={tileWidth(width)}
                    count={totalOf(alerts.filter(({ type }) => tile.alerts?.includes(type)))}
                    navigation={navigation}
                  />
                ))}
              </View>
            </View>
          ),
      )}
    </View>
  );
}

interface TileProps {
  tile: Tile;
  width: ReturnType<typeof tileWidth>;
  count: number;
  navigation: Navigation;
}

function TileButton({ tile, width, count, navigation }: TileProps) {
  const { t } = useTranslation('adminUsers');
  const { labelKey, icon, route, params } = tile;
  const label = t(`dashboard.tiles.${labelKey}`);
  const badge = formatBadgeCount(count);
  return (
    <Pressable
      role="button"
      aria-label={badge ? t('dashboard.tileWithCount', { label, count }) : label}
      testID={`tile-${tile.key}`}
      onPress={() => openRoute(navigation, route, params && { ...params, title: label })}
      style={({ pressed }) => [styles.tile, { width }, pressed && styles.pressed]}
    >
      <View style={styles.square}>
        <Icon name={icon} size={22} color={COLORS.accent} />
      </View>
      <Text style={styles.label}>{label}</Text>
      {badge && (
        <View style={styles.badge}>
          <Text style={styles.count}>{badge}</Text>
        </View>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  section: { gap: SPACING.lg },
  group: { gap: SPACING.sm },
  title: { ...TYPOGRAPHY.label, fontFamily: FONTS.semiBold, color: COLORS.text },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  tile: {
    gap: SPACING.sm,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  square: {
    width: 40,
    height: 40,
    borderRadius: RADIUS.md,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.accentSubtle,
  },
  label: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text },
  badge: {
    position: 'absolute',
    top: SPACING.sm,
    right: SPACING.sm,
    minWidth: 24,
    height: 24,
    paddingHorizontal: 6,
    borderRadius: RADIUS.full,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.danger,
  },
  count: { fontFamily: FONTS.bold, fontSize: 12, lineHeight: 16, color: COLORS.textInverse },
});
