/*
 * Three home screen sections with the same shape: each hands its whole load to Widget together
 * with its failure and empty texts, and maps the rows in load.data to ItemCard children. Nothing
 * is fetched or stored here; data comes in through the load and presses go out through navigation.
 * Bookings and calendar items arrive as a list with a total, which becomes the count, while
 * announcements are a plain array and show none.
 */
import { StyleSheet, View } from 'react-native';
import type { Broadcast } from '@/api/broadcasts';
import type { CalendarItem } from '@/api/calendar';
import { fullNameOf, recordOf } from '@/api/refs';
import type { Reservation } from '@/api/reservations';
import { COLORS, RADIUS } from '@/config/theme';
import { formatDayLabel, formatRelative, formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import type { Navigation } from '@/kit/routing/openRoute';
import { getRoleLabel, getStatusMeta } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { stateOf } from '../today';
import { ItemCard } from './ItemCard';
import type { HomeLoads } from './loads';
import { Widget } from './Widget';

/**
 * Drops undefined, false and empty parts before joining, so a missing one leaves no stray
 * separator: joined('10:00', undefined, 'Ana') gives '10:00 · Ana'.
 */
const joined = (...parts: (string | undefined | false)[]) => parts.filter(Boolean).join(' · ');
/**
 * Maps the result of stateOf to the status key that getStatusMeta is asked for. Only the colour is
 * taken from there; the wording comes from the reservationState translations, so a new state needs
 * an entry in both.
 */
const STATUS_OF = { inProgress: 'IN_PROGRESS', upcoming: 'ACTIVE', finished: 'FINISHED' };

/** For guards: who uses the common areas today. */
export function TodaysBookings({ load, navigation }: { load: HomeLoads['todaysBookings']; navigation: Navigation }) {
  const { t } = useTranslation('home');
  // Shared by the rows and the "view all" link: a booking has no detail of its own to open from
  // here.
  const open = () => navigation.navigate('SecurityReservations');

  const row = (booking: Reservation) => {
    const state = stateOf(booking);
    const { color } = getStatusMeta('reservation', STATUS_OF[state]);
    // A booking for the administration shows a fixed label in place of a unit.
    const unit = booking.forAdministration ? t('reservationAdmin') : formatUnit(booking.unitId, 'short');
    return (
      <ItemCard
        key={booking._id}
        icon="calendar"
        tone={color}
        edge={color}
        title={recordOf(booking.spaceId)?.name ?? ''}
        details={joined(
          `${formatTime(booking.startTime)} - ${formatTime(booking.endTime)}`,
          unit,
          fullNameOf(booking.userId),
        )}
        state={t(`reservationState.${state}`)}
        end={null}
        onPress={open}
      />
    );
  };

  return (
    <Widget
      title={t('todayReservationsTitle')}
      count={load.data.total}
      viewAll={{ label: t('viewAllFem'), spoken: t('viewAllA11y.todayReservations'), onPress: open }}
      load={load}
      failure={t('widgetError.todayReservations')}
      empty={{ icon: 'calendar', text: t('todayReservationsEmpty') }}
    >
      {load.data.items.map(row)}
    </Widget>
  );
}

export function CalendarWidget({ load, navigation }: { load: HomeLoads['calendar']; navigation: Navigation }) {
  const { t } = useTranslation('home');

  // An item opens its own detail only if its kind and the matching id are both present. A 'CLASE'
  // without eventId, like any other kind, falls through to the whole calendar.
  const open = ({ kind, eventId, assemblyId }: CalendarItem) => {
    if (kind === 'CLASE' && eventId) navigation.navigate('EventDetail', { eventId });
    else if (kind === 'ASAMBLEA' && assemblyId) navigation.navigate('AssemblyDetail', { assemblyId });
    else navigation.navigate('Calendar');
  };

  // The row key joins kind and id, so an event and an assembly with the same id still count as two
  // rows.
  return (
    <Widget
      title={t('calendarTitle')}
      count={load.data.total}
      viewAll={{
        label: t('viewAll'),
        spoken: t('viewAllA11y.calendar'),
        onPress: () => navigation.navigate('Calendar'),
      }}
      load={load}
      failure={t('widgetError.calendar')}
      empty={{ icon: 'calendar', text: t('calendarEmpty') }}
    >
      {load.data.items.map((item) => (
        <ItemCard
          key={`${item.kind} ${item.id}`}
          icon="calendar"
          title={item.title}
          details={joined(formatDayLabel(item.date), item.time, item.kind === 'CLASE' && t('classTag'))}
          onPress={() => open(item)}
        />
      ))}
    </Widget>
  );
}

interface AnnouncementsProps {
  load: HomeLoads['announcements'];
  navigation: Navigation;
  /**
   * Decides only where "view all" leads; the rows open the same detail for everybody.
   */
  guard: boolean;
}

export function AnnouncementsWidget({ load, navigation, guard }: AnnouncementsProps) {
  const { t } = useTranslation('home');

  // Two independent signals: urgency picks the icon and its tone, while being unread adds the
  // coloured edge and the dot. An urgent notice that was read keeps its warning icon but loses
  // both marks.
  const row = ({ _id, title, priority, isRead, senderRole, createdAt }: Broadcast) => {
    const urgent = priority === 'URGENT';
    // Any sender role other than SECURITY is labelled as ADMIN.
    const sender = getRoleLabel(senderRole === 'SECURITY' ? 'SECURITY' : 'ADMIN');
    return (
      <ItemCard
        key={_id}
        icon={urgent ? 'triangle-alert' : 'megaphone'}
        tone={urgent ? COLORS.danger : COLORS.accent}
        edge={isRead ? undefined : COLORS.accent}
        title={title}
        mark={!isRead && <View role="img" aria-label={t('unreadA11y')} style={styles.dot} />}
        details={joined(sender, formatRelative(createdAt))}
        end={null}
        onPress={() => navigation.navigate('BroadcastDetail', { messageId: _id })}
      />
    );
  };

  return (
    <Widget
      title={t('broadcasts')}
      viewAll={{
        label: t('viewAll'),
        spoken: t('viewAllA11y.broadcasts'),
        onPress: () => navigation.navigate(guard ? 'BroadcastsList' : 'Broadcasts'),
      }}
      load={load}
      failure={t('widgetError.broadcasts')}
      empty={{ icon: 'megaphone', text: t('noBroadcasts') }}
    >
      {load.data.map(row)}
    </Widget>
  );
}

const styles = StyleSheet.create({
  dot: { width: 8, height: 8, borderRadius: RADIUS.full, backgroundColor: COLORS.accent },
});
