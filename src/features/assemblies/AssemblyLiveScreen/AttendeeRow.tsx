/*
 * Draws one person of the attendance as a card: a coloured dot for presence, the name with the
 * unit, the time of joining, and a line of badges for managers. The data comes in whole through
 * the attendee, while the permission is read by the row itself, so the list need not pass it on.
 * As memo compares the attendee by reference, a changed person must arrive as a new object to be
 * drawn again.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Attendee } from '@/api/assembly';
import { fullNameOf } from '@/api/refs';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { formatFixed, formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { IconLine } from '@/kit/IconLine';
import { letterRoom } from '@/kit/layout/letters';
import { formatUnit } from '@/kit/values/units';
import { useAssemblyPermissions } from '../useAssemblyPermissions';

/** Somebody who is or was at the assembly. Only managers see how much the vote weighs and who owes fees. */
export const AttendeeRow = memo(function AttendeeRow({ attendee }: { attendee: Attendee }) {
  const { t } = useTranslation('assemblies');
  const { canManage } = useAssemblyPermissions();
  // The optional values differ in what hides them: an aliquotValue of 0 is still shown, since just
  // undefined hides it, and a missing unitIsUpToDate gives no badge, since it must be exactly
  // false.
  const { userId, isPresent, joinedAt, aliquotValue, canVote, unitIsUpToDate } = attendee;
  const unit = formatUnit(attendee.unitId);
  // The dot carries a role and a label because its colour alone tells a screen reader nothing.
  return (
    <Card gap={SPACING.sm}>
      <View style={styles.row}>
        <View
          accessible
          role="img"
          aria-label={t(isPresent ? 'live.presentA11y' : 'live.absentA11y')}
          style={[styles.dot, { backgroundColor: isPresent ? COLORS.success : COLORS.textTertiary }]}
        />
        <View style={styles.content}>
          <View style={styles.texts}>
            <Text style={styles.name}>{fullNameOf(userId) || t('live.userFallback')}</Text>
            {!!unit && <Text style={styles.text}>{unit}</Text>}
          </View>
          {!!joinedAt && (
            <View>
              <IconLine icon="clock">{formatTime(joinedAt)}</IconLine>
            </View>
          )}
        </View>
      </View>
      {canManage && (
        <View style={styles.badges}>
          {aliquotValue !== undefined && <Text style={styles.text}>{`${formatFixed(aliquotValue, 2)}%`}</Text>}
          {canVote && <Badge size="small" variant="success" text={t('live.canVote')} />}
          {unitIsUpToDate === false && <Badge size="small" variant="danger" text={t('live.delinquent')} />}
        </View>
      )}
    </Card>
  );
});

/**
 * Where letterRoom(22) is 22, the dot's top margin is (22 - 10) / 2 = 6, which centres its 10
 * points in the name's line. The badges are indented by the same 10 plus the row's gap, so they
 * start below the name: change the dot's width in all of these places.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  dot: { width: 10, height: 10, borderRadius: RADIUS.full, marginTop: (letterRoom(22) - 10) / 2 }, // level with the name
  // With large letters, the time wraps below the name.
  content: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', columnGap: SPACING.md, rowGap: SPACING.xs },
  texts: { flexGrow: 1, flexBasis: letterRoom(150), maxWidth: '100%' },
  name: TEXTS.strong,
  text: TEXTS.small,
  badges: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: SPACING.sm,
    paddingLeft: 10 + SPACING.md,
  },
});
