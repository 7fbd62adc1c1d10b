/*
 * Shows one run of the history as a card that can be pressed: the protocol's name and category,
 * who ran it, when and for how long, then its status and the number of steps done. The run comes
 * in whole, and what a press does is up to the caller through `onPress`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ProtocolExecution } from '@/api/protocols';
import { fullNameOf } from '@/api/refs';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatDayTimeLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Chevron } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { IconTile } from '@/kit/IconTile';
import { categoryMeta } from '../categories';
import { ExecutionBadge } from '../ExecutionBadge';
import { executionStatusMeta } from '../executionStatus';

export function ExecutionCard({ execution, onPress }: { execution: ProtocolExecution; onPress: () => void }) {
  const { t } = useTranslation('protocols');
  // The default makes a run without a step list count as 0 steps instead of failing at `length`.
  const { status, protocolSnapshot, executedBy, startedAt, durationFormatted, executedSteps = [] } = execution;
  const { name, category } = protocolSnapshot;
  // Color and icon of the tile follow the run's status, whereas the icon beside the category's
  // label follows the protocol's category.
  const { color, icon } = executionStatusMeta(status);
  // Looked up even if the run has no category; the line that uses it is then not drawn.
  const kind = categoryMeta(category);
  return (
    <Card variant="interactive" gap={SPACING.md} onPress={onPress}>
      <View style={styles.row}>
        <IconTile givesWay icon={icon} color={color} size={40} />
        <View style={styles.texts}>
          <CardHead title={name} />
          {!!category && <IconLine icon={kind.icon}>{kind.label}</IconLine>}
        </View>
        <Chevron />
      </View>
      <View style={styles.lines}>
        <IconLine icon="user">{fullNameOf(executedBy)}</IconLine>
        <IconLine icon="clock">{formatDayTimeLabel(startedAt)}</IconLine>
        {!!durationFormatted && (
          <IconLine icon="timer" tone="accent">
            {t('history.duration', { value: durationFormatted })}
          </IconLine>
        )}
      </View>
      <View style={styles.foot}>
        <ExecutionBadge status={status} />
        <Text style={styles.count}>{t('history.stepsExecuted', { count: executedSteps.length })}</Text>
      </View>
    </Card>
  );
}

/**
 * The foot wraps, so with a long status or large letters the step count moves below the badge
 * instead of being squeezed.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  texts: { flex: 1, gap: 2 },
  lines: { gap: SPACING.xs },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.sm,
    paddingTop: SPACING.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  count: TEXTS.small,
});
