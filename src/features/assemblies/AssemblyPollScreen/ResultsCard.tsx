/*
 * Draws one set of results: the verdict or a notice that the count is partial, the turnout, and a
 * bar for each option. `isFinal` alone decides between verdict and notice, so `isApproved` is
 * ignored while the results are partial. The bars are scaled to the leading option, while the
 * figures beside them give the true percentages.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { PollResults } from '@/api/assembly';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatFixed } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { LiveRegion } from '@/kit/LiveRegion';
import { Notice } from '@/kit/Notice';
import { ProgressBar } from '@/kit/ProgressBar';
import { RuleLine } from './RuleLine';

interface Props {
  results: PollResults;
  /** The poll is closed: there is a verdict. */
  isFinal: boolean;
  /** Opens the list of each unit's vote. Left out for those who may not see it. */
  onBreakdown?: () => void;
}

/** A poll's result, or how the votes stand while it is open. */
export function ResultsCard({ results, isFinal, onBreakdown }: Props) {
  const { t } = useTranslation('assemblies');
  const { options = [], totalVotes, totalEligible, totalAliquot, isApproved, majorityRule } = results;
  // The leading option fills its bar: 50% and 25% are drawn as 100 and 50. The 1 prevents a
  // division by zero when nobody has voted, and gives `Math.max` a finite result when there are no
  // options.
  const longest = Math.max(1, ...options.map(({ percentage }) => percentage));
  // The live region is rendered even while it is empty, because screen readers announce a change
  // within a region that already exists more reliably than one that appears together with its
  // text.
  return (
    <Card gap={SPACING.lg}>
      <LiveRegion style={styles.verdict}>
        {isFinal && (
          <>
            <Icon
              name={isApproved ? 'circle-check' : 'circle-x'}
              size={28}
              color={isApproved ? COLORS.success : COLORS.danger}
            />
            <Text style={[styles.verdictText, { color: isApproved ? COLORS.success : COLORS.danger }]}>
              {t(isApproved ? 'poll.approved' : 'poll.rejected')}
            </Text>
          </>
        )}
      </LiveRegion>
      {!isFinal && <Notice tone="warning" icon="chart-column" title={t('poll.partial')} text={t('poll.partialHint')} />}
      <View style={styles.figures}>
        <Text style={styles.figure}>
          {t('poll.votesEligible', { votes: t('poll.votes', { count: totalVotes }), eligible: totalEligible })}
        </Text>
        <Text style={styles.figure}>{t('poll.totalAliquot', { pct: formatFixed(totalAliquot, 2) })}</Text>
      </View>
      {options.map(({ optionId, label, voteCount, percentage }) => {
        // Rounded for the text only; the bar below uses the exact percentage.
        const pct = formatFixed(percentage, 1);
        // Each option is read out as one element with one sentence. The bar is hidden from screen
        // readers, as it would only repeat that.
        return (
          <View key={optionId} accessible aria-label={t('poll.resultA11y', { label, count: voteCount, pct })}>
            <View style={styles.option}>
              <Text style={styles.label}>{label}</Text>
              <Text style={styles.count}>{`${voteCount} (${pct}%)`}</Text>
            </View>
            <View aria-hidden>
              <ProgressBar value={(percentage / longest) * 100} color={colorOf(label)} height={10} label={label} />
            </View>
          </View>
        );
      })}
      {majorityRule && <RuleLine legalReference={majorityRule.legalReference} text={majorityRule.description} />}
      {onBreakdown && (
        <Button title={t('poll.viewBreakdown')} icon="list-checks" variant="outline" fullWidth onPress={onBreakdown} />
      )}
    </Card>
  );
}

/**
 * The colour follows from the wording of the label: "A favor" is green, "En contra" is red, and an
 * option with neither word gets the neutral colour. Case doesn't matter, and "favor" wins if a
 * label has both words.
 */
function colorOf(label: string) {
  const words = label.toLowerCase();
  if (words.includes('favor')) return COLORS.success;
  return words.includes('contra') ? COLORS.danger : COLORS.info;
}

const styles = StyleSheet.create({
  verdict: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  verdictText: { ...TYPOGRAPHY.h3 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: SPACING.lg },
  figure: TEXTS.small,
  option: { flexDirection: 'row', justifyContent: 'space-between', gap: SPACING.md, marginBottom: SPACING.xs },
  label: { ...TEXTS.plain, flex: 1 },
  count: TEXTS.strong,
});
