/*
 * Shows when a round started and ended, with a row for each time that is known.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { PatrolRound } from '@/api/patrol';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';

export function Timeline({ round: { startedAt, completedAt } }: { round: PatrolRound }) {
  const { t } = useTranslation('patrol');
  // The order here is the order on screen. A round without completedAt shows the start alone.
  const rows = [
    { label: t('detail.roundStart'), time: startedAt, color: COLORS.accent },
    { label: t('detail.roundEnd'), time: completedAt, color: COLORS.success },
  ];
  // The double negation gives false for a missing time, which React skips; a bare empty string
  // could end up as text outside a Text, which React Native doesn't allow.
  return (
    <Card title={t('detail.timeline')}>
      {rows.map(
        ({ label, time, color }) =>
          !!time && (
            <View key={label} style={styles.row}>
              <View style={[styles.dot, { backgroundColor: color }]} />
              <Text style={styles.label}>{label}</Text>
              <Text style={styles.time}>{formatTime(time)}</Text>
            </View>
          ),
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  dot: { width: 10, height: 10, borderRadius: 5 },
  label: { ...TEXTS.plain, flex: 1 },
  time: TEXTS.quiet,
});
