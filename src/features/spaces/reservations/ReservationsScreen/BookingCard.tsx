/*
 * Draws one entry of the person's list: a pressable body that opens it, and below that a foot with
 * the area's manuals and the actions the rules allow. The entry may be a booking of their own or a
 * class of a neighbour that they joined, and two small components turn that difference into the
 * line on its kind and the line on its participants. Nothing is changed here; each press goes to a
 * callback of the parent.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatDayLabel, formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Chevron } from '@/kit/Icon';
import { letterRoom } from '@/kit/layout/letters';
import { spokenHint } from '@/kit/spokenHint';
import { getStatusBadge } from '@/kit/values/status';
import { SpaceIcon } from '../../areas/SpaceIcon';
import { SpaceManuals } from '../../areas/SpaceManuals';
import {
  canCancel,
  canEditParticipants,
  getDisplayStatus,
  getPhase,
  isShared,
  spaceOf,
  type ReservationEntry,
} from '../rules';

interface Props {
  /**
   * For a joined class the area holds just a name and an icon, so code that reads its capacity or
   * manuals must cope with their absence.
   */
  entry: ReservationEntry;
  onOpen: () => void;
  onCancel: () => void;
  onEditParticipants: () => void;
}

/** One of the person's own bookings, and what they can do with it. */
export function BookingCard({ entry, onOpen, onCancel, onEditParticipants }: Props) {
  const { t } = useTranslation('reservations');
  const { startTime, endTime, status } = entry;
  const space = spaceOf(entry);
  const name = space?.name || t('list.spaceUnavailable');
  const badge = getStatusBadge('reservation', getDisplayStatus(entry));
  const day = formatDayLabel(startTime) || t('list.dateUnavailable');
  // Without a start this stays empty, and the time is left out of both the card and its spoken
  // label.
  const time = startTime && `${formatTime(startTime)} – ${formatTime(endTime)}`;
  // A request that nobody has approved yet isn't called under way, even if its time has come.
  const isUnderWay = getPhase(entry) === 'inProgress' && status !== 'PENDING';

  // Actions that the rules forbid become `false` and are filtered out, so an empty list means
  // there is nothing to do. The titles serve as React keys below and so must differ from each
  // other.
  const actions = [
    canEditParticipants(entry) && {
      title: t('list.actionParticipants'),
      variant: 'outline' as const,
      onPress: onEditParticipants,
    },
    canCancel(entry) && {
      title: t(status === 'PENDING' ? 'list.actionWithdraw' : 'list.actionCancel'),
      variant: 'danger' as const,
      onPress: onCancel,
    },
  ].filter((action) => !!action);

  // The foot lies outside the pressable body, so that its buttons aren't nested in another button
  // and a press on them doesn't also open the booking. With neither manuals nor actions it is left
  // out, padding included. The name and day in each button's spoken label tell apart the same
  // action on different cards.
  return (
    <Card variant="elevated" noPadding>
      <Pressable
        role="button"
        aria-label={[name, badge.text, day, time].filter(Boolean).join(', ')}
        {...spokenHint(t('list.openDetailHint'))}
        onPress={onOpen}
        style={({ pressed }) => [styles.body, pressed && styles.pressed]}
      >
        <View style={styles.head}>
          <SpaceIcon name={space?.icon} color={COLORS.accent} style={styles.icon} />
          <CardHead title={name} lines={2}>
            <Badge size="small" {...badge} />
          </CardHead>
          <Chevron />
        </View>
        <KindLine entry={entry} />
        <Text style={styles.day}>{day}</Text>
        {!!time && <Text style={styles.text}>{time}</Text>}
        <ParticipantsLine entry={entry} />
        {isUnderWay && <Text style={styles.text}>{t('list.inProgressNote')}</Text>}
      </Pressable>
      {(!!space?.manuals?.length || actions.length > 0) && (
        <View style={styles.foot}>
          <SpaceManuals manuals={space?.manuals} compact />
          {actions.length > 0 && (
            <View style={styles.actions}>
              {actions.map((action) => (
                <Button
                  key={action.title}
                  {...action}
                  accessibilityLabel={`${action.title}: ${name}, ${day}`}
                  size="small"
                  style={action.variant === 'danger' && styles.cancel}
                />
              ))}
            </View>
          )}
        </View>
      )}
    </Card>
  );
}

/** Whether it is a class, and which; or a slot that others may share. */
function KindLine({ entry }: { entry: ReservationEntry }) {
  const { t } = useTranslation('reservations');
  const { __enrolledClass, isOpenEvent, eventTitle, event } = entry;
  // A joined class also has `isOpenEvent` set, so `__enrolledClass` has to pick the wording first;
  // otherwise a class would read like any other event.
  const kind = __enrolledClass || isOpenEvent ? t(__enrolledClass ? 'list.enrolledClass' : 'list.typeEvent') : null;
  // A class titled "Yoga" reads as its kind, a colon and "Yoga"; with neither title nor
  // description the kind stands alone, without the colon. An entry that is no event gets the text
  // for a shared slot, or `false`, for which React draws nothing.
  const text = kind
    ? [kind, eventTitle || event?.description].filter(Boolean).join(': ')
    : isShared(entry) && t('list.typePartial');
  return text && <Text style={styles.kind}>{text}</Text>;
}

function ParticipantsLine({ entry }: { entry: ReservationEntry }) {
  const { t } = useTranslation('reservations');
  if (!isShared(entry)) return null;
  // The count of the whole slot goes first, then the person's own places, then 1: a slot with 7
  // taken, 2 of them theirs, shows 7. A joined class carries no slot count, so it shows the
  // person's own places.
  const n = entry.slotSpotsUsed ?? entry.spots ?? 1;
  // A capacity of 0 counts as unknown, and the line then gives the number of people alone.
  const capacity = spaceOf(entry)?.capacity;
  return (
    <Text style={styles.text}>
      {capacity ? t('list.participantsWithCapacity', { n, capacity }) : t('list.participants', { n })}
    </Text>
  );
}

/**
 * The cancel button's right margin is the exact opposite of the foot's side padding, so the two
 * have to change together. The icon's top margin is half of what the line leaves over: if
 * `letterRoom(24)` gives 24, it is 3.
 */
const styles = StyleSheet.create({
  body: { padding: SPACING.lg, gap: SPACING.xs },
  pressed: { opacity: 0.7 },
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  icon: { alignSelf: 'flex-start', marginTop: (letterRoom(24) - 18) / 2 }, // level with the first line
  kind: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.accent },
  day: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  text: TEXTS.small,
  foot: { gap: SPACING.md, marginTop: -SPACING.xs, paddingHorizontal: SPACING.lg, paddingBottom: SPACING.lg },
  actions: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: SPACING.sm },
  // Without a frame, its text ends level with the card's.
  cancel: { marginRight: -SPACING.lg, marginVertical: -SPACING.sm },
});
