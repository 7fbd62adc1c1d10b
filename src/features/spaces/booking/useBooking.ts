import { useRef } from 'react';
import { beforeSending } from '@/api/client';
import { ADMINISTRATION } from '@/api/enums';
import { idOf, recordOf } from '@/api/refs';
import { reservationsAPI, type Booking, type Reservation } from '@/api/reservations';
import { formatDayTimeLabel } from '@/i18n/format';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { useAuth } from '@/session/session';

const holderOf = (booking: Reservation | Booking) => {
  if (booking.forAdministration) return 'administration';
  return ('targetUnitId' in booking && booking.targetUnitId) || idOf(booking.unitId);
};
/** The same area, start and holder: nobody has two such bookings. */
const isSame = (made: Reservation | Booking, sent: Booking) =>
  idOf(made.spaceId) === sent.spaceId &&
  Date.parse(made.startTime) === Date.parse(sent.startTime) &&
  holderOf(made) === holderOf(sent);

/**
 * Books once, also when the answer gets lost and the person tries again. `check` is called right before a booking is sent,
 * and throws if it is no longer what the person has seen.
 */
export function useBooking() {
  const { hasRole } = useAuth();
  const checking = useRef(async () => {});
  const bookOnce = useSendOnce({
    kind: 'booking',
    send: async (booking: Booking) => {
      await beforeSending(checking.current());
      return reservationsAPI.create(booking);
    },
    recordIn: ({ reservation }) => reservation,
    list: async () => {
      const all = hasRole(ADMINISTRATION)
        ? (await reservationsAPI.getAll()).reservations
        : await reservationsAPI.getMyReservations();
      return all?.filter(({ status }) => status === 'ACTIVE' || status === 'PENDING');
    },
    isSame,
    madeAt: ({ createdAt }) => createdAt,
    nameOf: ({ spaceId, startTime }) =>
      [recordOf(spaceId)?.name, formatDayTimeLabel(startTime, { relative: false })].filter(Boolean).join(', '),
  });
  return (booking: Booking, check: () => Promise<void>) => {
    checking.current = check;
    return bookOnce(booking);
  };
}
