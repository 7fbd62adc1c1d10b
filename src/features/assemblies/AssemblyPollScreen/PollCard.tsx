/*
 * Shows what is being voted on: the status as a badge, the title as the page's main heading, then
 * the description and the majority rule where the poll has them. It keeps no state, so a poll that
 * closes changes its badge with the next render.
 */
import { StyleSheet, Text } from 'react-native';
import type { Poll } from '@/api/assembly';
import { TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { getStatusBadge } from '@/kit/values/status';
import { wordFor } from '../assembly';
import { RuleLine } from './RuleLine';

/** The question, and the majority that it needs. */
export function PollCard({ poll }: { poll: Poll }) {
  const { t } = useTranslation('assemblies');
  const { title, description, status, majorityRule: rule } = poll;
  // The `!!` matters for an empty description: React Native would otherwise get a bare string
  // outside a `Text`, which it doesn't allow.
  return (
    <Card gap={12}>
      <Badge {...getStatusBadge('poll', status)} />
      <Heading level={1} style={styles.title}>
        {title}
      </Heading>
      {!!description && <Text style={styles.description}>{description}</Text>}
      {rule && (
        <RuleLine
          legalReference={rule.legalReference}
          text={t('poll.majorityDetail', {
            description: rule.description,
            percentage: rule.percentage,
            basis: wordFor('majorityBasis', rule.basis),
          })}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  title: TYPOGRAPHY.h3,
  description: TEXTS.quiet,
});
