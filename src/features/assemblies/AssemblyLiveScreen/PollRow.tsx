/*
 * Shows a poll as a card with two separate areas to press: the upper one, with title and rule,
 * calls onPress, and the foot holds the status and the button that moves the poll on. The row
 * keeps no state: the poll, the busy flag and both callbacks come from the screen.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Chevron } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { getStatusBadge } from '@/kit/values/status';
import { PollStepButton, type PollStepProps } from '../PollStepButton';

interface Props extends PollStepProps {
  onPress: () => void;
}

/** A poll of the live screen. Managers open and close it here. */
export function PollRow({ poll, busy, onStep, onPress }: Props) {
  const { title, status, majorityRule } = poll;
  // An empty description also falls through to the legal reference, because of || instead of ??.
  // With neither, the line is left out.
  const rule = majorityRule?.description || majorityRule?.legalReference;
  // The step button stands beside the Pressable, not inside it, so that opening or closing a poll
  // does not count as a press on the row as well.
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <Pressable
        role="button"
        aria-label={title}
        onPress={onPress}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <View style={styles.texts}>
          <Text numberOfLines={lineLimit(2)} style={styles.title}>
            {title}
          </Text>
          {!!rule && (
            <Text numberOfLines={lineLimit(2)} style={styles.rule}>
              {rule}
            </Text>
          )}
        </View>
        <Chevron />
      </Pressable>
      <View style={styles.foot}>
        <Badge size="small" {...getStatusBadge('poll', status)} />
        <PollStepButton page="live" poll={poll} busy={busy} onStep={onStep} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 44 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, gap: 2 },
  title: TEXTS.strong,
  rule: TEXTS.small,
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.sm,
  },
});
