/*
 * Shows one person as a card with name, unit and badges, and with the buttons that fit their
 * state. An applicant can be approved or rejected, anybody else edited or deleted. The row carries
 * nothing out itself: it reports the person and the wish through `onDo` or `onEdit`, and the
 * caller acts and sets `busy`.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { User } from '@/api/records';
import { fullNameOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge, type BadgeProps } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { IconButton } from '@/kit/IconButton';
import { lineLimit } from '@/kit/layout/letters';
import { RemoveButton } from '@/kit/RemoveButton';
import { getRoleLabel, getStatusBadge } from '@/kit/values/status';
import { isApplicant, unitLineOf } from './people';
import type { UserAction } from './useUserActions';

interface Props {
  user: User;
  /**
   * Turns off all the buttons of this row.
   */
  busy: boolean;
  /**
   * Gets the person as an argument, so the caller can pass one and the same function to every row.
   * A new function for each render would make `memo` useless, as it compares the props by
   * identity. The same holds for `onEdit`.
   */
  onDo: (user: User, action: UserAction) => void;
  onEdit: (user: User) => void;
}

export const UserRow = memo(function UserRow({ user, busy, onDo, onEdit }: Props) {
  const { t } = useTranslation('adminUsers');
  const name = fullNameOf(user);
  // `useBadges` is a hook although it is called in the middle of the markup, so it must not end up
  // behind a condition. The text of a badge is also its key, which means that two badges of one
  // person may not read the same.
  return (
    <Card noPadding style={styles.card}>
      <View style={styles.texts}>
        <Text style={styles.name} numberOfLines={lineLimit(1)}>
          {name}
        </Text>
        <Text style={styles.unit}>{unitLineOf(user) || t('common.noUnit')}</Text>
        <View style={styles.badges}>
          {useBadges(user).map((badge) => (
            <Badge key={badge.text} size="small" {...badge} />
          ))}
        </View>
      </View>
      {isApplicant(user) ? (
        <>
          <IconButton
            icon="check"
            variant="outlined"
            color={COLORS.success}
            accessibilityLabel={t('users.approveA11y', { name })}
            disabled={busy}
            onPress={() => onDo(user, 'APPROVED')}
          />
          <IconButton
            icon="x"
            variant="outlined"
            color={COLORS.danger}
            accessibilityLabel={t('users.rejectA11y', { name })}
            disabled={busy}
            onPress={() => onDo(user, 'REJECTED')}
          />
        </>
      ) : (
        <>
          <IconButton
            icon="pencil"
            variant="ghost"
            color={COLORS.accent}
            accessibilityLabel={t('users.editA11y', { name })}
            disabled={busy}
            onPress={() => onEdit(user)}
          />
          <RemoveButton
            accessibilityLabel={t('users.deleteA11y', { name })}
            disabled={busy}
            onPress={() => onDo(user, 'DELETED')}
          />
        </>
      )}
    </Card>
  );
});

/**
 * Collects the badges in a fixed order: the role comes first, then the standing, then what is
 * special about the person.
 */
function useBadges(user: User): BadgeProps[] {
  const { t } = useTranslation('adminUsers');
  // A record without a status is treated as approved and so gets no badge for its standing.
  const { status = 'APPROVED' } = user;
  const standing = getStatusBadge('membership', status);
  // These two statuses are worded for this list; the rest of the badge stays as `getStatusBadge`
  // gave it.
  if (status === 'PENDING') standing.text = t('users.status.pending');
  if (status === 'REJECTED') standing.text = t('users.status.rejected');
  // An approved person gets no badge for that, as it is the normal case. A pending tenant with
  // `needsAcceptance` gets the role, 'awaiting resident' in place of 'pending', and 'tenant'.
  // `isActive` is compared with false, so a record that lacks it isn't marked as inactive.
  const badges: (BadgeProps | false | undefined)[] = [
    { text: getRoleLabel(user.role) },
    status === 'PENDING' && user.needsAcceptance
      ? { text: t('users.badges.awaitingResident'), variant: 'info' }
      : status !== 'APPROVED' && standing,
    user.isTenant && { text: t('users.badges.tenant'), variant: 'info' },
    user.isBoardMember && { text: t('users.badges.board'), variant: 'success' },
    user.isActive === false && { text: t('users.badges.inactive'), variant: 'danger' },
    user.emailStatus === 'BOUNCED' && { text: t('users.badges.bounced'), variant: 'danger' },
  ];
  // Drops the conditions that didn't apply and keeps the order. The return type relies on
  // TypeScript concluding from `!!badge` that only real badges are left.
  return badges.filter((badge) => !!badge);
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.xs,
    paddingVertical: SPACING.md,
    paddingLeft: SPACING.lg,
    paddingRight: SPACING.sm,
  },
  texts: { flex: 1, gap: SPACING.xs },
  name: { ...TYPOGRAPHY.body, fontFamily: FONTS.bold, color: COLORS.text },
  unit: TEXTS.small,
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.xs },
});
