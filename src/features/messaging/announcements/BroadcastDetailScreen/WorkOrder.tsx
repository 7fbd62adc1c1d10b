/*
 * Draws the head of a maintenance notice: a tile with the style's icon beside the title, chips for
 * the affected areas, and the details of the announcement. Without areas the row of chips is left
 * out, so no empty gap remains.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { BigTitle } from '@/kit/BigTitle';
import { Icon } from '@/kit/Icon';
import { BROADCAST_THEMES } from '../styles';
import type { HeroProps } from './heroInfo';
import { Meta } from './heroParts';

/**
 * Read once when the module loads, because the style sheet below needs `banner` and `accent` as
 * well. The look is therefore fixed to "maintenance" and the `style` prop isn't consulted.
 */
const { icon, banner, accent } = BROADCAST_THEMES.maintenance;

/** The head of the style "maintenance": a work order with the areas that it affects. */
export function WorkOrder({ message: { title, areas = [] }, info }: HeroProps) {
  // The chips are read out as one item: areas named "Pool" and "Gym" are put into the label as
  // "Pool, Gym". The default of `[]` covers an `areas` that is undefined, not one that is null.
  const { t } = useTranslation('broadcasts');
  return (
    <View style={styles.order}>
      <View style={styles.head}>
        <View style={styles.tile}>
          <Icon name={icon} size={30} color={banner.text} />
        </View>
        <View style={styles.texts}>
          <Text style={styles.kicker}>{t('presentation.styles.maintenance')}</Text>
          <BigTitle role="heading" beside={TILE + 3 * SPACING.lg} style={styles.title}>
            {title}
          </BigTitle>
        </View>
      </View>
      {areas.length > 0 && (
        <View
          accessible
          aria-label={t('presentation.areasA11y', { areas: areas.map(({ name }) => name).join(', ') })}
          style={styles.areas}
        >
          {areas.map(({ spaceId, name }) => (
            <View key={spaceId} style={styles.area}>
              <Text style={styles.areaName}>{name}</Text>
            </View>
          ))}
        </View>
      )}
      <Meta info={info} />
    </View>
  );
}

/**
 * Shared by the tile and by the title's `beside`, which adds three times `lg`: the padding on both
 * sides and the gap after the tile. It has to stand above `styles`, which reads it while the
 * module loads; the component reads it only when rendering.
 */
const TILE = 68;

/**
 * The chips use the tile's colour at an opacity of 0.18, so they stay in tune with it if the theme
 * changes.
 */
const styles = StyleSheet.create({
  order: { gap: SPACING.lg, paddingTop: SPACING.lg, paddingHorizontal: SPACING.lg },
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.lg },
  tile: {
    width: TILE,
    height: TILE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    backgroundColor: banner.bg,
  },
  texts: { flex: 1, gap: SPACING.xs },
  kicker: { fontFamily: FONTS.extraBold, fontSize: 12, letterSpacing: 1.6, color: accent, textTransform: 'uppercase' },
  title: { fontFamily: FONTS.extraBold, fontSize: 22, lineHeight: 27, color: COLORS.text },
  areas: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  area: {
    paddingHorizontal: SPACING.md,
    paddingVertical: 6,
    borderRadius: 16,
    backgroundColor: withAlpha(banner.bg, 0.18),
  },
  areaName: { fontFamily: FONTS.bold, fontSize: 13, color: '#F7B47A' },
});
