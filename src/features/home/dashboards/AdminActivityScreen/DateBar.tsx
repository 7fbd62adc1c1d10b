/*
 * Shows which day or week is on screen, with arrows to step back and forward and the number of
 * activities below. It only reports steps of 1 or -1; the screen decides whether a step means one
 * day or seven. The text sits in a live region because it changes in place after a press.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { ActivityJournal, JournalPeriod } from '@/api/adminActivity';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { capital, formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { IconButton } from '@/kit/IconButton';
import { LiveRegion } from '@/kit/LiveRegion';
import type { Loadable } from '@/kit/loading/useAsyncData';

/** As a heading: "Martes, 29 de diciembre". */
export const fullDay = (day: string) => capital(formatDate(day, { weekday: 'long', day: 'numeric', month: 'long' }));
const shortDay = (day: string) => formatDate(day, { day: 'numeric', month: 'short' });

interface Props {
  period: JournalPeriod;
  day: string;
  today: string;
  /**
   * Holds the journal once there is one, which may coexist with `loading` during a later load; the
   * spinner then replaces the total.
   */
  load: Loadable<ActivityJournal | undefined>;
  onMove: (steps: 1 | -1) => void;
}

export function DateBar({ period, day, today, load: { data: journal, loading }, onMove }: Props) {
  const { t } = useTranslation('adminActivity');
  const isWeek = period === 'week';
  // Date keys such as 2026-03-09 sort as text in date order, so plain comparison works. A week
  // from 2026-03-09 to 2026-03-15 is current if today is 2026-03-11, and the forward arrow is then
  // disabled. Without a journal the chosen day decides.
  const isCurrent = isWeek && journal ? journal.fromKey <= today && today <= journal.toKey : day === today;

  // In week view the label stays empty until a week's journal is there. A day's journal doesn't
  // qualify, as its range would be wrong for a week.
  const label = () => {
    if (!isWeek) return day === today ? t('today') : fullDay(day);
    // Only the server knows on which day a week begins.
    return journal?.period === 'week' ? `${shortDay(journal.fromKey)} – ${shortDay(journal.toKey)}` : '';
  };

  return (
    <View style={styles.bar}>
      <IconButton
        icon="chevron-left"
        accessibilityLabel={t(isWeek ? 'prevWeek' : 'prevDay')}
        onPress={() => onMove(-1)}
      />
      <LiveRegion style={styles.middle}>
        <Text style={styles.day}>{label()}</Text>
        <View style={styles.below}>
          {journal && loading ? (
            <ActivityIndicator size={14} color={COLORS.accent} />
          ) : (
            journal && <Text style={styles.total}>{t('totalActivities', { count: journal.total ?? 0 })}</Text>
          )}
        </View>
      </LiveRegion>
      <IconButton
        icon="chevron-right"
        accessibilityLabel={t(isWeek ? 'nextWeek' : 'nextDay')}
        disabled={isCurrent}
        onPress={() => onMove(1)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  middle: { flex: 1, alignItems: 'center' },
  day: { ...TEXTS.strong, minHeight: 22, textAlign: 'center' },
  below: { minHeight: 20, justifyContent: 'center' },
  total: TEXTS.small,
});
