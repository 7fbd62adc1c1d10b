/*
 * Shows one visit in the log of a day: the first visitor, the place, the status, the kind of
 * visit, the plate and a time, with a line for each visitor when there are several. All times go
 * through one helper, which compares the moment's day in Panama with the log's day; that is why
 * the day is handed down to the visitors' lines as well. The card changes nothing itself and
 * leaves a press to its parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import { recordOf } from '@/api/refs';
import type { Visit, Visitor } from '@/api/visits';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatDayTimeLabel, formatTime, panamaDateKey } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Chevron, Icon } from '@/kit/Icon';
import { letterRoom } from '@/kit/layout/letters';
import { getStatusBadge, getVisitTypeLabel } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';

/** In the log of a day, the time alone is enough for what happens on that day. */
const timeIn = (day: string, moment: string) =>
  panamaDateKey(moment) === day ? formatTime(moment) : formatDayTimeLabel(moment);

interface Props {
  visit: Visit;
  /** The log's day. It may not be the visit's: after midnight, today's log also has visits expected late yesterday. */
  day: string;
  /**
   * Called without arguments; the parent binds the visit to it.
   */
  onPress: () => void;
}

export function VisitLogCard({ visit, day, onPress }: Props) {
  const { t } = useTranslation('security');
  const visitors = visit.visitors ?? [];
  // An empty name falls back like a missing one. The names of further visitors aren't tried, so a
  // nameless first visitor gives the default even if the second has a name.
  const name = visitors[0]?.name || t('common.defaultVisitor');
  const unit = recordOf(visit.unitId);
  // The administration is settled first, so such a visit shows no unit even if it has one.
  // Otherwise the fallback stands in for a unit that can't be put into words.
  const place = visit.forAdministration
    ? t('visitLog.forAdministration')
    : formatUnit(unit) || t('visitLog.unitFallback');
  // The status of the visit decides, not the visitors' own arrivals. With one of two visitors
  // arrived and the visit still PENDING, the card keeps its clock while that visitor's line has
  // the check mark.
  const entered = visit.status === 'CHECKED_IN';
  // The entry time needs both the status and the moment; if either is missing, the expected time
  // is shown. In today's log, a visit expected at 23:30 yesterday gets a label with its day, since
  // its day differs from the log's.
  const time =
    entered && visit.checkedInAt
      ? t('visitLog.entryTime', { time: timeIn(day, visit.checkedInAt) })
      : timeIn(day, visit.expectedDate);
  const status = getStatusBadge('visit', visit.status);

  // Three visitors give the first name followed by +2. The card's label speaks just the name, so
  // status, place and time are put into the hint.
  return (
    <Card
      variant="interactive"
      onPress={onPress}
      accessibilityLabel={t('visitLog.openA11y', { name })}
      accessibilityHint={[status.text, place, time].join(', ')}
      gap={SPACING.sm}
    >
      <View style={styles.row}>
        <CardHead title={visitors.length > 1 ? `${name} +${visitors.length - 1}` : name} subtitle={place}>
          {!!visit.frequentVisitorId && <Badge text={t('visitLog.frequentBadge')} variant="accent" size="small" />}
          <Badge {...status} size="small" />
        </CardHead>
        <Chevron />
      </View>

      <View style={[styles.row, styles.wraps]}>
        <Text style={[styles.text, styles.who, { flexBasis: letterRoom(110) }]}>
          {[getVisitTypeLabel(visit.visitType) || visit.visitType, visit.plate].filter(Boolean).join(' · ')}
        </Text>
        <View style={styles.row}>
          <Mark done={entered} />
          <Text style={styles.text}>{time}</Text>
        </View>
      </View>

      {visitors.length > 1 && (
        <View style={styles.visitors}>
          {visitors.map((visitor, position) => (
            <VisitorLine key={position} visitor={visitor} day={day} />
          ))}
        </View>
      )}
      {!!visit.note && (
        <Text style={[styles.text, styles.note]} numberOfLines={3}>
          {t('visitLog.note', { note: visit.note })}
        </Text>
      )}
    </Card>
  );
}

/**
 * The lines are keyed by position, as visitors are shown in the order they come in and a name may
 * occur twice.
 */
function VisitorLine({ visitor, day }: { visitor: Visitor; day: string }) {
  const { name, plate, arrived, arrivedAt } = visitor;
  const { t } = useTranslation('security');
  // Worked out in any case but shown only for a visitor who has arrived. An arrival without a
  // moment is told without a time.
  const arrival = arrivedAt ? t('visitLog.arrivedAt', { time: timeIn(day, arrivedAt) }) : t('visitLog.arrived');
  return (
    <View style={styles.row}>
      <Mark done={arrived} />
      <Text style={[styles.text, styles.grow]}>{plate ? `${name} · ${t('visitLog.plateShort')} ${plate}` : name}</Text>
      <Text style={[styles.text, arrived && styles.arrived]}>{arrived ? arrival : t('visitLog.pending')}</Text>
    </View>
  );
}

/**
 * Serves the visit as well as its visitors. A missing value draws the clock, like false.
 */
const Mark = ({ done }: { done?: boolean }) => (
  <Icon name={done ? 'circle-check' : 'clock'} size={16} color={done ? COLORS.success : COLORS.textSecondary} />
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  wraps: { flexWrap: 'wrap' },
  grow: { flex: 1 },
  // Without `flexShrink`: with it, phones take the basis of a row's only flexible part for 0, and the row never wraps.
  who: { flexGrow: 1 },
  text: TEXTS.small,
  visitors: { gap: SPACING.xs, paddingTop: SPACING.sm, borderTopWidth: 1, borderTopColor: COLORS.borderLight },
  arrived: { color: COLORS.successLight },
  note: { fontStyle: 'italic' },
});
