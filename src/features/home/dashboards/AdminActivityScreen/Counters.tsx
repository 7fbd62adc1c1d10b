import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { ActivityJournal } from '../../../../api/adminActivity';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { IconTile } from '../../../../kit/IconTile';
import { lineLimit } from '../../../../kit/letters';
import { VARIANT_COLORS } from '../../../../kit/status';
import { SectionTitle } from '../../SectionHead';
import { useIsTight } from '../useIsTight';
import { METRIC_FILTERS, SECTIONS, type Counter, type Metric } from './journal';

interface Props {
  journal: ActivityJournal;
  filter: Metric | null;
  onFilter: (metric: Metric | null) => void;
}

const isMetric = (key: string): key is Metric => Object.hasOwn(METRIC_FILTERS, key);

/** The period in numbers; a number that counts entries shows only those when it is pressed. */
export function Counters({ journal, filter, onFilter }: Props) {
  const { t } = useTranslation('adminActivity');
  const { width } = useWindowDimensions();
  const columns = width >= 900 ? 4 : width >= 560 ? 3 : 2;
  const gap = (1.49 * columns) / (columns - 1); // what the tiles leave of the row
  return SECTIONS.map(({ title, counters }) => (
    <View key={title} style={styles.section}>
      <SectionTitle title={t(title)} />
      <View style={[styles.tiles, { columnGap: `${gap}%` }]}>
        {counters.map((counter) => {
          const { key } = counter;
          const value = counter.value(journal);
          const filters = isMetric(key) && value > 0;
          return (
            <Tile
              key={key}
              counter={counter}
              value={value}
              width={`${100 / columns - 1.5}%`}
              selected={filters && filter === key}
              onPress={filters ? () => onFilter(filter === key ? null : key) : undefined}
            />
          );
        })}
      </View>
    </View>
  ));
}

interface TileProps {
  counter: Counter;
  value: number;
  width: `${number}%`;
  selected: boolean;
  onPress?: () => void;
}

function Tile({ counter: { key, icon, tone }, value, width, selected, onPress }: TileProps) {
  const { t } = useTranslation('adminActivity');
  const label = t(`metric.${key}`);
  const tile = [styles.tile, { width }, useIsTight() && styles.stacked];
  const spoken = t('tileA11y', { label, value });
  const content = (
    <>
      <IconTile icon={icon} color={VARIANT_COLORS[tone]} size={28} />
      <View style={styles.texts}>
        <Text style={styles.value}>{value}</Text>
        <Text numberOfLines={lineLimit(2)} style={styles.label}>
          {label}
        </Text>
      </View>
    </>
  );
  if (!onPress) {
    return (
      <View accessible aria-label={spoken} style={tile}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={spoken}
      accessibilityHint={t('tileHint')}
      accessibilityState={{ selected }}
      aria-pressed={selected}
      onPress={onPress}
      style={({ pressed }) => [tile, (selected || pressed) && styles.lit, selected && styles.selected]}
    >
      {content}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  section: { gap: SPACING.sm },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', rowGap: SPACING.sm },
  tile: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    padding: 10,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  stacked: { flexDirection: 'column', alignItems: 'stretch' },
  lit: { backgroundColor: COLORS.surfaceLight },
  selected: { borderColor: COLORS.accent },
  texts: { flexGrow: 1, flexShrink: 1 },
  value: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold, color: COLORS.text },
  label: { ...TYPOGRAPHY.caption, letterSpacing: 0, color: COLORS.textSecondary },
});
