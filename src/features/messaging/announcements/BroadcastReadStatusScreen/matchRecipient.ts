import type { BroadcastRecipient } from '@/api/broadcasts';
import { fullNameOf } from '@/api/refs';
import { matchesSearch } from '@/kit/lists/search';
import { matchUnit } from '@/kit/values/units';

/** Found by name, e-mail or unit, however the unit is written. */
export const matchRecipient = (recipient: BroadcastRecipient, search: string): boolean => {
  const { email, unitInfo, unit } = recipient;
  return matchesSearch([fullNameOf(recipient), email, unit], search) || (!!unitInfo && matchUnit(unitInfo, search));
};
