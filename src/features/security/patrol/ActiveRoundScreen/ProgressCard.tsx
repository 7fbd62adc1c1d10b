import { StyleSheet, Text, View } from 'react-native';
import type { PatrolRound } from '../../../../api/patrol';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Card } from '../../../../kit/Card';
import { Heading } from '../../../../kit/Heading';
import { IconLine } from '../../../../kit/IconLine';
import { letterRoom } from '../../../../kit/letters';
import { ProgressBar } from '../../../../kit/ProgressBar';
import { countsOf, durationOf } from '../round';

export function ProgressCard({ round }: { round: PatrolRound }) {
  const { t } = useTranslation('patrol');
  const { scanned, total, incidents } = countsOf(round);
  const percentage = round.completionPercentage ?? 0;
  const figures = [
    { label: t('active.scanned'), value: scanned, color: COLORS.success },
    { label: t('active.pending'), value: Math.max(0, total - scanned), color: COLORS.text },
    { label: t('active.incidents'), value: incidents, color: incidents ? COLORS.warning : COLORS.text },
  ];
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Heading>{t('active.roundProgress')}</Heading>
          <IconLine icon="clock">{durationOf(round)}</IconLine>
        </View>
        <Text aria-label={t('active.percentA11y', { n: percentage })} style={styles.percentage}>
          {percentage}%
        </Text>
      </View>
      <ProgressBar value={percentage} label={t('active.roundProgress')} />
      <View style={[styles.row, styles.figures]}>
        {figures.map(({ label, value, color }) => (
          <View
            key={label}
            accessible
            aria-label={`${label}: ${value}`}
            style={[styles.figure, { flexBasis: letterRoom(72) }]}
          >
            <Text style={[styles.value, { color }]}>{value}</Text>
            <Text style={styles.label}>{label}</Text>
          </View>
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.sm },
  texts: { flex: 1, gap: SPACING.xs },
  percentage: { ...TYPOGRAPHY.h2, fontFamily: FONTS.bold, color: COLORS.accent },
  figures: { flexWrap: 'wrap' },
  figure: { flexGrow: 1, alignItems: 'center' },
  value: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold },
  label: { ...TYPOGRAPHY.caption, letterSpacing: 0, color: COLORS.textSecondary, textAlign: 'center' },
});
