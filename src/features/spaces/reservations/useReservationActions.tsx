/*
 * Runs the cancelling of bookings and opens the dialog for their participants. `requestCancel`
 * parts the ways: a late cancellation goes to a dialog of its own, any other is confirmed and sent
 * through `cancelReservation`. The two states hold the entry that a dialog is about, and null
 * means that it is closed. A successful change ends in `onChanged`, so the screen's data is loaded
 * anew.
 */
import { useState } from 'react';
import { MANAGERS } from '@/api/enums';
import { hasUnit, idOf } from '@/api/refs';
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { useAction } from '@/kit/forms/useAction';
import { useAuth } from '@/session/session';
import { cancelReservation } from './changes';
import { LateCancelDialog } from './LateCancelDialog';
import { ParticipantsDialog } from './ParticipantsDialog';
import { isLateCancel, type ReservationEntry, spaceOf } from './rules';

/**
 * Whether somebody has to say why they cancel. Whoever runs the building cancels a neighbour's booking, or the
 * administration's, at any time.
 */
export function useIsLate() {
  const { user, hasRole } = useAuth();
  return (entry: ReservationEntry) => {
    // A booking counts as own when the person made it or when it belongs to one of their units. A
    // manager thus gets no exemption for the own household, even if a relative made the booking.
    const isOwn = idOf(entry.userId) === user?._id || hasUnit(user, entry.unitId);
    return isLateCancel(entry) && !(hasRole(MANAGERS) && (entry.forAdministration || !isOwn));
  };
}

/**
 * Cancelling a booking and changing its participants, for the list and the detail page. The screen renders `modals`
 * and reloads in `onChanged`.
 */
export function useReservationActions(onChanged: () => Promise<unknown>) {
  const { t } = useTranslation('reservations');
  const isLate = useIsLate();
  const [late, setLate] = useState<ReservationEntry | null>(null);
  const [sharing, setSharing] = useState<ReservationEntry | null>(null);

  // Withdrawing a pending request and cancelling an active booking are the same call to the
  // server; only the texts differ.
  const textsOf = ({ status }: ReservationEntry) => (status === 'PENDING' ? 'list.withdraw' : 'list.cancel');
  const cancel = useAction((entry: ReservationEntry) => cancelReservation(entry), {
    ask: (entry) => {
      const texts = textsOf(entry);
      return {
        title: t(`${texts}.title`),
        message: t(`${texts}.message`),
        confirmText: t(`${texts}.yes`),
        cancelText: t(`${texts}.no`),
        destructive: true,
      };
    },
    about: (entry) => spaceOf(entry)?.name,
    show: 'dialog',
    failureTitle: (entry) => t(`${textsOf(entry)}.error`),
    failure: t('list.cancel.failed'),
    // Whether it was late is taken from the server's answer, not from `isLate`: the deadline may
    // pass while the confirmation is still open.
    done: ({ lateCancellation }, entry) => {
      toast.success(t(lateCancellation ? 'list.cancel.doneLate' : `${textsOf(entry)}.done`));
      return onChanged();
    },
  });

  return {
    requestCancel: (entry: ReservationEntry) => {
      // Lateness is judged at the moment of the press. While another cancellation is still
      // running, the dialog for a late one doesn't open.
      if (!isLate(entry)) void cancel.run(entry);
      else if (!cancel.busy) setLate(entry);
    },
    openEditParticipants: setSharing,
    modals: (
      <>
        {late && <LateCancelDialog reservation={late} onChanged={onChanged} onClose={() => setLate(null)} />}
        {sharing && <ParticipantsDialog reservation={sharing} onChanged={onChanged} onClose={() => setSharing(null)} />}
      </>
    ),
  };
}
