/*
 * Draws one occupant of a unit: name, role, badges, contact data, and buttons to edit and to
 * remove. It keeps no state of its own. The parent supplies the member, says whether a removal is
 * running, and hears of presses through the two callbacks.
 */
import { StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { UnitMember } from '@/api/units';
import { COLORS, RADIUS, ROLE_COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { IconButton } from '@/kit/IconButton';
import { IconLine } from '@/kit/IconLine';
import { lineLimit } from '@/kit/layout/letters';
import { getRoleLabel } from '@/kit/values/status';

interface Props {
  member: UnitMember;
  /**
   * True while any removal runs, not just this member's: the unit's sheet passes the same flag to
   * each row, which disables all their remove buttons.
   */
  removing: boolean;
  onEdit: () => void;
  onRemove: () => void;
}

export function MemberRow({ member, removing, onEdit, onRemove }: Props) {
  const { t } = useTranslation('adminUsers');
  const { role, isTenant, isActive, email, phone } = member;
  // Also goes into the labels of both buttons, so that a screen reader can tell one row's buttons
  // from another's.
  const name = fullNameOf(member);
  // Only an explicit false counts as inactive. A member whose `isActive` is undefined is shown as
  // a normal one, without the badge or the fading.
  const isOff = isActive === false;
  return (
    <View style={[styles.row, isOff && styles.off]}>
      <View style={styles.texts}>
        <Text numberOfLines={lineLimit(2)} style={styles.name}>
          {name}
        </Text>
        <View style={styles.badges}>
          <Badge size="small" color={ROLE_COLORS[role]} text={getRoleLabel(role)} />
          {isTenant && <Badge size="small" variant="info" text={t('unitMgmt.tenantBadge')} />}
          {isOff && <Badge size="small" variant="warning" text={t('unitMgmt.inactiveBadge')} />}
        </View>
        <IconLine icon="mail">{email}</IconLine>
        <IconLine icon="phone">{phone}</IconLine>
      </View>
      <IconButton
        icon="pencil"
        variant="ghost"
        color={COLORS.accent}
        accessibilityLabel={t('unitMgmt.editA11y', { name })}
        onPress={onEdit}
      />
      <IconButton
        icon="user-minus"
        variant="ghost"
        color={COLORS.danger}
        accessibilityLabel={t('unitMgmt.removeA11y', { name })}
        disabled={removing}
        onPress={onRemove}
      />
    </View>
  );
}

/**
 * `flex: 1` on the texts gives them the width that the buttons leave, so long names wrap instead
 * of pushing the buttons out.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: SPACING.xs,
    paddingVertical: SPACING.md,
    paddingLeft: SPACING.md,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
  },
  off: { opacity: 0.75 },
  texts: { flex: 1, gap: SPACING.sm },
  name: TEXTS.strong,
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.xs },
});
