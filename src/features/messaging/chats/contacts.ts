import type { UserRole } from '@/api/enums';
import type { Contact } from '@/api/intercom';
import { fullNameOf, recordOf } from '@/api/refs';
import { text } from '@/i18n/text';
import { matchesSearch } from '@/kit/lists/search';
import { getRoleLabel } from '@/kit/values/status';
import { formatUnit, matchUnit } from '@/kit/values/units';
import { isAdministrator } from './people';

export type FilterRole = 'SECURITY' | 'ADMIN';

interface View {
  filterRole?: FilterRole;
  query?: string;
  /** The person's own role. */
  role?: UserRole;
}

export const withRole = (contacts: readonly Contact[], filterRole?: FilterRole) =>
  contacts.filter(({ role }) => !filterRole || role === filterRole);

/**
 * The contacts to list. Neighbours are found only by searching. Of several administrators, people outside the
 * administration see one, who stands for the whole team.
 */
export function contactsShown(contacts: readonly Contact[], { filterRole, query = '', role }: View): Contact[] {
  const filtered = withRole(contacts, filterRole);
  if (query.trim()) {
    return filtered.filter((each) => {
      const unit = recordOf(each.unitId);
      return matchesSearch([fullNameOf(each)], query) || (!!unit && matchUnit(unit, query));
    });
  }
  const staff = filtered.filter((each) => filterRole || each.role === 'SECURITY' || each.role === 'ADMIN');
  if (isAdministrator(role)) return staff;
  const first = staff.find((each) => isAdministrator(each.role));
  return staff.filter((each) => each === first || !isAdministrator(each.role));
}

/** Icon, name and description of a contact. With `isTeam` it stands for the whole administration. */
export function describeContact(contact: Contact, isTeam: boolean) {
  if (isTeam)
    return {
      icon: 'briefcase',
      name: text('intercom:new.adminTeam'),
      about: text('intercom:new.adminTeamHint'),
    } as const;
  const about = [getRoleLabel(contact.role), formatUnit(contact.unitId)].filter(Boolean).join(' · ');
  return { icon: 'user', name: fullNameOf(contact), about } as const;
}
