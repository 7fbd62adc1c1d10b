/*
 * Shows one uploaded month as a card: a head that opens it, its figures, and two buttons that
 * notify all the owners or only the debtors. The caller decides on the buttons by passing
 * `notices` or not; the card itself only asks it what is busy and tells it what to send. When
 * notices went out is shown in either case.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { AccountStatement } from '@/api/accountStatement';
import { recordOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency, formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { Chevron } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import type { Audience, useNotices } from './useNotices';

interface Props {
  statement: AccountStatement;
  onOpen: () => void;
  /** Left out for the board, which sends none. */
  notices?: ReturnType<typeof useNotices>;
}

/** An uploaded month: what is owed in all, and when the owners were notified. */
export function StatementCard({ statement, onOpen, notices }: Props) {
  const { t } = useTranslation('adminOps');
  // The upload date and the uploader's first name are filtered before they are joined, so a
  // missing name leaves no loose separator behind the date.
  const { _id, periodLabel, uploadDate, grandTotal, totalUnitsWithDebt, totalUnitsUnmatched = 0 } = statement;
  const { notifiedAllAt, notifiedDebtorsAt } = statement;
  // Holds a text for each notice that has gone out, none, one or two. Joining an empty list gives
  // an empty text, which lets the "not sent" text take over at the foot of the card.
  const told = [
    notifiedAllAt && t('statements.list.notify.allSentAt', { date: formatDate(notifiedAllAt) }),
    notifiedDebtorsAt && t('statements.list.notify.debtorsSentAt', { date: formatDate(notifiedDebtorsAt) }),
  ].filter(Boolean);
  // What both buttons share. The key has to be put together just as `useNotices` does it: for id
  // 'abc', 'abc:ALL' makes only that card's first button spin. `notices.busy`, in contrast,
  // disables both buttons, and on all cards that were given the same `notices`.
  const button = (audience: Audience) => ({
    size: 'small' as const,
    loading: notices?.isBusy(`${_id}:${audience}`),
    // The buttons are drawn only if `notices` is there, so `?.` just satisfies the type here.
    // `void` marks that nobody waits for the sending.
    onPress: () => void notices?.run(statement, audience),
  });
  // Only the head is pressable, not the whole card, so that a press on a notify button doesn't
  // open the month as well. The debtors' button is also disabled when no unit has a debt, as there
  // would be nobody to notify.
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <Pressable
        role="button"
        aria-label={t('statements.list.openA11y', { period: periodLabel })}
        onPress={onOpen}
        style={({ pressed }) => [styles.head, pressed && styles.pressed]}
      >
        <IconTile icon="file-spreadsheet" size={40} />
        <View style={styles.texts}>
          <Text style={styles.title}>{periodLabel}</Text>
          <Text style={styles.soft}>
            {[formatDate(uploadDate), recordOf(statement.uploadedBy)?.firstName].filter(Boolean).join(' · ')}
          </Text>
        </View>
        <Chevron />
      </Pressable>
      <View style={styles.figures}>
        <Text style={styles.amount}>{formatCurrency(grandTotal)}</Text>
        <Text style={styles.soft}>{t('statements.list.units', { count: totalUnitsWithDebt })}</Text>
        {totalUnitsUnmatched > 0 && (
          <Badge variant="warning" size="small" text={t('statements.list.unmatched', { count: totalUnitsUnmatched })} />
        )}
      </View>
      {notices && (
        <ButtonRow
          buttons={[
            {
              ...button('ALL'),
              title: t('statements.list.notify.all'),
              variant: 'outline',
              disabled: notices.busy,
            },
            {
              ...button('DEBTORS'),
              title: t('statements.list.notify.debtors'),
              disabled: notices.busy || !totalUnitsWithDebt,
            },
          ]}
        />
      )}
      <Text style={styles.soft}>{told.join(' · ') || t('statements.list.notify.notSent')}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 44 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1 },
  title: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.bold, color: COLORS.text },
  soft: TEXTS.small,
  figures: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.lg, rowGap: SPACING.sm },
  amount: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.text },
});
