/*
 * Lets a person choose between the whole unit and some of its members. `RecipientSelector` mounts
 * a `Selector` for each unit, which loads the members, sets the value to 'ALL' and then shows a
 * spinner, an error with a retry, a note that nobody is there, or the list. The parent holds the
 * value; only the search text lives here. Whenever the last member is taken out, the value goes
 * back to 'ALL', which keeps the list from ever being empty.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { UnitMember } from '@/api/units';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '../Badge';
import { Button } from '../Button';
import { Card } from '../Card';
import { Heading } from '../Heading';
import { lineLimit } from '../layout/letters';
import { useSearch } from '../lists/search';
import { useLatest } from '../useLatest';
import { getRoleLabel } from '../values/status';
import type { FieldProps } from './FieldFrame';
import { SearchField } from './SearchField';
import { Tick } from './Tick';
import { useUnitMembers } from './useUnitMembers';

/** The whole unit, or the ids of some of its members: never an empty list. */
export type Recipients = 'ALL' | string[];

interface Props extends Pick<FieldProps<Recipients>, 'value' | 'onChange' | 'disabled'> {
  /**
   * Without a unit nothing is drawn and `onChange` isn't called, so the parent keeps the value it
   * has.
   */
  unitId?: string | null;
  /** Called with true once it is known that the unit has nobody who could be notified. */
  onNobody?: (isSo: boolean) => void;
}

/** A field for who in a unit is notified, of a parcel say. When the unit changes, it starts with everybody. */
export const RecipientSelector = ({ unitId, ...rest }: Props) =>
  unitId ? <Selector key={unitId} unitId={unitId} {...rest} /> : null;

/**
 * The least number of members for which a search field is shown: with 5 there is none, with 6
 * there is.
 */
const SEARCH_FROM = 6;

/**
 * Its key is the unit's id, so another unit mounts a new one: the search text is gone and the
 * effects below run afresh.
 */
function Selector({ unitId, value, onChange, onNobody, disabled }: Props & { unitId: string }) {
  const { t } = useTranslation('components');
  const [search, setSearch] = useState('');
  const load = useUnitMembers(unitId);
  const members = load.data;
  const listed = useSearch(members, (member) => [fullNameOf(member)], search);
  // With `onChange` itself as a dependency, a parent that passes a new function on each render
  // would have the choice reset each time.
  const change = useLatest(onChange);
  useEffect(() => change.current('ALL'), [change]);
  const tellNobody = useLatest(onNobody);
  // An empty list counts only once `loaded` is set, so that a load under way isn't taken for an
  // empty unit. The parent is told of a change in either direction.
  const isNobody = load.loaded && !members.length;
  useEffect(() => tellNobody.current?.(isNobody), [tellNobody, isNobody]);

  // 'ALL' counts as no single member, so the members' rows are unticked while the whole unit is
  // chosen.
  const chosen = value === 'ALL' ? [] : value;
  // From 'ALL', pressing Leo gives ['Leo']; pressing him again leaves [], which becomes 'ALL'. New
  // ids go to the end, in the order of the presses. Ticking every member gives a list of all ids,
  // not 'ALL'.
  const toggle = (id: string) => {
    const next = chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id];
    onChange(next.length ? next : 'ALL');
  };
  // The search is emptied because the new list may be too short for a search field, and an old
  // text would then filter it with no way to remove it.
  const retry = () => {
    setSearch('');
    onChange('ALL');
    void load.reload();
  };

  // The same row serves the error, the empty unit and the list, so the whole unit can be chosen
  // even if the members are unknown. Only the list adds a subtext.
  const everybody = (subtext?: string) => (
    <Pressable
      role="radio"
      aria-checked={value === 'ALL'}
      aria-label={[t('recipientSelector.allUnit'), subtext].filter(Boolean).join('. ')}
      disabled={disabled}
      onPress={() => onChange('ALL')}
      style={[styles.row, value === 'ALL' && styles.marked]}
    >
      <Tick round checked={value === 'ALL'} />
      <View style={styles.texts}>
        <Text style={[styles.name, value === 'ALL' && styles.markedName]}>{t('recipientSelector.allUnit')}</Text>
        {!!subtext && <Text style={[styles.subtext, value === 'ALL' && styles.markedSubtext]}>{subtext}</Text>}
      </View>
    </Pressable>
  );

  // The error is checked before the empty list. Otherwise a failed load that left no members would
  // be shown as a unit without any.
  return (
    <Card variant="elevated" gap={SPACING.sm}>
      <Heading>{t('recipientSelector.title')}</Heading>
      {load.loading ? (
        <ActivityIndicator color={COLORS.accent} style={styles.spinner} />
      ) : load.error ? (
        <>
          {everybody()}
          <Text accessibilityLiveRegion="polite" style={styles.warning}>
            {t('recipientSelector.loadError')}
          </Text>
          <Button
            variant="outline"
            size="small"
            icon="refresh-cw"
            title={t('recipientSelector.retry')}
            onPress={retry}
          />
        </>
      ) : members.length === 0 ? (
        <>
          {everybody()}
          <Text style={styles.subtext}>{t('recipientSelector.empty')}</Text>
        </>
      ) : (
        <>
          {everybody(t('recipientSelector.allUnitSubtext'))}
          {members.length >= SEARCH_FROM && (
            <SearchField value={search} onChange={setSearch} placeholder={t('recipientSelector.searchPlaceholder')} />
          )}
          {listed.map((member) => (
            <MemberRow
              key={member._id}
              member={member}
              checked={chosen.includes(member._id)}
              disabled={disabled}
              onPress={() => toggle(member._id)}
            />
          ))}
        </>
      )}
    </Card>
  );
}

interface RowProps {
  member: UnitMember;
  checked: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/**
 * `filter` drops an empty role, so the spoken name doesn't end in a comma. With one it reads "Ana
 * Peña, Residente".
 */
function MemberRow({ member, checked, disabled, onPress }: RowProps) {
  const role = getRoleLabel(member.role);
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      aria-label={[fullNameOf(member), role].filter(Boolean).join(', ')}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, checked && styles.marked]}
    >
      <Tick checked={checked} />
      <View style={[styles.texts, styles.member]}>
        <Text numberOfLines={lineLimit(1)} style={styles.name}>
          {fullNameOf(member)}
        </Text>
        <Badge text={role} size="small" variant={member.role === 'OWNER' ? 'success' : 'info'} />
      </View>
    </Pressable>
  );
}

/**
 * Both kinds of row share `row` and `marked`, so the whole unit and the members line up.
 */
const styles = StyleSheet.create({
  spinner: { minHeight: 52 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 48,
    paddingHorizontal: SPACING.sm,
    paddingVertical: SPACING.xs,
    borderRadius: RADIUS.sm,
  },
  marked: { backgroundColor: COLORS.overlayAccent },
  texts: { flex: 1, minWidth: 0 },
  // A role that doesn't fit beside the name wraps below it.
  member: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: SPACING.sm,
    rowGap: 2,
  },
  name: { fontFamily: FONTS.medium, fontSize: 15, color: COLORS.text },
  markedName: { color: COLORS.accentLight },
  subtext: TEXTS.small,
  markedSubtext: { color: COLORS.gray700 },
  warning: { ...TYPOGRAPHY.bodySm, color: COLORS.warning },
});
