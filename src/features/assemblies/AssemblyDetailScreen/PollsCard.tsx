/*
 * Shows the polls of an assembly as rows, each with a badge, a way in and, at the right time, a
 * button for its next step. `PollsCard` owns the poll actions and gives each row its own busy flag
 * and callbacks, while `PollRow` works out what this person sees from the poll's status and their
 * permission. After a step `onChanged` reloads the page, which brings the new statuses back as
 * props.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Assembly, Poll } from '@/api/assembly';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Chevron } from '@/kit/Icon';
import { getStatusBadge } from '@/kit/values/status';
import { PollStepButton, type PollStepProps } from '../PollStepButton';
import { useAssemblyPermissions } from '../useAssemblyPermissions';
import { usePollSteps } from '../usePollSteps';
import { isInSession } from './detail';

interface Props {
  assembly: Assembly;
  polls: readonly Poll[];
  onOpen: (poll: Poll) => void;
  onAdd: () => void;
  onChanged: () => unknown;
}

/** An assembly's votes: managers prepare, open and close them, owners vote in those that are open. */
export function PollsCard({ assembly, polls, onOpen, onAdd, onChanged }: Props) {
  const { t } = useTranslation('assemblies');
  const { canManage } = useAssemblyPermissions();
  // Shared by all rows; `isBusy` is asked by poll id, so a step on one poll doesn't show as busy
  // on the rest.
  const { run, isBusy } = usePollSteps(assembly._id, { page: 'detail', done: onChanged });
  return (
    <Card title={t('detail.pollsTitle', { count: polls.length })}>
      {!polls.length && <Text style={styles.text}>{t('detail.emptyPolls')}</Text>}
      {polls.map((poll) => (
        <PollRow
          key={poll._id}
          poll={poll}
          canOpen={isInSession(assembly)}
          busy={isBusy(poll._id)}
          onPress={() => onOpen(poll)}
          onStep={(step) => run(step, poll)}
        />
      ))}
      {canManage && <Button title={t('detail.addPoll')} icon="plus" variant="outline" fullWidth onPress={onAdd} />}
    </Card>
  );
}

interface RowProps extends PollStepProps {
  /**
   * Whether the assembly is in session, which is when the step button is offered. It doesn't
   * decide whether the row can be pressed.
   */
  canOpen: boolean;
  onPress: () => void;
}

function PollRow({ poll, canOpen, busy, onStep, onPress }: RowProps) {
  const { t } = useTranslation('assemblies');
  const { canManage } = useAssemblyPermissions();
  const { title, status } = poll;
  // An owner can do nothing with a poll that hasn't opened, so the row loses its button role,
  // press and chevron and says that it opens later. Managers can enter it in that state.
  const isWaiting = status === 'PENDING' && !canManage;
  // The same open poll reads differently by person: an owner sees a call to vote in the success
  // colour, a manager the ordinary status badge.
  const badge =
    status === 'OPEN' && !canManage
      ? { text: t('detail.voteNow'), variant: 'success' as const }
      : getStatusBadge('poll', status);
  // The step button lies outside the pressable, so pressing it doesn't open the poll as well. It
  // is also kept for a poll that is OPEN when `canOpen` is false.
  return (
    <View style={styles.poll}>
      <Pressable
        role={isWaiting ? undefined : 'button'}
        aria-label={[title, badge.text].join(', ')}
        disabled={isWaiting}
        onPress={onPress}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <Text style={styles.title}>{title}</Text>
        {!isWaiting && <Chevron />}
      </Pressable>
      <View style={styles.state}>
        <Badge size="small" {...badge} />
        {isWaiting && <Text style={styles.text}>{t('detail.pollOpensLater')}</Text>}
        {(canOpen || status === 'OPEN') && (
          <PollStepButton page="detail" poll={poll} busy={busy} onStep={onStep} style={styles.end} />
        )}
      </View>
    </View>
  );
}

/**
 * `end` pushes the step button to the right edge by its automatic margin, and `text` may shrink,
 * so a long hint wraps instead of running out of the row.
 */
const styles = StyleSheet.create({
  text: { ...TEXTS.small, flexShrink: 1 },
  poll: {
    gap: SPACING.xs,
    paddingTop: SPACING.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, minHeight: 44 },
  state: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  pressed: { opacity: 0.6 },
  title: { ...TEXTS.strong, flex: 1 },
  end: { marginLeft: 'auto' },
});
