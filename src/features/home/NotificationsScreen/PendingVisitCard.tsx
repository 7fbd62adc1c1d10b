/*
 * Shows one visit that waits at the gate, with a button to reject and one to approve it. The card
 * sends nothing itself: a press passes the chosen answer to onAnswer, and the parent reports
 * progress back through busy and isRunning. Visits may come without visitors, document or plate,
 * so names and details are built to cope with gaps.
 */
import { StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { Visit } from '@/api/visits';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatRelative } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import type { VisitAnswer } from '@/kit/answerVisit';
import type { ButtonProps } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import type { IconName } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { IconTile } from '@/kit/IconTile';
import { getVisitTypeLabel } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';

/**
 * Gives an empty string if there is no visitor or no name. The screen uses it too, and takes the
 * empty result as the sign to choose wording without a name.
 */
export const visitorName = ({ visitors }: Visit) => visitors?.[0]?.name ?? '';

interface Props {
  visit: Visit;
  /** While an answer to any visit is being sent. */
  busy: boolean;
  /**
   * Tells whether this very answer to this visit is under way, whereas busy covers all the cards.
   */
  isRunning: (answer: VisitAnswer) => boolean;
  onAnswer: (answer: VisitAnswer) => void;
}

/** A visitor at the gate whom the person can let in or turn away. */
export function PendingVisitCard({ visit, busy, isRunning, onAnswer }: Props) {
  const { t } = useTranslation('notifications');
  const name = visitorName(visit);
  // The first visitor is named, the rest are only counted: three visitors give 2. An empty list
  // gives -1, which the check for more than 0 below keeps off the card.
  const others = (visit.visitors?.length ?? 0) - 1;
  const registeredBy = fullNameOf(visit.createdBy);
  const document = visit.visitors?.[0]?.document;

  // The icon doubles as the React key of its line, so no two details may share one.
  const details: [IconName, string | false | undefined][] = [
    ['map-pin', visit.forAdministration ? t('pending.forAdministration') : formatUnit(visit.unitId)],
    ['car', visit.plate && t('pending.plate', { plate: visit.plate })],
    ['id-card', document && t('pending.document', { document })],
    [
      'clock',
      [formatRelative(visit.createdAt), registeredBy && t('pending.registeredBy', { name: registeredBy })]
        .filter(Boolean)
        .join(' · '),
    ],
  ];
  // While an answer is being sent both buttons are disabled, but only the one that was pressed
  // shows progress. The visitor's name in the spoken label tells apart the equal buttons of
  // several cards.
  const button = (answer: VisitAnswer, title: string): ButtonProps => ({
    title,
    variant: answer === 'approve' ? 'primary' : 'outline',
    accessibilityLabel: name ? `${title}: ${name}` : title,
    loading: isRunning(answer),
    disabled: busy,
    onPress: () => onAnswer(answer),
  });

  return (
    <Card variant="elevated" gap={SPACING.sm}>
      <View style={styles.head}>
        <IconTile givesWay icon="user" color={COLORS.warning} size={44} round />
        <View style={styles.texts}>
          {!!name && <Text style={styles.name}>{name}</Text>}
          <Text style={styles.type}>{getVisitTypeLabel(visit.visitType)}</Text>
          {others > 0 && <Text style={styles.type}>{t('moreVisitors', { count: others })}</Text>}
        </View>
      </View>
      {details.map(([icon, text]) => (
        <IconLine key={icon} icon={icon}>
          {text}
        </IconLine>
      ))}
      <View style={styles.buttons}>
        <ButtonRow buttons={[button('reject', t('actions.reject')), button('approve', t('actions.approve'))]} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  texts: { flex: 1 },
  name: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.text },
  type: TEXTS.small,
  buttons: { marginTop: SPACING.sm },
});
