import type { ReservationDetail } from '@/api/reservations';
import { DEFAULT_CLIMATE } from '../../climate';
import { getPhase } from '../rules';

/** How cold the area will be; nothing where nobody chooses it. */
export function airOf(detail: ReservationDetail): string {
  if (!detail.climateAvailable) return '';
  const { climateChoice, reservation } = detail;
  return ('climateChoice' in detail ? climateChoice : reservation.climate) || DEFAULT_CLIMATE;
}

/** Until the booking ends, unless somebody else has opened the slot. */
export const mayChooseAir = ({ climateAvailable, climateLocked, reservation }: ReservationDetail) =>
  !!climateAvailable && !climateLocked && getPhase(reservation) !== 'finished';
