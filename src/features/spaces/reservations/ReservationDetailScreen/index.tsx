/*
 * Shows one booking from two sources: the one handed over by the page before, which can be drawn
 * at once, and the full detail loaded by id, which replaces it. The parts below read from a single
 * detail object built out of both. Changes flow back the same way: the climate control, the
 * actions on the booking and a server event all get the same quiet reload, so what is shown comes
 * from the server again.
 */
import { StyleSheet, View } from 'react-native';
import { reservationsAPI, type ReservationDetail } from '@/api/reservations';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { useHandedOn } from '@/kit/layout/broughtBack';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { getStatusBadge } from '@/kit/values/status';
import { SpaceManuals } from '../../areas/SpaceManuals';
import { canCancel, canEditParticipants, getDisplayStatus, getPhase, isShared, spaceOf } from '../rules';
import { useReservationActions } from '../useReservationActions';
import { BookingFacts } from './BookingFacts';
import { Climate } from './Climate';
import { Sharers } from './Sharers';
import { SpaceRules } from './SpaceRules';

/** One booking of a common area: when, with whom, for how much, and what can still be changed. */
export default function ReservationDetailScreen({ route }: ScreenProps<'ReservationDetail'>) {
  const { t } = useTranslation('reservations');
  const { reservation: opened, reservationId } = route.params ?? {};
  // A booking handed over goes before a bare id. With neither, the id is empty, loading is
  // switched off and the page says that nothing was found.
  const id = opened?._id ?? reservationId ?? '';
  const known = useHandedOn(opened);
  // The booking handed over counts as a detail with nothing but `reservation` in it, hence the
  // `Partial`: the climate, slot and sharers may be absent until the answer is here.
  const load = useAsyncData<Partial<ReservationDetail>>(() => reservationsAPI.getById(id), [id], {
    known: known && { reservation: known },
    enabled: !!id,
  });
  useServerEvent('notification', load.reloadQuietly); // the administration may have decided on it
  const { requestCancel, openEditParticipants, modals } = useReservationActions(load.reloadQuietly);

  const reservation = load.data?.reservation ?? known;
  // Says "not found" only once loading is over or can't start; before that, a missing booking just
  // means waiting. The return has to stay below the hooks, which React needs to run in the same
  // order on each render.
  if (!reservation && (load.loaded || !id)) {
    return <EmptyState icon="calendar-x" title={t('detail.notFound')} />;
  }

  // Undefined without a booking, and empty if the rules allow neither action; in both cases the
  // page gets no footer. A pending request is withdrawn and another booking is cancelled, but both
  // go through `requestCancel`.
  const buttons = reservation && [
    ...(canEditParticipants(reservation)
      ? [
          {
            title: t('list.actionParticipants'),
            variant: 'outline' as const,
            onPress: () => openEditParticipants(reservation),
          },
        ]
      : []),
    ...(canCancel(reservation)
      ? [
          {
            title: t(reservation.status === 'PENDING' ? 'list.actionWithdraw' : 'detail.cancelReservation'),
            variant: 'danger' as const,
            onPress: () => requestCancel(reservation),
          },
        ]
      : []),
  ];

  return (
    <>
      <AsyncScreen load={load} width="form" footer={!!buttons?.length && <ButtonRow buttons={buttons} />}>
        {(loaded) => {
          if (!reservation) return null;
          // The booking is put in last, so that the parts below get a detail that surely has one,
          // even where `loaded` has none.
          const detail: ReservationDetail = { ...loaded, reservation };
          const space = spaceOf(reservation);
          // The status is checked too, because a request still pending when its time comes is not
          // under way and has its own note.
          const isUnderWay = reservation.status === 'ACTIVE' && getPhase(reservation) === 'inProgress';
          // For the sharers, a load that once succeeded counts before an error: if a later reload
          // fails, the names stay and don't give way to the error text. A booking that was only
          // handed over still shows them as loading.
          return (
            <>
              <View style={styles.head}>
                <Heading style={styles.title}>{space?.name || t('detail.titleFallback')}</Heading>
                <Badge size="small" {...getStatusBadge('reservation', getDisplayStatus(reservation))} />
              </View>
              {reservation.status === 'REJECTED' && (
                <Notice
                  tone="danger"
                  icon="circle-x"
                  title={t('detail.rejectionTitle')}
                  text={reservation.rejectionReason?.trim() || t('detail.rejectionNone')}
                />
              )}
              {reservation.status === 'PENDING' && (
                <Notice tone="warning" icon="clock" text={t('detail.pendingNote')} />
              )}
              {isUnderWay && <Notice text={t('detail.inProgressNote')} />}
              <Card gap={SPACING.lg}>
                <BookingFacts detail={detail} />
                <Climate detail={detail} onChanged={load.reloadQuietly} />
              </Card>
              {space && <SpaceRules space={space} />}
              {!!space?.manuals?.length && (
                <Card>
                  <SpaceManuals manuals={space.manuals} />
                </Card>
              )}
              {isShared(reservation) && (
                <Sharers
                  others={detail.coParticipants}
                  state={load.lastUpdated ? 'loaded' : load.error ? 'failed' : 'loading'}
                />
              )}
            </>
          );
        }}
      </AsyncScreen>
      {modals}
    </>
  );
}

/**
 * The title grows to push the badge to the far end of the row while both fit.
 */
const styles = StyleSheet.create({
  // A long name takes the whole row, and the badge wraps to the next one.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  title: { flexGrow: 1, maxWidth: '100%' },
});
