import { residentsAPI, type UnitResident } from '@/api/residents';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';

/** If the answer to a change of a resident gets lost, rereads them: when `isSo` finds the change made, it succeeded. */
export const orFoundAs = (change: Promise<unknown>, isSo: (resident: UnitResident) => boolean) =>
  change.catch(afterLostAnswer(async () => (await residentsAPI.getMyResidents()).residents?.find(isSo)));
