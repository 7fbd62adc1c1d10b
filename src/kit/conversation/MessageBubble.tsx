import type { ReactNode } from 'react';
import { Platform, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Attachment } from '@/api/records';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { BubbleFile } from './BubbleFile';

interface Props {
  /** The signed-in person's own: on the right, in gold. */
  mine?: boolean;
  content?: string;
  time?: string;
  /** Adds ticks to one's own message. */
  read?: boolean;
  senderName?: string;
  senderRole?: string;
  /** The sender's name for screen readers, where `senderName` isn't shown because everybody sees who it is. */
  heardName?: string;
  media?: readonly Attachment[];
  /** Shows a picture over the screen; without it, the system opens it. */
  onOpenImage?: (address: string, name?: string) => void;
  /** Below the time. */
  footer?: ReactNode;
}

/** One message of a thread. */
export function MessageBubble({ mine = false, content, time, read = false, media = [], ...rest }: Props) {
  const { senderName, senderRole, heardName, onOpenImage, footer } = rest;
  const { t } = useTranslation('intercom');
  const { width } = useWindowDimensions();
  const isRead = mine && read;
  const heard = mine ? t('bubble.you') : !senderName && heardName;
  const isHeardWithText = !!content && Platform.OS !== 'web'; // browsers ignore a text's label
  return (
    <View style={[styles.row, mine && styles.mineRow]}>
      <View style={[styles.bubble, mine ? styles.mine : styles.theirs, { maxWidth: Math.min(560, width * 0.8) }]}>
        {!!heard && !isHeardWithText && <Text style={styles.heard}>{heard}</Text>}
        {!mine && !!senderName && (
          <Text style={styles.sender}>
            {senderName}
            {!!senderRole && <Text style={styles.role}>{` (${senderRole})`}</Text>}
          </Text>
        )}
        {!!content && (
          <Text
            selectable
            aria-label={heard && isHeardWithText ? `${heard}: ${content}` : undefined}
            style={[styles.content, mine && styles.onAccent]}
          >
            {content}
          </Text>
        )}
        {media.length > 0 && (
          <View style={[styles.media, !!content && styles.belowText]}>
            {media.map((file, at) => (
              <BubbleFile key={file._id ?? at} file={file} mine={mine} onOpenImage={onOpenImage} />
            ))}
          </View>
        )}
        {!!time && (
          <Text
            aria-label={isRead ? `${time}, ${t('chat.read')}` : time}
            style={[styles.time, mine && styles.mineTime]}
          >
            {isRead ? `${time} ✓✓` : time}
          </Text>
        )}
        {footer}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginBottom: SPACING.sm },
  mineRow: { justifyContent: 'flex-end' },
  bubble: { paddingVertical: SPACING.sm, paddingHorizontal: SPACING.md, borderRadius: RADIUS.lg },
  mine: { backgroundColor: COLORS.accent, borderBottomRightRadius: RADIUS.xs },
  theirs: { backgroundColor: COLORS.surface, borderBottomLeftRadius: RADIUS.xs },
  // Unseen, in the padding above the message, and as high as that: Android's screen reader skips what is tiny.
  heard: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: SPACING.sm,
    overflow: 'hidden',
    color: 'transparent',
    userSelect: 'none',
    pointerEvents: 'none',
  },
  sender: { fontFamily: FONTS.semiBold, fontSize: 13, color: COLORS.accent, marginBottom: 2 },
  role: { fontFamily: FONTS.regular, fontSize: 12, color: COLORS.textSecondary },
  content: { fontFamily: FONTS.regular, fontSize: 15, lineHeight: 21, color: COLORS.text },
  onAccent: { color: COLORS.onAccent },
  media: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  belowText: { marginTop: SPACING.sm },
  time: { fontFamily: FONTS.regular, fontSize: 12, marginTop: SPACING.xs, color: COLORS.textSecondary },
  mineTime: { textAlign: 'right', color: withAlpha(COLORS.onAccent, 0.72) },
});
