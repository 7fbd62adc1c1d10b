/*
 * Draws one notice of the inbox as a pressable card, with an edge and a dot while it is unread. It
 * holds no state: the screen that passes onPress marks the notice as read, and the marks go with
 * the next render. Icon and target both come from the notices module.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Notification } from '@/api/notifications';
import { COLORS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatRelative } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { IconTile } from '@/kit/IconTile';
import { getNavTarget, getNotificationIcon } from './notices';

export function NoticeCard({ notice, onPress }: { notice: Notification; onPress: () => void }) {
  const { t } = useTranslation('notifications');
  const { type, title, message, isRead, createdAt } = notice;
  const icon = getNotificationIcon(type);
  const time = formatRelative(createdAt);
  // The hint that a press opens something is given only for notices with a target. The others can
  // still be pressed, which marks them as read.
  const opens = getNavTarget(notice) && t('a11y.openHint');
  // The spoken label replaces the marks that are only visible: an unread notice with no message
  // reads as "unread. title. time", without an empty part between.
  return (
    <Card
      variant="elevated"
      noPadding
      onPress={onPress}
      accessibilityLabel={[!isRead && t('a11y.unread'), title, message, time].filter(Boolean).join('. ')}
      accessibilityHint={opens || undefined}
      style={styles.card}
    >
      {!isRead && <View style={styles.edge} />}
      <IconTile givesWay icon={icon.name} color={icon.color} size={40} round />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        {!!message && <Text style={styles.message}>{message}</Text>}
        <Text style={styles.time}>{time}</Text>
      </View>
      {!isRead && <View style={styles.dot} />}
    </Card>
  );
}

/**
 * The edge is positioned absolutely, so it takes no room in the row and the icon stays in place
 * when it goes.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: SPACING.md, padding: SPACING.lg },
  edge: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 3, backgroundColor: COLORS.accent },
  texts: { flex: 1, gap: 2 },
  title: TEXTS.strong,
  message: TEXTS.small,
  time: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary },
  dot: { width: 10, height: 10, marginTop: 6, borderRadius: RADIUS.full, backgroundColor: COLORS.accent },
});
