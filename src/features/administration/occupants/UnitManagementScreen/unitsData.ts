import { accountStatementAPI, type UnitDebt } from '@/api/accountStatement';
import type { Unit } from '@/api/records';
import { idOf } from '@/api/refs';
import { unitsAPI, type UnitMember } from '@/api/units';
import type { UserFields } from '@/api/users';
import { fallBackTo } from '@/config/log';

export interface UnitsData {
  units: Unit[];
  /** By unit. Whoever stands here may owe something, whatever the amount. */
  debts: Map<string, Pick<UnitDebt, 'totalDue' | 'customerName'>>;
}

/** The units show without debts, too, when those can't be had. */
export async function fetchUnitsData(): Promise<UnitsData> {
  const [{ units }, { debts }] = await Promise.all([
    unitsAPI.getAll(),
    accountStatementAPI.getDebts().catch(fallBackTo({ debts: [] })),
  ]);
  const known = (debts ?? []).filter(({ unitId }) => idOf(unitId));
  return {
    units: units ?? [],
    debts: new Map(known.map(({ unitId, totalDue, customerName }) => [idOf(unitId), { totalDue, customerName }])),
  };
}

export const occupantCount = ({ memberCount, owners, residents }: Unit): number =>
  memberCount ?? (owners?.length ?? 0) + (residents?.length ?? 0);

/** Owners first. Whoever is both stands there twice. */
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
 * Switches are sent only when they were turned: the server keeps them for the whole building, where another unit's may
 * stand differently.
 */
export function buildMemberUpdate(form: MemberForm, member: UnitMember): UserFields {
  const { firstName, lastName, phone, isTenant, isActive } = form;
  const before = formOf(member);
  return {
    ...{ firstName: firstName.trim(), lastName: lastName.trim(), phone: phone.trim() },
    ...(isTenant !== before.isTenant && { isTenant }),
    ...(isActive !== before.isActive && { isActive }),
  };
}
