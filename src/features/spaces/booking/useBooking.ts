import { ADMINISTRATION } from '@/api/enums';
import { idOf, recordOf } from '@/api/refs';
import { reservationsAPI, type Booking, type Reservation } from '@/api/reservations';
import { formatDayLabel } from '@/i18n/format';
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

/** Books once, also when the answer gets lost and the person tries again. */
export function useBooking() {
  const { hasRole } = useAuth();
  return useSendOnce({
    kind: 'booking',
    send: reservationsAPI.create,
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
      [recordOf(spaceId)?.name, formatDayLabel(startTime, { relative: false })].filter(Boolean).join(', '),
  });
}
