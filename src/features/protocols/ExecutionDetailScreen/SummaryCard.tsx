/*
 * Sums up a run in one card: a head with the protocol's name and the run's status, then the facts,
 * then the closing remarks. Everything comes from the `execution` it is given; it loads nothing
 * and keeps no state.
 */
import { StyleSheet, View } from 'react-native';
import type { ProtocolExecution } from '@/api/protocols';
import { fullNameOf } from '@/api/refs';
import { SPACING } from '@/config/theme';
import { formatFullMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Divider } from '@/kit/Divider';
import { Facts } from '@/kit/Facts';
import { Heading } from '@/kit/Heading';
import { IconTile } from '@/kit/IconTile';
import { Notice } from '@/kit/Notice';
import { ExecutionBadge } from '../ExecutionBadge';
import { executionStatusMeta } from '../executionStatus';

/** Which protocol it was, who ran it and when, and how it ended. */
export function SummaryCard({ execution }: { execution: ProtocolExecution }) {
  const { t } = useTranslation('protocols');
  // The abort reason and the final notes each appear only if they hold text, independently of the
  // status. The duration is passed to `Facts` as it is, even when the run has none.
  const { status, protocolSnapshot, executedBy, startedAt, durationFormatted, abortReason, finalNotes } = execution;
  // `ExecutionBadge` looks up the same status in the same place, so the tile and the badge change
  // together.
  const { color, icon } = executionStatusMeta(status);
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <View style={styles.head}>
        <IconTile icon={icon} color={color} size={56} />
        <View style={styles.texts}>
          <Heading>{protocolSnapshot.name}</Heading>
          <ExecutionBadge status={status} />
        </View>
      </View>
      <Divider />
      <Facts
        facts={[
          { icon: 'user', label: t('executionDetail.executedBy'), value: fullNameOf(executedBy) },
          { icon: 'calendar', label: t('executionDetail.dateLabel'), value: formatFullMoment(startedAt) },
          { icon: 'clock', label: t('executionDetail.durationLabel'), value: durationFormatted },
        ]}
      />
      {!!abortReason && <Notice tone="danger" title={t('executionDetail.abortReasonLabel')} text={abortReason} />}
      {!!finalNotes && <Notice tone="neutral" title={t('executionDetail.finalNotesLabel')} text={finalNotes} />}
    </Card>
  );
}

/**
 * The texts take the width that the tile of 56 leaves, so a long name wraps beside it instead of
 * pushing it away.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  texts: { flex: 1, gap: SPACING.xs },
});
