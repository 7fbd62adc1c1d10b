/*
 * Draws an announcement as a pressable card: a cover on top, then title and time, badges and a
 * short preview of the text. Two facts change its look independently: an urgent one gets a badge
 * on the cover, and an unread one is marked by border, dot, heavier title and a badge. It holds no
 * state, so it looks read as soon as the list passes a message with `isRead` set.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Broadcast } from '@/api/broadcasts';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { letterRoom, lineLimit } from '@/kit/layout/letters';
import { getRoleLabel } from '@/kit/values/status';
import { formatChatTime } from '../../chats/preview';
import { BroadcastCover } from '../BroadcastCover';
import { normalizeBroadcastStyle } from '../styles';

/** An announcement in the inbox. */
export function BroadcastCard({ message, onPress }: { message: Broadcast; onPress: () => void }) {
  const { t } = useTranslation('broadcasts');
  const { title, content, createdAt, priority, imageUrl, coverUrl, senderRole, isRead } = message;
  // The normalized style picks both the cover and its translation key, so an unusual value in the
  // message never reaches the key directly.
  const style = normalizeBroadcastStyle(message.style);
  const urgent = priority === 'URGENT';
  // An urgent card's cover is labelled as important in place of the style's name. In the preview,
  // each run of white space becomes one space, so "A", two line breaks and "B" read "A B" and
  // blank lines don't use up the few lines there are. If `lineLimit(2)` gives no limit, the title
  // may run on in full, but the preview still stops at 4 lines.
  return (
    <Card variant="interactive" noPadding onPress={onPress} style={!isRead && styles.unread}>
      <BroadcastCover
        imageUrl={imageUrl}
        coverUrl={coverUrl}
        style={style}
        label={t(urgent ? 'presentation.important' : `presentation.styles.${style}`)}
        height={letterRoom(100)}
      >
        {urgent && (
          <View style={styles.urgent}>
            <Badge text={t('badge.urgent')} variant="danger" size="small" />
          </View>
        )}
      </BroadcastCover>
      <View style={styles.texts}>
        <View style={styles.line}>
          <View style={[styles.named, { flexBasis: letterRoom(160) }]}>
            {!isRead && <View style={styles.dot} />}
            <Text numberOfLines={lineLimit(2)} style={[styles.title, !isRead && styles.unreadTitle]}>
              {title}
            </Text>
          </View>
          <Text style={styles.time}>{formatChatTime(createdAt)}</Text>
        </View>
        <View style={styles.badges}>
          <Badge
            text={getRoleLabel(senderRole)}
            variant={senderRole === 'SECURITY' ? 'warning' : 'accent'}
            size="small"
          />
          {!isRead && <Badge text={t('list.unread')} variant="info" size="small" />}
        </View>
        {!!content && (
          <Text numberOfLines={lineLimit(2) || 4} style={styles.preview}>
            {content.replace(/\s+/g, ' ')}
          </Text>
        )}
      </View>
    </Card>
  );
}

/**
 * The dot is centred on the title's first line: where `letterRoom(24)` comes to 24, its margin is
 * (24 - 8) / 2 = 8.
 */
const styles = StyleSheet.create({
  unread: { borderColor: withAlpha(COLORS.accent, 0.55) },
  // With a background of its own, the badge is readable on any picture.
  urgent: {
    position: 'absolute',
    top: SPACING.sm,
    right: SPACING.sm,
    borderRadius: RADIUS.sm,
    backgroundColor: COLORS.background,
  },
  texts: { padding: SPACING.lg, gap: SPACING.sm },
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: SPACING.sm },
  named: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', gap: SPACING.sm },
  dot: { width: 8, height: 8, marginTop: (letterRoom(24) - 8) / 2, borderRadius: 4, backgroundColor: COLORS.accent },
  title: { ...TYPOGRAPHY.bodyLg, flex: 1, fontFamily: FONTS.medium, color: COLORS.text },
  unreadTitle: { fontFamily: FONTS.semiBold },
  time: { ...TYPOGRAPHY.caption, lineHeight: 24, color: COLORS.textSecondary },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  preview: TEXTS.small,
});
