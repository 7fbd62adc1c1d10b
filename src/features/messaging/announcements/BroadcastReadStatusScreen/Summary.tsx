/*
 * Turns the read status into figures and a progress bar, and sends the reminder to those who
 * haven't read yet. The status belongs to the parent; after a reminder only its time is handed
 * back through `onReminded`, and the parent feeds it in again as part of `status`.
 */
import { StyleSheet, Text } from 'react-native';
import { broadcastsAPI, type ReadStatus } from '@/api/broadcasts';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { formatRelative } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { FigureRow } from '@/kit/Figures';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { ProgressBar } from '@/kit/ProgressBar';
import { readPercentage, readRateColor } from '../rules';
import { refusalOr } from '../sending';

interface Props {
  messageId: string;
  status: ReadStatus;
  onReminded: (lastReminderAt?: string) => void;
}

/** How many have read an announcement, and the button that reminds the others. */
export function Summary({ messageId, status, onReminded }: Props) {
  const { t } = useTranslation('broadcasts');
  const { total = 0, read = 0, canRemind, lastReminderAt } = status;
  // With a total of 40 and 25 read, 15 are unread; this number is also the one named in the
  // question and on the button.
  const unread = total - read;
  const reach = readPercentage(read, total);
  const color = readRateColor(reach);

  const remind = useAction(
    () =>
      broadcastsAPI.remindUnread(messageId).catch(
        afterLostAnswer(async () => {
          // When the answer to the request was lost, the current status is fetched to find out
          // whether the reminder went out.
          const now = await broadcastsAPI.getRecipients(messageId);
          // `lastReminderAt` is still the time known before sending, so a different one now means
          // a new reminder. The number reminded is then worked out as total minus read.
          const wentOut = now.lastReminderAt && now.lastReminderAt !== lastReminderAt;
          return wentOut && { reminded: now.total - now.read, lastReminderAt: now.lastReminderAt };
        }),
      ),
    {
      ask: () => ({
        title: t('readStatus.remindConfirmTitle'),
        message: t('readStatus.remindConfirmMessage', { count: unread }),
        confirmText: t('readStatus.remindConfirm'),
      }),
      success: ({ reminded }) => t('readStatus.remindSent', { count: reminded }),
      failure: refusalOr(t('readStatus.remindError')),
      // Updates the line about the last reminder without loading the recipients again.
      done: (answer) => onReminded(answer.lastReminderAt),
    },
  );

  return (
    <Card gap={SPACING.lg}>
      <FigureRow
        parted
        figures={[
          { label: t('readStatus.summaryRead'), value: read },
          { label: t('readStatus.summaryUnread'), value: unread },
          { label: t('readStatus.summaryReach'), value: `${reach}%`, color },
        ]}
      />
      <ProgressBar value={reach} color={color} label={t('readStatus.summaryReach')} />
      {canRemind && unread > 0 && (
        <Button
          title={t('readStatus.remind', { count: unread })}
          icon="bell"
          variant="secondary"
          size="small"
          fullWidth
          loading={remind.busy}
          onPress={remind.run}
        />
      )}
      {!!lastReminderAt && (
        <Text style={styles.last}>{t('readStatus.lastReminder', { time: formatRelative(lastReminderAt) })}</Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  last: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary, textAlign: 'center' },
});
