import { residentsAPI, type UnitResident } from '@/api/residents';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';

/** A change to a resident is no failure when only its answer got lost: then they are already as it makes them. */
export const orFoundAs = (change: Promise<unknown>, isSo: (resident: UnitResident) => boolean) =>
  change.catch(afterLostAnswer(async () => (await residentsAPI.getMyResidents()).residents?.find(isSo)));
