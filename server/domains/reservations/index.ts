import { domain } from '../../domain';
import { reservationDecisions } from './decisions';
import { reservationBook } from './records';

export { reservationTable, type StoredReservation } from './records';

export const reservations = domain((tools) => reservationDecisions(tools, reservationBook(tools)));
