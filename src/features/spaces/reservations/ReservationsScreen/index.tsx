/*
 * Sends guards on to their own screen and shows everybody else their bookings, split into open and
 * finished. One load feeds the whole list: `byPhase` splits its entries, the chosen segment and
 * the count pick rows from the two halves, and each row becomes a card. A server notification
 * reloads quietly, while a cancellation or a change of participants reloads through the callback
 * handed to `useReservationActions`.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { Redirect } from '@/kit/routing/Redirect';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import type { ReservationEntry } from '../rules';
import { useReservationActions } from '../useReservationActions';
import { BookingCard } from './BookingCard';
import { byPhase, fetchReservations } from './entries';

const SEGMENTS = ['all', 'open', 'finished'] as const;
type Segment = (typeof SEGMENTS)[number];

const FINISHED_PAGE = 5;

/** Guards have no bookings of their own: a tapped reminder or the address leads them to the building's. */
export default function ReservationsScreen(props: ScreenProps<'Reservations'>) {
  // The role is settled before `OwnReservations` mounts, so none of its hooks run for a guard and
  // no bookings are fetched in vain.
  return useAuth().hasRole(['SECURITY']) ? <Redirect to="SecurityReservations" /> : <OwnReservations {...props} />;
}

/** The person's own bookings of common areas, and the classes that they have joined. */
function OwnReservations({ navigation }: ScreenProps<'Reservations'>) {
  const { t } = useTranslation('reservations');
  const { user } = useAuth();
  const [segment, setSegment] = useState<Segment>('all');
  // Kept when the segment changes, so finished bookings unfolded under "finished" are still
  // unfolded under "all".
  const [count, setCount] = useState(FINISHED_PAGE);

  // The user's id is the dependency, so that another person's bookings are fetched when the
  // session changes hands. `initial` gives the code below an array to split and count before
  // anything has arrived.
  const load = useAsyncData(() => fetchReservations(user?._id), [user?._id], { initial: [] });
  useServerEvent('notification', load.reloadQuietly); // the administration may have decided on one
  const { requestCancel, openEditParticipants, modals } = useReservationActions(load.reload);

  const { open, finished } = useMemo(() => byPhase(load.data), [load.data]);
  // Open bookings precede finished ones, and only the finished are cut to `count`. With 1 open, 12
  // finished and a count of 5, "all" gives 6 rows, "open" gives 1 and "finished" gives 5.
  const items = useMemo(
    () => [...(segment === 'finished' ? [] : open), ...(segment === 'open' ? [] : finished.slice(0, count))],
    [open, finished, segment, count],
  );

  const book = () => navigation.navigate('CreateReservation');
  /** A class opens its event's page, which no longer exists once it was called off. */
  const openEntry = (entry: ReservationEntry) => {
    // Ordinary bookings and classes that were called off share the detail page, which is handed
    // the whole entry, while the event page gets the entry's id alone.
    const isOff = entry.status === 'REJECTED' || entry.status === 'CANCELLED';
    if (entry.isOpenEvent && !isOff) navigation.navigate('EventDetail', { eventId: entry._id });
    else navigation.navigate('ReservationDetail', { reservation: entry });
  };

  // The unfiltered data is asked first, so somebody without a single booking is invited to make
  // one under every segment, instead of reading that a filter found nothing. Only the text for
  // finished bookings has no button, as booking something new wouldn't fill that list.
  const empty = () => {
    if (!load.data.length) {
      return {
        icon: 'calendar' as const,
        title: t('list.empty.title'),
        message: t('list.empty.text'),
        actionLabel: t('list.empty.button'),
        onAction: book,
      };
    }
    if (segment === 'finished') return { icon: 'history' as const, title: t('list.emptyFinished.title') };
    return {
      icon: 'calendar' as const,
      title: t('list.emptyOpen.title'),
      message: t('list.emptyOpen.text'),
      actionLabel: t('list.newReservation'),
      onAction: book,
    };
  };

  // The foot with "show more" needs a segment that lists finished bookings and some that are cut
  // off: with 12 of them it is there at counts of 5 and 10 and gone at 15. `modals` stands beside
  // the list, so the dialogs don't depend on the row that opened them.
  return (
    <>
      <AsyncList
        load={load}
        items={items}
        skeleton="cards"
        empty={empty()}
        header={
          <>
            <ButtonRow
              buttons={[
                { title: t('list.newReservation'), onPress: book },
                { title: t('list.eventsShort'), variant: 'outline', onPress: () => navigation.navigate('EventsList') },
              ]}
            />
            <SegmentedControl
              accessibilityLabel={t('list.filterLabel')}
              options={SEGMENTS.map((value) => ({ value, label: t(`list.filter.${value}`) }))}
              value={segment}
              onChange={setSegment}
            />
          </>
        }
        renderItem={(entry) => (
          <BookingCard
            entry={entry}
            onOpen={() => openEntry(entry)}
            onCancel={() => requestCancel(entry)}
            onEditParticipants={() => openEditParticipants(entry)}
          />
        )}
        end={
          segment !== 'open' &&
          finished.length > count && (
            <View style={styles.more}>
              <Text style={styles.limited}>{t('list.finishedLimited', { shown: count, total: finished.length })}</Text>
              <Button title={t('list.showMore')} variant="text" onPress={() => setCount(count + FINISHED_PAGE)} />
            </View>
          )
        }
      />
      {modals}
    </>
  );
}

const styles = StyleSheet.create({
  more: { alignItems: 'center' },
  limited: { ...TEXTS.small, textAlign: 'center' },
});
