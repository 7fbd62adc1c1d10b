import { ADMINISTRATION } from '@/api/enums';
import { idOf } from '@/api/refs';
import { reservationsAPI, type Booking, type Reservation } from '@/api/reservations';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { useAuth } from '@/session/session';

/** Where, when and for whom: nobody has two bookings that agree in it. */
const aboutOf = (each: Booking | Reservation) => {
  const unit = ('targetUnitId' in each && each.targetUnitId) || idOf(each.unitId);
  return [idOf(each.spaceId), Date.parse(each.startTime), each.forAdministration ? 'administration' : unit].join(' ');
};

/** Books once, also when the answer gets lost and the person tries again. */
export function useBooking() {
  const { hasRole } = useAuth();
  return useSendOnce({
    kind: 'booking',
    send: async (booking: Booking) => (await reservationsAPI.create(booking)).reservation,
    list: async () => {
      const found = await (hasRole(ADMINISTRATION) ? reservationsAPI.getAll() : reservationsAPI.getMyReservations());
      const all = Array.isArray(found) ? found : (found.reservations ?? []);
      return all.filter(({ status }) => status === 'ACTIVE' || status === 'PENDING');
    },
    isSame: (one, other) => aboutOf(one) === aboutOf(other),
    madeAt: ({ createdAt }) => createdAt,
  });
}
