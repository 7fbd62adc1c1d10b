import type { ReservationDetail } from '@/api/reservations';
import { DEFAULT_CLIMATE } from '../../climate';
import { getPhase } from '../rules';

/** The air conditioning chosen for a booking; empty for an area where nobody chooses it. */
export function airOf(detail: ReservationDetail): string {
  if (!detail.climateAvailable) return '';
  const { climateChoice, reservation } = detail;
  return ('climateChoice' in detail ? climateChoice : reservation.climate) || DEFAULT_CLIMATE;
}

/** The air can be changed until the booking ends, except on a slot that a neighbour booked first. */
export const mayChooseAir = ({ climateAvailable, climateLocked, reservation }: ReservationDetail) =>
  !!climateAvailable && !climateLocked && getPhase(reservation) !== 'finished';
