/*
 * Loads the bookings with status PENDING and shows each as a card that can be approved, rejected
 * or checked against its payment proof. Approval runs straight from the card, while rejection
 * first opens a sheet; both end by taking the booking out of the loaded list, without fetching it
 * again. A server event reloads the list when it changes elsewhere.
 */
import { useState } from 'react';
import { fullNameOf, recordOf } from '@/api/refs';
import { reservationsAPI, type Reservation } from '@/api/reservations';
import { useTranslation } from '@/i18n/text';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { useAction } from '@/kit/forms/useAction';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { formatUnit } from '@/kit/values/units';
import { afterLostChange } from '../changes';
import { proofOf } from '../paymentProof';
import { spaceOf } from '../rules';
import { RejectSheet } from './RejectSheet';
import { RequestCard } from './RequestCard';

/** The bookings that wait for the administration to decide on them. */
export default function PendingReservationsScreen() {
  const { t } = useTranslation('adminUsers');
  // Null keeps the sheet closed. The booking is held here and not looked up in the list, so an
  // open sheet keeps its booking even if a reload drops that row.
  const [rejecting, setRejecting] = useState<{ reservation: Reservation; about: string } | null>(null);
  const { open, viewer } = useFileViewer();

  const load = useAsyncData(async () => (await reservationsAPI.getAll({ status: 'PENDING' })).reservations, [], {
    initial: [],
  });
  useServerEvent('alerts:changed', load.reloadQuietly); // a new request, or a colleague has decided
  // Filters the list as it is at that moment, not as it was when the action began; an id that is
  // already gone changes nothing.
  const remove = ({ _id }: Reservation) => load.setData((all) => all.filter((each) => each._id !== _id));

  // If the call fails, the handler gets the test for an approval that went through all the same:
  // the booking now reads ACTIVE.
  const approve = useAction(
    ({ _id }: Reservation) =>
      reservationsAPI.approve(_id).catch(afterLostChange(_id, (now) => now.reservation.status === 'ACTIVE')),
    {
      // Keyed by booking, so that approving one card doesn't make the others busy.
      busyKey: ({ _id }) => _id,
      about: (reservation) => spaceOf(reservation)?.name,
      success: t('pending.approved'),
      failure: t('pending.approveError'),
      done: (_, reservation) => remove(reservation),
    },
  );

  const openProof = (reservation: Reservation) => {
    const proof = proofOf(reservation);
    // Empty parts are filtered out first, so a missing name or unit leaves no stray dot in the
    // caption.
    const caption = [fullNameOf(reservation.userId), formatUnit(recordOf(reservation.unitId))]
      .filter(Boolean)
      .join(' · ');
    if (proof) void open(proof.file, { caption, isPicture: !proof.isPdf });
  };

  return (
    <>
      <AsyncList
        load={load}
        skeleton="cards"
        empty={{ icon: 'circle-check', title: t('pending.empty') }}
        renderItem={(reservation) => (
          <RequestCard
            reservation={reservation}
            busy={approve.isBusy(reservation._id)}
            onApprove={() => approve.run(reservation)}
            onReject={(about) => setRejecting({ reservation, about })}
            onOpenProof={() => openProof(reservation)}
          />
        )}
      />
      {rejecting && (
        <RejectSheet
          {...rejecting}
          onRejected={() => remove(rejecting.reservation)}
          onClose={() => setRejecting(null)}
        />
      )}
      {viewer}
    </>
  );
}
