/*
 * Draws one person in the list of recipients, with an icon for read or unread, the name, and a
 * line with role and unit. What stands beside the name depends on `read` and on whether there is a
 * time to show.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { BroadcastRecipient } from '@/api/broadcasts';
import { fullNameOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Icon } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { letterRoom } from '@/kit/layout/letters';
import { getRoleLabel } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';

export function RecipientRow({ recipient }: { recipient: BroadcastRecipient }) {
  const { t } = useTranslation('broadcasts');
  const { role, unitInfo, unit, email, read, readAt } = recipient;
  // The first of these that isn't empty wins: the formatted unit, the plain unit text, then the
  // e-mail address.
  const place = formatUnit(unitInfo) || unit || email;
  // May come out empty. A recipient who has read it but has no time gets neither the badge nor the
  // clock.
  const time = formatMoment(readAt, 'numeric');
  // The name asks for a basis of `letterRoom(130)` in a wrapping row, so badge or time move to the
  // next line when space runs short. Empty parts are filtered out first, so no separator is left
  // dangling.
  return (
    <View style={styles.row}>
      <IconTile
        round
        size={36}
        icon={read ? 'circle-check' : 'circle'}
        color={read ? COLORS.success : COLORS.textSecondary}
      />
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text style={[styles.name, { flexBasis: letterRoom(130) }]}>{fullNameOf(recipient)}</Text>
          {!read && <Badge text={t('readStatus.pending')} size="small" />}
          {read && !!time && (
            <View accessible aria-label={t('readStatus.readAt', { time })} style={styles.time}>
              <Icon name="clock" size={12} color={COLORS.textSecondary} />
              <Text style={styles.small}>{time}</Text>
            </View>
          )}
        </View>
        <Text style={styles.small}>{[getRoleLabel(role), place].filter(Boolean).join(' · ')}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 52 },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.md },
  name: { flexGrow: 1, ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  small: TEXTS.tiny,
  time: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
});
