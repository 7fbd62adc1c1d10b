import { accountStatementAPI } from '@/api/accountStatement';
import type { Unit } from '@/api/records';
import { idOf } from '@/api/refs';
import { unitsAPI, type UnitMember } from '@/api/units';
import type { UserFields } from '@/api/users';
import { fallBackTo } from '@/config/log';

export interface UnitsData {
  units: Unit[];
  /** By the unit's id. Units listed here count as debtors, whatever the amount. */
  debts: Map<string, { totalDue?: number }>;
}

/** If only the debts fail to load, the units are shown without them. */
export async function fetchUnitsData(): Promise<UnitsData> {
  const [{ units }, { debts }] = await Promise.all([
    unitsAPI.getAll(),
    accountStatementAPI.getDebts().catch(fallBackTo({ debts: [] })),
  ]);
  const ofUnits = (debts ?? []).filter(({ unitId }) => idOf(unitId));
  return {
    units: units ?? [],
    debts: new Map(ofUnits.map(({ unitId, totalDue }) => [idOf(unitId), { totalDue }])),
  };
}

export const occupantCount = ({ memberCount, owners, residents }: Unit): number =>
  memberCount ?? (owners?.length ?? 0) + (residents?.length ?? 0);

/** Owners first, then residents. Somebody who is both is listed twice. */
export const toDisplayMembers = (members: UnitMember[] = []): UnitMember[] =>
  ['OWNER', 'RESIDENT'].flatMap((role) => members.filter((member) => member.role === role));

export const formOf = ({ firstName, lastName, phone, isTenant, isActive }: UnitMember) => ({
  firstName: firstName ?? '',
  lastName: lastName ?? '',
  phone: phone ?? '',
  isTenant: !!isTenant,
  isActive: isActive !== false,
});
type MemberForm = ReturnType<typeof formOf>;

/**
 * Switches are sent only if they were changed: the server stores them for the whole building, and somebody may have set
 * them for another unit.
 */
export function buildMemberUpdate(form: MemberForm, member: UnitMember): UserFields {
  const { firstName, lastName, phone, isTenant, isActive } = form;
  const before = formOf(member);
  return {
    firstName: firstName.trim(),
    lastName: lastName.trim(),
    phone: phone.trim(),
    isTenant: isTenant === before.isTenant ? undefined : isTenant,
    isActive: isActive === before.isActive ? undefined : isActive,
  };
}
