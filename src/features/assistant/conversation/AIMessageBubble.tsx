/*
 * Draws one message: its text, its files, the documents it draws on and its time. The role decides
 * on the side, the colours and whether double asterisks are read as bold. Files are drawn by
 * MediaEntry, and a press on one opens it in the viewer that the bubble holds itself.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { AIMessage } from '@/api/ai';
import { AIMessageRole } from '@/api/enums';
import type { Attachment } from '@/api/records';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { addressOf, isImageMedia, nameOf } from '@/kit/files/file';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { Icon } from '@/kit/Icon';

/**
 * The capturing group makes split keep the bold pieces: "a **b** c" becomes "a ", "**b**" and "
 * c". No asterisk or line break may stand between the pairs, so two stray pairs on different lines
 * don't match.
 */
const BOLD = /(\*\*[^*\n]+\*\*)/;

/** Renders what stands between double asterisks in bold. */
function renderBold(text: string): ReactNode {
  // Text without a pair of asterisks stays a plain string, with no splitting.
  if (!text.includes('**')) return text;
  // The pieces have no identity of their own, so their position is the key.
  return text.split(BOLD).map((piece, at) => {
    // Checks each piece again, because split also returns the text between matches. "****" has a
    // length of 4 and nothing inside, so it stays as written. "**a\nb**" doesn't match BOLD, but
    // comes back whole, begins and ends with the asterisks, and is therefore bold after all.
    const isBold = piece.startsWith('**') && piece.endsWith('**') && piece.length > 4;
    return isBold ? (
      <Text key={at} style={styles.bold}>
        {piece.slice(2, -2)}
      </Text>
    ) : (
      piece
    );
  });
}

interface Props {
  message: AIMessage;
  /** False leaves out the documents that the answer comes from. */
  showSources?: boolean;
}

export default function AIMessageBubble({ message, showSources = true }: Props) {
  const { t } = useTranslation('components');
  // The defaults stand in for lists that are left out, so the length checks below need no further
  // guard.
  const { role, content, timestamp, media = [], sources = [] } = message;
  // Any role but USER, 'system' included, is drawn on the assistant's side and with bold text. A
  // person's own asterisks are shown as typed.
  const mine = role === AIMessageRole.USER;
  const viewer = useFileViewer();
  // Without a name the caption is left undefined rather than blank.
  const openMedia = (file: Attachment) => void viewer.open(file, { caption: nameOf(file) || undefined });
  return (
    <View style={[styles.message, mine && styles.mineMessage]}>
      <View style={[styles.bubble, mine ? styles.mine : styles.theirs]}>
        {!!content && (
          <Text selectable style={[styles.content, mine && styles.onAccent]}>
            {mine ? content : renderBold(content)}
          </Text>
        )}
        {media.length > 0 && (
          <View style={styles.media}>
            {media.map((file, at) => (
              <MediaEntry key={file._id ?? at} file={file} onPress={() => openMedia(file)} />
            ))}
          </View>
        )}
      </View>
      {showSources && sources.length > 0 && (
        <View style={styles.sources}>
          <Text style={styles.sourcesTitle}>{t('aiMessage.sources')}</Text>
          {sources.map(({ documentName }, at) => (
            <Text key={at} style={styles.source}>
              {documentName}
            </Text>
          ))}
        </View>
      )}
      <Text style={[styles.time, mine && styles.mineTime]}>{formatTime(timestamp)}</Text>
      {viewer.viewer}
    </View>
  );
}

/** A picture's thumbnail, or the name of any other file. */
function MediaEntry({ file, onPress }: { file: Attachment; onPress: () => void }) {
  const { t } = useTranslation('components');
  // The media type alone isn't enough: an image without an address has nothing to show, so it is
  // treated like any other file, with the role of a link and the file's label.
  const isPicture = isImageMedia(file) && !!addressOf(file);
  // The general word for a file keeps both the chip and the spoken label from being blank.
  const name = nameOf(file) || t('aiMessage.file');
  // Used twice: as the whole entry for a file, and as the content handed to Thumbnail for a
  // picture.
  const chip = (
    <>
      <Icon name="file-text" size={18} color={COLORS.accent} />
      <Text numberOfLines={1} style={styles.fileName}>
        {name}
      </Text>
    </>
  );
  return (
    <Pressable
      role={isPicture ? 'button' : 'link'}
      aria-label={t(isPicture ? 'aiMessage.openImage' : 'aiMessage.openFile', { name })}
      onPress={onPress}
      style={({ pressed }) => [isPicture ? styles.picture : styles.file, pressed && styles.pressed]}
    >
      {isPicture ? <Thumbnail file={file}>{chip}</Thumbnail> : chip}
    </Pressable>
  );
}

/**
 * The one sharper corner of a bubble is at the bottom on its author's side: right for the person's
 * own, left for the others. `picture` hides its overflow so that the thumbnail is cut to the
 * rounded corners.
 */
const styles = StyleSheet.create({
  message: { alignItems: 'flex-start', marginBottom: SPACING.md },
  mineMessage: { alignItems: 'flex-end' },
  bubble: {
    maxWidth: '85%',
    gap: SPACING.sm,
    paddingVertical: SPACING.md,
    paddingHorizontal: SPACING.lg,
    borderRadius: RADIUS.lg,
  },
  mine: { backgroundColor: COLORS.accent, borderBottomRightRadius: RADIUS.xs },
  theirs: { backgroundColor: COLORS.surface, borderBottomLeftRadius: RADIUS.xs },
  content: TEXTS.plain,
  onAccent: { color: COLORS.onAccent },
  bold: { fontFamily: FONTS.bold },
  media: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: SPACING.sm },
  picture: {
    width: 96,
    height: 96,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.md,
    overflow: 'hidden',
    backgroundColor: COLORS.surfaceLight,
  },
  file: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    maxWidth: 220,
    minHeight: 44,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
  },
  fileName: { flexShrink: 1, fontFamily: FONTS.medium, fontSize: 14, color: COLORS.text },
  pressed: { opacity: 0.7 },
  sources: {
    maxWidth: '85%',
    marginTop: SPACING.sm,
    paddingTop: SPACING.sm,
    borderTopWidth: 1,
    borderTopColor: withAlpha(COLORS.text, 0.12),
  },
  sourcesTitle: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary },
  source: { ...TYPOGRAPHY.caption, fontStyle: 'italic', color: COLORS.textSecondary },
  time: { ...TYPOGRAPHY.caption, marginTop: SPACING.xs, color: COLORS.textTertiary },
  mineTime: { textAlign: 'right' },
});
