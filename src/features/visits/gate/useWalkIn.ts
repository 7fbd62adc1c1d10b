import type { Visit } from '../../../api/records';
import { idOf } from '../../../api/refs';
import { visitsAPI, type VisitorFields, type WalkIn } from '../../../api/visits';
import { panamaDateKey } from '../../../i18n/format';
import { useAuth } from '../../../session/session';
import { useVisitForm } from '../useVisitForm';
import { sendOnce } from './sendOnce';
import type { WalkInForm } from './walkIn';

/** What a guard fills in for a visitor without a pass, and how it is sent. */
export function useWalkIn(visitor: VisitorFields) {
  const { user } = useAuth();
  const visit = useVisitForm<WalkInForm>(() => ({
    visitType: 'VISIT',
    forAdministration: false,
    unitId: null,
    recipients: 'ALL',
    visitors: [visitor],
    plate: '',
    note: '',
  }));

  const send = (fields: WalkIn) =>
    sendOnce(
      `${fields.unitId} ${peopleOf(fields)}`,
      async () => (await visitsAPI.registerBySecurity(fields)).visit,
      async (time) => {
        const { visits = [] } = await visitsAPI.getDayLog(panamaDateKey());
        const isSince = ({ createdAt }: Visit) => Date.parse(createdAt) >= time;
        return visits.find((each) => isSince(each) && idOf(each.createdBy) === user?._id && isSame(each, fields));
      },
    );
  return { ...visit, send };
}

/** Many are put down by no better name than "Visitante": the document tells them apart. */
const peopleOf = ({ visitors }: Pick<WalkIn, 'visitors'>) =>
  visitors.map(({ name, document }) => `${name} ${document ?? ''}`).join('\n');

const isSame = (visit: Visit, fields: WalkIn) =>
  (fields.forAdministration ? !!visit.forAdministration : idOf(visit.unitId) === fields.unitId) &&
  peopleOf(visit) === peopleOf(fields);
