/*
 * Turns SECTIONS into titled groups of tiles, taking each number from the journal's own totals
 * rather than by counting entries. It keeps no state: the active filter comes in as a prop, and a
 * press hands the next one to `onFilter`.
 */
import { StyleSheet, View } from 'react-native';
import type { ActivityJournal } from '@/api/adminActivity';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FigureTiles } from '@/kit/FigureTile';
import { SectionTitle } from '@/kit/SectionHead';
import { VARIANT_COLORS } from '@/kit/values/status';
import { METRIC_FILTERS, SECTIONS, type Metric } from './journal';

interface Props {
  journal: ActivityJournal;
  filter: Metric | null;
  onFilter: (metric: Metric | null) => void;
}

/**
 * Narrows a counter's key to one that has a filter. `reportsOpen` has none, so its tile can't be
 * pressed.
 */
const isMetric = (key: string): key is Metric => Object.hasOwn(METRIC_FILTERS, key);

/** The period in numbers. Pressing one filters the entries below by what it counts. */
export function Counters({ journal, filter, onFilter }: Props) {
  const { t } = useTranslation('adminActivity');
  return SECTIONS.map(({ title, counters }) => (
    <View key={title} style={styles.section}>
      <SectionTitle title={t(title)} />
      <FigureTiles
        tiles={counters.map((counter) => {
          const { key, icon, tone } = counter;
          const value = counter.value(journal);
          // A tile at 0 can't be pressed or look selected, even if its filter is still active from
          // another day; the clear button in the timeline then removes it. Pressing the selected
          // tile again sends `null`, which also clears the filter.
          const filters = isMetric(key) && value > 0;
          return {
            icon,
            color: VARIANT_COLORS[tone],
            value,
            label: t(`metric.${key}`),
            hint: t('tileHint'),
            selected: filters && filter === key,
            onPress: filters ? () => onFilter(filter === key ? null : key) : undefined,
          };
        })}
      />
    </View>
  ));
}

const styles = StyleSheet.create({ section: { gap: SPACING.sm } });
