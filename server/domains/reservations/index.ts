import { ReservationStatus } from '../../../src/api/enums';
import { domain, instant, oneOf, only, optional } from '../../domain';
import { reservationBook } from './records';

export { reservationTable, type StoredReservation } from './records';

export const reservations = domain((tools) => {
  const { reservations, show } = reservationBook(tools);

  return {
    'GET /reservations/all': only(['ADMIN', 'BOARD', 'SECURITY', 'SUPER_ADMIN'], ({ user, query }) => {
      const from = optional(query.startDate, instant);
      const to = optional(query.endDate, instant);
      const statuses = query.status?.split(',').map((each) => oneOf(each, ReservationStatus, 'estado'));
      return {
        reservations: reservations
          .of(user.propertyId)
          .filter(
            (each) =>
              (!from || each.endTime >= from) &&
              (!to || each.startTime <= to) &&
              (!statuses || statuses.includes(each.status)) &&
              (!query.spaceId || each.spaceId === query.spaceId) &&
              (!query.unitId || each.unitId === query.unitId),
          )
          .map(show),
      };
    }),

    'GET /reservations/my-reservations': ({ user, query }) => {
      const status = optional(query.status, oneOf, ReservationStatus, 'estado');
      return {
        reservations: reservations
          .of(user.propertyId)
          .filter((each) => each.userId === user._id && (!status || each.status === status))
          .map(show),
      };
    },
  };
});
