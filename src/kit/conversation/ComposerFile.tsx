/*
 * Shows one chosen file as a small chip: a thumbnail for images or an icon for other files, then
 * the name and, if `onRemove` is given, a button to take it out. The chip keeps no list of its
 * own; removing is left to the caller.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { FilePart } from '@/api/multipart';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { isImageMedia, isVideoMedia } from '../files/file';
import { Thumbnail } from '../files/Thumbnail';
import { Icon } from '../Icon';
import { TouchMargin } from '../layout/TouchMargin';
import { useMeantPress } from '../useMeantPress';

/** A file that goes with the next message. */
export function ComposerFile({ file, onRemove }: { file: FilePart; onRemove?: () => void }) {
  const { t } = useTranslation('intercom');
  // Called even without `onRemove`, since hooks must run in the same order at each render; the
  // button that uses the result is then left out.
  const remove = useMeantPress(onRemove);
  const icon = (
    <Icon name={isVideoMedia(file) ? 'play' : 'file-text'} size={16} color={COLORS.accent} style={styles.icon} />
  );
  // The remove button measures 40 pixels, and `hitSlop` adds 4 on each side: 40 + 2 × 4 = 48 to
  // touch.
  return (
    <View style={styles.chip}>
      {isImageMedia(file) ? (
        <View style={styles.picture}>
          <Thumbnail file={file}>{icon}</Thumbnail>
        </View>
      ) : (
        icon
      )}
      <Text numberOfLines={1} style={styles.name}>
        {file.name}
      </Text>
      {onRemove && (
        <Pressable
          role="button"
          aria-label={t('composer.remove', { name: file.name })}
          hitSlop={4}
          onPress={remove}
          style={styles.remove}
        >
          <TouchMargin size={4} />
          <Icon name="x" size={16} color={COLORS.textSecondary} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * Only the left side has padding: the 16 pixel cross, centred in its 40 pixel button, already
 * leaves (40 − 16) / 2 = 12 on the right. Names shrink to keep the chip within 200.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    maxWidth: 200,
    minHeight: 44,
    paddingLeft: SPACING.md,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
  },
  icon: { flexShrink: 0 },
  picture: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.xs,
    overflow: 'hidden',
  },
  name: { flexShrink: 1, fontFamily: FONTS.medium, fontSize: 13, color: COLORS.text },
  remove: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
});
