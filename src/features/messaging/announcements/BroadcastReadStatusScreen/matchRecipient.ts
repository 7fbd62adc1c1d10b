import type { BroadcastRecipient } from '@/api/broadcasts';
import { matchUnit } from '@/kit/values/units';
import { normalizeSearch } from '../rules';

/** Found by name, e-mail or unit, however the unit is written. */
export function matchRecipient(recipient: BroadcastRecipient, search: string): boolean {
  const wanted = normalizeSearch(search);
  const { firstName = '', lastName = '', email, unitInfo, unit } = recipient;
  return (
    !wanted ||
    [`${firstName} ${lastName}`, email].some((text) => normalizeSearch(text).includes(wanted)) ||
    (!!unitInfo && matchUnit(unitInfo, search)) ||
    normalizeSearch(unit).includes(wanted)
  );
}
