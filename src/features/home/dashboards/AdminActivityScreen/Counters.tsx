import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { ActivityJournal } from '../../../../api/adminActivity';
import { SPACING } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { FigureTile } from '../../../../kit/FigureTile';
import { SectionTitle } from '../../../../kit/SectionHead';
import { VARIANT_COLORS } from '../../../../kit/status';
import { METRIC_FILTERS, SECTIONS, type Metric } from './journal';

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
          const { key, icon, tone } = counter;
          const value = counter.value(journal);
          const filters = isMetric(key) && value > 0;
          return (
            <FigureTile
              key={key}
              icon={icon}
              color={VARIANT_COLORS[tone]}
              value={value}
              label={t(`metric.${key}`)}
              hint={t('tileHint')}
              selected={filters && filter === key}
              onPress={filters ? () => onFilter(filter === key ? null : key) : undefined}
              style={{ width: `${100 / columns - 1.5}%` }}
            />
          );
        })}
      </View>
    </View>
  ));
}

const styles = StyleSheet.create({
  section: { gap: SPACING.sm },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', rowGap: SPACING.sm },
});
