/*
 * Shows a unit's occupants in a sheet, and lets them be edited or removed. The unit from the list
 * is shown at once, while its details and members load. `editing` decides whether a `MemberSheet`
 * stands above; a removal can start from a row or from that sheet, and both go through the one
 * `remove` action. After a save or a removal, `reload` refreshes this sheet and then the parent's
 * list.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { beforeSending } from '@/api/client';
import type { Unit } from '@/api/records';
import { fullNameOf } from '@/api/refs';
import { unitsAPI, type UnitMember } from '@/api/units';
import { usersAPI } from '@/api/users';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { confirm } from '@/kit/feedback';
import { onceMore } from '@/kit/forms/lostAnswer';
import { ThoughtBetter, useAction } from '@/kit/forms/useAction';
import { Sheet } from '@/kit/layout/Sheet';
import { EmptyState, ErrorState, LoadingState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useIsThere } from '@/kit/useIsThere';
import { formatUnit } from '@/kit/values/units';
import { toDisplayMembers } from './unitsData';
import { MemberRow } from './MemberRow';
import { MemberSheet } from './MemberSheet';

interface Props {
  unit: Unit;
  debt?: { totalDue?: number };
  /** After an occupant was edited or removed, to update the list of units. */
  onChange: () => Promise<void>;
  onClose: () => void;
}

/** Somebody who both owns the unit and lives there has two rows. */
const keyOf = ({ _id, role }: UnitMember) => `${_id} ${role}`;

/**
 * A membership's id names the exact link to delete, and the unit's id is then left out. Without
 * one, the unit's id says which link is meant.
 */
const unlink = ({ _id, membershipId }: UnitMember, unitId: string) =>
  usersAPI.delete(_id, membershipId, membershipId ? undefined : unitId);

/** Who owns a unit and who lives there. */
export function UnitSheet({ unit: listed, debt, onChange, onClose }: Props) {
  const { t } = useTranslation('adminUsers');
  const isThere = useIsThere();
  const [editing, setEditing] = useState<UnitMember>();
  const load = useAsyncData(
    async () => {
      const [{ unit }, { members }] = await Promise.all([
        unitsAPI.getById(listed._id),
        unitsAPI.getMembers(listed._id),
      ]);
      // The details lie over the listed unit, so a field that only the list supplied is kept.
      return { unit: { ...listed, ...unit }, members: toDisplayMembers(members) };
    },
    [],
    { initial: { unit: listed, members: [] } },
  );
  const { unit, members } = load.data;
  const unitName = formatUnit(unit) || t('unitMgmt.unitFallback');
  // Both steps are awaited in turn: this sheet first, then the list behind it.
  const reload = async () => {
    await load.follow(); // if this fails, the sheet keeps what it shows
    await onChange();
  };

  const removalOf = (member: UnitMember) => {
    const { otherUnitsCount: count } = member;
    const about = { name: fullNameOf(member), unit: unitName };
    // Has to come first: null > 0 is false, so an unknown count would otherwise get the message
    // for somebody's last unit. A count of 2 gives the message about other units, and 0 the one
    // about the last.
    if (count === undefined || count === null) return t('unitMgmt.removeMessage', about);
    return count > 0 ? t('unitMgmt.removeMessageOther', { ...about, count }) : t('unitMgmt.removeMessageLast', about);
  };
  const reread = async (member: UnitMember) =>
    (await unitsAPI.getMembers(unit._id)).members?.find((each) => keyOf(each) === keyOf(member));
  // Reads the member afresh, asks, and only then deletes. The question and the request both use
  // `now`, not the `member` that was pressed, whose count of other units may be out of date.
  const askAndUnlink = async (member: UnitMember) => {
    const now = await reread(member); // whoever has lost their other unit meanwhile loses their account with this one
    // Ends normally, unlike the two exits below, which throw `ThoughtBetter` because nothing was
    // removed.
    if (!now) return; // a colleague was faster
    if (!isThere.current) throw new ThoughtBetter(); // over another page, nobody would know why it asks
    const question = {
      title: t('unitMgmt.removeTitle'),
      message: removalOf(now),
      confirmText: t('unitMgmt.removeConfirm'),
      destructive: true,
    };
    if (!(await beforeSending(confirm(question)))) throw new ThoughtBetter();
    // Kept as a function, because `onceMore` needs the same request again if the first attempt
    // fails.
    const send = () => unlink(now, unit._id);
    await send().catch(onceMore(send));
  };
  const remove = useAction(askAndUnlink, {
    about: fullNameOf,
    // The updater looks at the sheet that is open when the removal ends, not at the one from when
    // it began. If A was being removed and B has been opened since, the keys differ and B stays.
    done: (_, member) => {
      // Another person's sheet may be open by now.
      setEditing((open) => (open && keyOf(open) === keyOf(member) ? undefined : open));
      return reload();
    },
    success: (_, member) => t('unitMgmt.removed', { name: fullNameOf(member) }),
    show: 'dialog',
    failureTitle: t('unitMgmt.removeError'),
  });

  const content = () => {
    // The error takes the place of the rows only if nothing was ever loaded and no attempt is
    // running. A failed reload leaves the known rows in view.
    if (load.error && !load.loaded && !load.loading) {
      return <ErrorState error={load.error} message={t('unitMgmt.detailError')} onRetry={load.reload} />;
    }
    // Must come before the test for an empty list: the initial data has no members, and the sheet
    // would claim that nobody lives there while it is still loading.
    if (!load.loaded) return <LoadingState variant="list" rows={3} />;
    if (!members.length) return <EmptyState icon="users" title={t('unitMgmt.noOccupants')} />;
    return members.map((member) => (
      <MemberRow
        key={keyOf(member)}
        member={member}
        removing={remove.busy}
        onEdit={() => setEditing(member)}
        onRemove={() => void remove.run(member)}
      />
    ));
  };

  // The key on `MemberSheet` gives each member a fresh form, so texts typed for one can't carry
  // over to another.
  return (
    <>
      <Sheet visible onClose={onClose} title={unitName}>
        {debt && (
          <Text style={styles.debt}>{t('unitMgmt.estimatedDebt', { amount: formatCurrency(debt.totalDue) })}</Text>
        )}
        <View style={styles.members}>{content()}</View>
      </Sheet>
      {editing && (
        <MemberSheet
          key={keyOf(editing)}
          member={editing}
          reread={reread}
          removing={remove.busy}
          onRemove={() => void remove.run(editing)}
          onSaved={async () => {
            // Closes the member's sheet before the reload, so it doesn't stay open while the lists
            // are fetched.
            setEditing(undefined);
            await reload();
          }}
          onClose={() => setEditing(undefined)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  debt: { ...TYPOGRAPHY.body, color: COLORS.dangerLight },
  members: { gap: SPACING.md },
});
