/*
 * Draws the filters above the list of people and keeps no state of its own. The current choice
 * comes in as `chosen`, and each tap goes out through `onChange` with just the fields that change.
 * The status decides what else is shown: the groups disappear for some statuses, and the split
 * into residents and tenants appears only within the group of residents.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { Icon } from '@/kit/Icon';
import { FilterChips } from '@/kit/lists/FilterChips';
import type { countPeople, Filters as Chosen, StatusFilter } from './people';

interface Props {
  chosen: Chosen;
  /**
   * Taken from the return type of `countPeople`, so the figures used here can't drift from those
   * that are counted.
   */
  counts: ReturnType<typeof countPeople>;
  /**
   * Receives a part of the filters, which the caller has to merge with the rest. A change of group
   * also sends `kind: 'ALL'`, as a choice between residents and tenants would otherwise stay in
   * force where its control is hidden.
   */
  onChange: (changes: Partial<Chosen>) => void;
}

/** The filters of the list, with how many people there are in each group. */
export function Filters({ chosen, counts, onChange }: Props) {
  const { t } = useTranslation('adminUsers');
  const { status, group, kind } = chosen;
  // These two statuses cover people of all groups, so the group controls are hidden and a note
  // says so. The chosen group isn't reset: choosing another status brings it back.
  const ofAllGroups = status === 'BOUNCED' || status === 'PENDING';
  // Offered when somebody's email bounced, and also while it is the chosen filter. Without the
  // second condition the selected chip would vanish as soon as the count fell to zero.
  const bounced = { value: 'BOUNCED', label: t('users.filters.bounced', { count: counts.bounced }) } as const;
  // Gives 'Owners · 12' for 12 people. With 9 owned units the owners' label goes on to read
  // 'Owners · 12 (9 u.)', and with none the brackets are left out.
  const counted = (name: string, count: number) => `${name} · ${count}`;
  // Where the label takes two lines, the figures aren't separated.
  const units = counts.ownedUnits ? `\u00a0(${counts.ownedUnits}\u00a0u.)` : '';

  // The strip about applicants is a shortcut to the pending filter, so it is left out once that
  // filter is chosen, and when nobody is waiting.
  return (
    <>
      {counts.applicants > 0 && status !== 'PENDING' && (
        <Pressable role="button" onPress={() => onChange({ status: 'PENDING' })} style={styles.strip}>
          <Icon name="circle-alert" color={COLORS.warning} />
          <Text style={styles.alert}>{t('users.pendingAlert', { count: counts.applicants })}</Text>
          <Icon name="chevron-right" size={20} color={COLORS.warning} />
        </Pressable>
      )}
      <FilterChips<StatusFilter>
        accessibilityLabel={t('users.filtersLabel')}
        value={status}
        onChange={(next) => onChange({ status: next })}
        options={[
          ...(counts.bounced || status === 'BOUNCED' ? [bounced] : []),
          { value: 'ALL', label: t('users.filters.all') },
          { value: 'PENDING', label: t('users.filters.pending') },
          { value: 'APPROVED', label: t('users.filters.approved') },
          { value: 'REJECTED', label: t('users.filters.rejected') },
        ]}
      />
      {ofAllGroups && <Text style={styles.note}>{t('users.allGroupsNote')}</Text>}
      {!ofAllGroups && (
        <SegmentedControl
          accessibilityLabel={t('users.groupLabel')}
          value={group}
          onChange={(next) => onChange({ group: next, kind: 'ALL' })}
          options={[
            { value: 'OWNER', label: counted(t('users.groups.owners'), counts.OWNER) + units },
            { value: 'RESIDENT', label: counted(t('users.groups.residents'), counts.RESIDENT) },
            { value: 'STAFF', label: counted(t('users.groups.staff'), counts.STAFF) },
          ]}
        />
      )}
      {!ofAllGroups && group === 'RESIDENT' && (
        <SegmentedControl
          accessibilityLabel={t('users.tenantLabel')}
          value={kind}
          onChange={(next) => onChange({ kind: next })}
          options={[
            { value: 'ALL', label: counted(t('users.tenantFilter.all'), counts.kinds.ALL) },
            { value: 'RESIDENT', label: counted(t('users.tenantFilter.residents'), counts.kinds.RESIDENT) },
            { value: 'TENANT', label: counted(t('users.tenantFilter.tenants'), counts.kinds.TENANT) },
          ]}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 48,
    paddingVertical: SPACING.sm,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: withAlpha(COLORS.warning, 0.3),
    backgroundColor: withAlpha(COLORS.warning, 0.12),
  },
  alert: { ...TYPOGRAPHY.body, flex: 1, fontFamily: FONTS.semiBold, color: COLORS.warning },
  note: TEXTS.small,
});
