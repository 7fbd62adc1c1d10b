/*
 * Picks the most specific explanation for an empty list, from the search through the status down
 * to the group and kind.
 */
import { useTranslation } from '@/i18n/text';
import type { Filters } from './people';

/**
 * BOUNCED and PENDING have no entry because their branches return before this table is read.
 */
const OF_STATUS = { ALL: 'all', APPROVED: 'approved', REJECTED: 'rejected' } as const;
const OF_GROUP = { OWNER: 'owners', STAFF: 'staff' } as const;
const OF_KIND = { ALL: 'residents', RESIDENT: 'residentsOnly', TENANT: 'tenants' } as const;

/** Why nobody is listed. `hasOthers`: whether the status and the search match people in other groups. */
export function useEmptyText({ status, group, kind, search }: Filters, hasOthers: boolean): string {
  const { t } = useTranslation('adminUsers');
  const ofAllGroups = status === 'BOUNCED' || status === 'PENDING';
  // Bounced and pending lists ignore the group, so an empty one under a search means no match at
  // all. For other statuses, matches in another group make the group's text the better answer.
  if (search.trim() && (ofAllGroups || !hasOthers)) return t('users.empty.search', { query: search.trim() });
  if (status === 'BOUNCED') return t('users.empty.bounced');
  if (status === 'PENDING') return t('users.empty.pending');
  if (!hasOthers) return t(`users.empty.${OF_STATUS[status]}`);
  return t(`users.empty.${group === 'RESIDENT' ? OF_KIND[kind] : OF_GROUP[group]}`);
}
