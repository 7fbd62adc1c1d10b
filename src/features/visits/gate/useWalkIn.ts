import type { Visit } from '../../../api/records';
import { idOf } from '../../../api/refs';
import { visitsAPI, type WalkIn } from '../../../api/visits';
import { panamaDateKey } from '../../../i18n/format';
import { sendOnce } from '../../../kit/lostAnswer';
import { useAuth } from '../../../session/session';
import { walkInFields, type WalkInForm } from './walkIn';

/** Sends what a guard filled in for a visitor without a pass. */
export function useWalkIn() {
  const { user } = useAuth();
  return (form: WalkInForm) => {
    const fields = walkInFields(form);
    return sendOnce(
      `${fields.unitId} ${peopleOf(fields)}`,
      async () => (await visitsAPI.registerBySecurity(fields)).visit,
      async (time) => {
        const { visits = [] } = await visitsAPI.getDayLog(panamaDateKey());
        const isSince = ({ createdAt }: Visit) => Date.parse(createdAt) >= time;
        return visits.find((each) => isSince(each) && idOf(each.createdBy) === user?._id && isSame(each, fields));
      },
    );
  };
}

/** Many are put down by no better name than "Visitante": the document tells them apart. */
const peopleOf = ({ visitors }: Pick<WalkIn, 'visitors'>) =>
  visitors.map(({ name, document }) => `${name} ${document ?? ''}`).join('\n');

const isSame = (visit: Visit, fields: WalkIn) =>
  (fields.forAdministration ? !!visit.forAdministration : idOf(visit.unitId) === fields.unitId) &&
  peopleOf(visit) === peopleOf(fields);
