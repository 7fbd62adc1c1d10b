/*
 * Sums up one visit for a list, with buttons to answer or delete it. The card keeps no state and
 * sends nothing itself: taps go to the parent through onOpen, onAnswer and onRemove, and answering
 * comes back from there. The buttons stand beside the Pressable that opens the visit, not inside
 * it, so that they do not open it as well and screen readers reach each one separately.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Visit } from '@/api/visits';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatDayTimeLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import type { VisitAnswer } from '@/kit/answerVisit';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { spokenHint } from '@/kit/spokenHint';
import { getStatusBadge, getVisitTypeLabel } from '@/kit/values/status';
import { namesOf } from '../visit';

interface Props {
  visit: Visit;
  onOpen: () => void;
  onAnswer: (action: VisitAnswer) => void;
  /**
   * While true, reject is disabled and accept shows that it is loading, whichever of the two was
   * tapped.
   */
  answering: boolean;
  /** Left out for visits that the person may not delete. */
  onRemove?: () => void;
}

/**
 * How many visitors are listed by name. Of five, two are named and the line below counts the other
 * 3; with two or fewer that line is left out.
 */
const NAMES = 2;

export function VisitCard({ visit, onOpen, onAnswer, answering, onRemove }: Props) {
  const { t } = useTranslation('visits');
  // A visit may come without its visitors; it then counts 0 and lists no names.
  const visitors = visit.visitors ?? [];
  const count = visitors.length;
  const date = formatDayTimeLabel(visit.expectedDate);
  const status = getStatusBadge('visit', visit.status);
  // Built from all visitors, not just those listed on the card. It goes into the spoken texts,
  // where it tells apart buttons that have the same title on each card.
  const names = namesOf(visitors);

  // The aria-label is read in place of the texts inside the Pressable, so the names and the status
  // would go unheard if the hint did not add them.
  return (
    <Card variant="elevated" noPadding>
      <Pressable
        role="button"
        aria-label={t('list.openA11y', { count, date })}
        {...spokenHint([names, status.text].join(', '))}
        onPress={onOpen}
        style={({ pressed }) => [styles.body, pressed && styles.pressed]}
      >
        <View style={styles.badges}>
          <Badge size="small" variant="neutral" text={getVisitTypeLabel(visit.visitType)} />
          <Badge size="small" {...status} />
        </View>
        <Text style={styles.date}>{t('list.visitorsCount', { count })}</Text>
        <Text style={styles.date}>{date}</Text>
        {visitors.slice(0, NAMES).map(({ name }, position) => (
          <Text key={position} style={styles.name}>
            • {name}
          </Text>
        ))}
        {count > NAMES && <Text style={styles.date}>{t('list.moreVisitors', { count: count - NAMES })}</Text>}
        {visit.status === 'CHECKED_IN' && !!visit.checkedInAt && (
          <Text style={styles.arrived}>{t('list.arrived', { date: formatDayTimeLabel(visit.checkedInAt) })}</Text>
        )}
      </Pressable>
      {visit.status === 'AWAITING_VALIDATION' && (
        <View style={styles.answers}>
          <ButtonRow
            buttons={[
              {
                title: t('list.reject'),
                accessibilityLabel: `${t('list.reject')}: ${names}`,
                variant: 'outline',
                disabled: answering,
                onPress: () => onAnswer('reject'),
              },
              {
                title: t('list.accept'),
                accessibilityLabel: `${t('list.accept')}: ${names}`,
                loading: answering,
                // The value is 'approve' although the button's text key says accept; the parent
                // has to compare with this word.
                onPress: () => onAnswer('approve'),
              },
            ]}
          />
        </View>
      )}
      {onRemove && (
        <Button
          title={t('list.delete')}
          accessibilityLabel={t('list.deleteA11y')}
          accessibilityHint={`${names}, ${date}`}
          icon="trash"
          variant="danger"
          size="small"
          onPress={onRemove}
          style={styles.delete}
        />
      )}
    </Card>
  );
}

/**
 * The card is drawn with noPadding and body brings its own, so the touch area and the pressed look
 * reach the card's edges. The negative margin moves the delete button up into the bottom padding
 * of whatever is above it, body or answers.
 */
const styles = StyleSheet.create({
  body: { padding: SPACING.lg, gap: SPACING.xs },
  pressed: { opacity: 0.7 },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm, marginBottom: SPACING.xs },
  date: TEXTS.small,
  name: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.text },
  arrived: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.success },
  answers: { paddingHorizontal: SPACING.lg, paddingBottom: SPACING.lg },
  delete: { alignSelf: 'flex-end', marginTop: -SPACING.md },
});
