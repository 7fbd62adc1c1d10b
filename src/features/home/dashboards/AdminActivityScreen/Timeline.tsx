/*
 * Lists the journal's entries, narrowed by the active filter or cut to a preview, then grouped
 * under their day in Panama. Filter, preview and open entries are all held by the parent, so this
 * component computes what to show from its props and reports presses through callbacks. The order
 * of the entries is taken as it comes: nothing here sorts them.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { JournalItem, JournalPeriod } from '@/api/adminActivity';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation, type TextKey } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Icon } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { letterRoom } from '@/kit/layout/letters';
import { SectionTitle } from '@/kit/SectionHead';
import { humanizeEnum } from '@/kit/values/status';
import { fullDay } from './DateBar';
import { byDay, ICONS, METRIC_FILTERS, WEEK_TIMELINE_PREVIEW, whatOf, whoOf, type Metric } from './journal';

interface Props {
  items: JournalItem[];
  period: JournalPeriod;
  /**
   * With `null` all entries pass.
   */
  filter: Metric | null;
  onClearFilter: () => void;
  /** Whether a long week is shown in full. */
  showsAll: boolean;
  /**
   * Receives the state to change to, not a request to toggle.
   */
  onShowAll: (showsAll: boolean) => void;
  /** The entries that are shown in full, by id. */
  expanded: Record<string, boolean>;
  /**
   * Receives only the id; the parent flips the entry between open and closed.
   */
  onExpand: (id: string) => void;
}

/**
 * The callbacks stay together in `props`, apart from the values used to work out the list.
 */
export function Timeline({ items, period, filter, showsAll, expanded, ...props }: Props) {
  const { t } = useTranslation('adminActivity');
  const isWeek = period === 'week';
  // Only an unfiltered week of more than ten entries is shortened: exactly ten are shown without a
  // button. A filtered week appears in full, so a tile that counts 11 isn't followed by a list of
  // 10.
  const isLong = isWeek && !filter && items.length > WEEK_TIMELINE_PREVIEW;
  const matching = filter ? items.filter(METRIC_FILTERS[filter]) : items;
  // The cut comes before grouping, so it limits entries and not days. With 12 entries, 10 are
  // shown and the button offers all 12; the last visible day may be incomplete until then.
  const shown = isLong && !showsAll ? matching.slice(0, WEEK_TIMELINE_PREVIEW) : matching;

  // Day headings appear only in a week, since the date bar already names a single day. The message
  // for no results covers a filter that matches nothing, for instance one kept from another day.
  return (
    <View style={styles.section}>
      <SectionTitle title={t(isWeek ? 'sections.timelineWeek' : 'sections.timeline')} />
      {filter && (
        <View style={styles.filter}>
          <Text style={styles.filterText}>{t('filteredBy', { label: t(`metric.${filter}`) })}</Text>
          <Button title={t('clearFilter')} icon="x" variant="text" size="small" onPress={props.onClearFilter} />
        </View>
      )}
      {!shown.length && <Text style={styles.details}>{t('noFilterResults')}</Text>}
      {byDay(shown).map(({ key: day, data }) => (
        <View key={day} style={styles.section}>
          {isWeek && (
            <Text role="heading" aria-level={3} style={styles.day}>
              {fullDay(day)}
            </Text>
          )}
          {data.map((item) => (
            <TimelineItem
              key={item.id}
              item={item}
              isOpen={Boolean(expanded[item.id])}
              onPress={() => props.onExpand(item.id)}
            />
          ))}
        </View>
      ))}
      {isLong && (
        <Button
          title={showsAll ? t('showLess') : t('showAll', { count: items.length })}
          variant="text"
          size="small"
          onPress={() => props.onShowAll(!showsAll)}
        />
      )}
    </View>
  );
}

/**
 * One entry, which is a button as a whole. Opening it lifts the limits of two lines for what it is
 * about and one line for whom it concerns; short texts look the same either way. An icon for an
 * unknown type falls back to a clipboard, and its title to a readable form of the type.
 */
function TimelineItem({ item, isOpen, onPress }: { item: JournalItem; isOpen: boolean; onPress: () => void }) {
  const { t } = useTranslation('adminActivity');
  // May be an empty string, as may `who`. The `!!` in front of each turns that into `false`, so
  // the line is left out and no bare string lands inside a View.
  const what = whatOf(item, t);
  const who = whoOf(item);
  return (
    <Pressable
      role="button"
      aria-expanded={isOpen}
      onPress={onPress}
      style={({ pressed }) => [styles.item, pressed && styles.pressed]}
    >
      <IconTile icon={ICONS[item.type] ?? 'clipboard-list'} size={32} />
      <View style={[styles.texts, { flexBasis: letterRoom(100) }]}>
        <Text style={styles.title}>
          {/* The server may know types that are newer than this app. */}
          {t(`activity.${item.type}` as TextKey<'adminActivity'>, { defaultValue: humanizeEnum(item.type) })}
        </Text>
        {!!what && (
          <Text numberOfLines={isOpen ? undefined : 2} style={styles.what}>
            {what}
          </Text>
        )}
        {!!who && (
          <Text numberOfLines={isOpen ? undefined : 1} style={styles.details}>
            {who}
          </Text>
        )}
        {!!item.actorName && <Text style={styles.details}>{item.actorName}</Text>}
      </View>
      <View style={styles.end}>
        <View style={styles.time}>
          <Icon name="clock" size={12} color={COLORS.textTertiary} />
          <Text style={styles.timeText}>{formatTime(item.createdAt)}</Text>
        </View>
        <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={16} color={COLORS.textTertiary} />
      </View>
    </Pressable>
  );
}

/**
 * An item wraps, so its time and arrow can move below the texts when these need the width;
 * `marginLeft: 'auto'` keeps them at the right edge there too.
 */
const styles = StyleSheet.create({
  section: { gap: SPACING.sm },
  filter: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between' },
  filterText: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text, flexShrink: 1 },
  day: { ...TYPOGRAPHY.label, color: COLORS.text, marginTop: SPACING.xs },
  item: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: SPACING.md,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  texts: { flexGrow: 1, gap: 2 },
  title: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.text },
  what: { ...TYPOGRAPHY.bodySm, color: COLORS.gray800 },
  details: TEXTS.tiny,
  end: { alignItems: 'flex-end', justifyContent: 'space-between', marginLeft: 'auto' },
  time: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  timeText: TEXTS.tiny,
});
