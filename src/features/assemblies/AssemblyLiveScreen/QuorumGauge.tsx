/*
 * Shows the quorum as a card: a verdict, a bar with a mark at the required share, the count that
 * matters for this assembly, and the counts by owners, units and aliquot. The type of quorum picks
 * which of the three measures fills the bar, while the verdict comes straight from hasQuorum.
 * Nothing is kept here, so a new quorum object redraws the whole card.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Quorum } from '@/api/assembly';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatFixed } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { ProgressBar } from '@/kit/ProgressBar';

/**
 * Translates the server's type of quorum into the field of Quorum that holds its count.
 */
const MEASURES = { ALIQUOT: 'byAliquot', UNITS: 'byUnits', OWNERS: 'byOwners' } as const;

/** How many are present, and whether that is a quorum: the server decides, since rules differ between assemblies. */
export function QuorumGauge({ quorum }: { quorum: Quorum }) {
  const { t } = useTranslation('assemblies');
  const { quorumType, byOwners, byUnits, byAliquot, required, hasQuorum } = quorum;
  // With 'UNITS', the figures are those of byUnits. A type that MEASURES does not know gives
  // undefined, and the owners' count is used instead of failing.
  const { present, total, percentage } = quorum[MEASURES[quorumType] ?? 'byOwners'];
  // Capped for the text: 104.2 is written as 100 with one decimal.
  const pct = formatFixed(Math.min(percentage, 100), 1);
  // Not worked out from percentage and required: with 60 present, 50 required and hasQuorum false,
  // the verdict is still the red one.
  const color = hasQuorum ? COLORS.success : COLORS.danger;
  // Reads all three measures whatever the type is, so a quorum that lacks one would throw here.
  // That is why readQuorum in live.ts drops such a quorum when an event brings it.
  const counts = [
    { label: t('live.breakdownOwners'), value: `${byOwners.present}/${byOwners.total}` },
    { label: t('live.breakdownUnits'), value: `${byUnits.present}/${byUnits.total}` },
    { label: t('live.breakdownAliquot'), value: `${formatFixed(byAliquot.percentage, 1)}%` },
  ];
  // The card's label already tells the percentage and the required share, so the bar is hidden
  // from screen readers. The mark is drawn strictly between 0 and 100, as at either end it would
  // merely sit on the bar's edge.
  return (
    <Card gap={SPACING.md} accessibilityLabel={t('live.quorumA11y', { pct, required })}>
      <View style={styles.row}>
        <Text style={styles.title}>{t('live.quorumTitle')}</Text>
        <View style={[styles.verdict, { backgroundColor: withAlpha(color, 0.12) }]}>
          <Icon name={hasQuorum ? 'circle-check' : 'circle-x'} size={16} color={color} />
          <Text style={[styles.verdictText, { color }]}>
            {t(hasQuorum ? 'live.quorumReached' : 'live.quorumNotReached')}
          </Text>
        </View>
      </View>
      <View aria-hidden>
        <ProgressBar value={percentage} height={12} label={t('live.quorumTitle')} />
        {required > 0 && required < 100 && <View style={[styles.marker, { left: `${required}%` }]} />}
      </View>
      <View style={styles.row}>
        <Text style={styles.strong}>{`${present} / ${total} (${pct}%)`}</Text>
        <Text style={styles.text}>{t('live.quorumRequired', { pct: required })}</Text>
      </View>
      <View style={styles.counts}>
        {counts.map(({ label, value }) => (
          <View key={label} style={styles.count}>
            <Text style={styles.strong}>{value}</Text>
            <Text style={styles.text}>{label}</Text>
          </View>
        ))}
      </View>
    </Card>
  );
}

/**
 * The marker is 2 wide and shifted by -1, so that its middle lies on the required share. It stands
 * out by 3 above and below the bar.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.sm,
  },
  title: { ...TYPOGRAPHY.h4, color: COLORS.text },
  verdict: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingVertical: SPACING.xs,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.full,
  },
  verdictText: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold },
  marker: { position: 'absolute', top: -3, bottom: -3, width: 2, marginLeft: -1, backgroundColor: COLORS.text },
  strong: TEXTS.strong,
  text: TEXTS.small,
  counts: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: SPACING.md,
    paddingTop: SPACING.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  count: { flexGrow: 1, alignItems: 'center' },
});
