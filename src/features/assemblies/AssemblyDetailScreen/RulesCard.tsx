/*
 * Puts an assembly's rules into words twice: four short facts that are always in view, and a
 * fuller list that unfolds below them. Both are built from the same `rules` object, so a changed
 * rule has to be worded in both places to stay consistent. Apart from whether the list is open,
 * nothing is kept here.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { AssemblyRules } from '@/api/assembly';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Collapsible } from '@/kit/Collapsible';
import { Facts } from '@/kit/Facts';
import { wordFor } from '../assembly';

/** How this assembly counts quorum and votes, and whether owners may vote by proxy. */
export function RulesCard({ rules }: { rules: AssemblyRules }) {
  const { t } = useTranslation('assemblies');
  // Folded at first; the state is lost when the card unmounts.
  const [open, setOpen] = useState(false);
  const { quorumFirstCall, quorumSecondCall, quorumWaitMinutes, maxProxiesPerPerson } = rules;
  // The quorum type is turned into a word once, as both calls share it and differ in their
  // percentage alone.
  const type = wordFor('quorumType', rules.quorumType);
  // Each flag picks one of two sentences, so a rule that is off is stated too and the list has
  // eight lines whatever the rules are. A maximum of 3 proxies gives the sentence with that
  // number, while 0 or no value gives the one for no maximum. The finished sentences also serve as
  // React keys below, so no two of them may read the same.
  const regulations = [
    t('detail.legalQuorumFirst', { pct: quorumFirstCall, type }),
    t('detail.legalQuorumSecond', { pct: quorumSecondCall, type }),
    t('detail.legalWaitTime', { min: quorumWaitMinutes }),
    t(rules.onlyUpToDateCanVote ? 'detail.legalVoteOnlyUpToDate' : 'detail.legalVoteAll'),
    t(rules.onlyUpToDateCountForQuorum ? 'detail.legalQuorumOnlyUpToDate' : 'detail.legalQuorumAll'),
    t(rules.allowProxies ? 'detail.legalProxiesAllowed' : 'detail.legalProxiesNotAllowed'),
    t(rules.allowExternalProxies ? 'detail.legalExternalAllowed' : 'detail.legalExternalNotAllowed'),
    maxProxiesPerPerson ? t('detail.legalMaxProxies', { max: maxProxiesPerPerson }) : t('detail.legalMaxProxiesNone'),
  ];
  return (
    <Card title={t('detail.rules')}>
      <Facts
        facts={[
          { label: t('detail.quorumFirst'), value: t('detail.quorumOf', { pct: quorumFirstCall, type }) },
          { label: t('detail.quorumSecond'), value: t('detail.quorumOf', { pct: quorumSecondCall, type }) },
          {
            label: t('detail.voting'),
            value: t(rules.onlyUpToDateCanVote ? 'detail.votingOnlyUpToDate' : 'detail.votingAll'),
          },
          {
            label: t('detail.proxies'),
            value: t(rules.allowProxies ? 'detail.proxiesAllowed' : 'detail.proxiesNotAllowed'),
          },
        ]}
      />
      <Collapsible title={t('detail.rulesButton')} icon="scale" open={open} onChange={setOpen}>
        <View style={styles.lines}>
          {regulations.map((line) => (
            <Text key={line} style={styles.line}>{`• ${line}`}</Text>
          ))}
        </View>
      </Collapsible>
    </Card>
  );
}

const styles = StyleSheet.create({
  lines: { gap: SPACING.sm },
  line: TEXTS.small,
});
