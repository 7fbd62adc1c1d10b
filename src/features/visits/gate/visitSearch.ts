import { fullNameOf, recordOf } from '@/api/refs';
import type { Visit } from '@/api/visits';
import { searchKey } from '@/kit/lists/search';
import { unitSearch } from '@/kit/values/units';

/** Separates the texts of a visit. Nobody types it, so no search matches across two of them. */
const BORDER = '\u0001';

/** A log holds thousands of visits: what is searched of one is put together once, not at each keystroke. */
function searched(textsOf: (visit: Visit) => (string | undefined)[]) {
  const known = new WeakMap<Visit, string>();
  return (visit: Visit) => {
    let key = known.get(visit);
    if (key === undefined) {
      key = searchKey(textsOf(visit).filter(Boolean).join(BORDER));
      known.set(visit, key);
    }
    return key;
  };
}

const gateTexts = searched(({ plate, note, visitors = [] }) => [
  plate,
  note,
  ...visitors.flatMap((visitor) => [visitor.name, visitor.document, visitor.plate, visitor.phone]),
]);
const peopleTexts = searched(({ unitId, userId, createdBy }) => [
  recordOf(unitId)?.fullName,
  fullNameOf(userId),
  fullNameOf(createdBy),
]);

/** Whether a visit is found by what was typed: its people, plates, note or unit. */
export function visitSearch(query: string): (visit: Visit) => boolean {
  const key = searchKey(query);
  if (!key) return () => true;
  const isInUnit = unitSearch(query);
  return (visit) => gateTexts(visit).includes(key) || isInUnit(visit.unitId);
}

/** The administration also finds a visit by its host and by who registered it. */
export function adminVisitSearch(query: string): (visit: Visit) => boolean {
  const key = searchKey(query);
  const atGate = visitSearch(query);
  return (visit) => atGate(visit) || peopleTexts(visit).includes(key);
}
