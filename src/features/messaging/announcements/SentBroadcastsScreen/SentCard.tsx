/*
 * Draws one announcement of the sent list as a card that can be pressed. The upper part tells its
 * title, audience, time and, for somebody else's, its sender; the lower part shows how far it has
 * been read, as a text and a bar. Urgency changes the icon and its colour and adds a badge. The
 * reading figures come from `readRateOf`, so the card does no counting itself.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Broadcast } from '@/api/broadcasts';
import { fullNameOf, recordOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { IconLine } from '@/kit/IconLine';
import { IconTile } from '@/kit/IconTile';
import { lineLimit } from '@/kit/layout/letters';
import { ProgressBar } from '@/kit/ProgressBar';
import { readRateOf } from '../rules';
import { useAudienceLabel } from '../useAudienceLabel';

/** A sent announcement: to whom, when, by whom, and how many have read it. */
export function SentCard({ message, onPress }: { message: Broadcast; onPress: () => void }) {
  const { t } = useTranslation('broadcasts');
  const audienceLabel = useAudienceLabel();
  // The sender is named only if `isSender` is exactly false and `senderId` yields a record with a
  // first name. Where `isSender` is undefined, or no such record can be had, the line is left out.
  const { title, priority, targetAudience, createdAt, isSender, senderId } = message;
  // An announcement without a priority is drawn as a normal one.
  const urgent = priority === 'URGENT';
  // One colour serves the text and the bar, so they can't disagree. With 7 of 10 readers and no
  // percentage from the server, this gives 70 and the success colour.
  const { read, total, percentage, color } = readRateOf(message);
  return (
    <Card variant="interactive" gap={SPACING.md} onPress={onPress}>
      <View style={styles.row}>
        <IconTile
          givesWay
          round
          size={40}
          icon={urgent ? 'triangle-alert' : 'megaphone'}
          color={urgent ? COLORS.danger : COLORS.accent}
        />
        <View style={styles.texts}>
          <Text numberOfLines={lineLimit(2)} style={styles.title}>
            {title}
          </Text>
          <View style={styles.audience}>
            <IconLine icon="users">{audienceLabel('short', targetAudience)}</IconLine>
            {urgent && <Badge text={t('badge.urgent')} variant="danger" size="small" />}
          </View>
          <IconLine icon="clock">{formatMoment(createdAt)}</IconLine>
          {isSender === false && !!recordOf(senderId)?.firstName && (
            <IconLine icon="user">{t('sent.sentBy', { name: fullNameOf(senderId) })}</IconLine>
          )}
        </View>
      </View>
      <View style={styles.rate}>
        <Text style={[styles.read, { color }]}>{t('sent.readBy', { read, total, pct: percentage })}</Text>
        <ProgressBar value={percentage} color={color} height={4} label={t('readStatus.summaryReach')} />
      </View>
    </Card>
  );
}

/**
 * `texts` takes the width left beside the icon, and `audience` wraps, so that the urgent badge
 * moves to a new line when the audience's name is long.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  texts: { flex: 1, gap: SPACING.xs },
  title: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.text },
  audience: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  rate: { gap: SPACING.sm },
  read: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold },
});
