/*
 * Draws one attachment of a message as something to press. An image with an address becomes a
 * square thumbnail and opens through `onOpenImage`, if the caller gave one. Everything else
 * becomes a chip with an icon and a name, and goes to `openFile`, as do pictures without that
 * callback.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import type { Attachment } from '@/api/records';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { addressOf, isImageMedia, isVideoMedia, nameOf } from '../files/file';
import { Thumbnail } from '../files/Thumbnail';
import { openFile } from '../files/useFileViewer';
import { Icon } from '../Icon';

interface Props {
  file: Attachment;
  mine: boolean;
  onOpenImage?: (address: string, name?: string) => void;
}

/** A file in a message: a picture, of fixed size so that nothing moves when it has loaded, or else the file's name. */
export function BubbleFile({ file, mine, onOpenImage }: Props) {
  const { t } = useTranslation('intercom');
  const address = addressOf(file);
  const ownName = nameOf(file);
  const name = ownName || t('composer.file');
  // An image without an address is treated as a plain file throughout: chip, link role and
  // `openFile`.
  const isPicture = isImageMedia(file) && !!address;
  const open = () => {
    if (isPicture && onOpenImage) onOpenImage(address, ownName || undefined);
    else void openFile(file);
  };
  // Built once for both forms: it is the whole content of a chip, and the child of `Thumbnail` for
  // a picture.
  const label = (
    <>
      <Icon
        name={isVideoMedia(file) ? 'play' : 'file-text'}
        size={18}
        color={mine ? COLORS.onAccent : COLORS.accent}
        style={styles.icon}
      />
      <Text numberOfLines={1} style={[styles.name, mine && styles.onAccent]}>
        {name}
      </Text>
    </>
  );
  return (
    <Pressable
      role={isPicture ? 'button' : 'link'}
      aria-label={
        isPicture ? t('bubble.openImage', { name: ownName || t('bubble.image') }) : t('bubble.openFile', { name })
      }
      onPress={open}
      style={({ pressed }) => [
        isPicture ? styles.picture : styles.chip,
        mine ? styles.onMine : styles.onTheirs,
        pressed && styles.pressed,
      ]}
    >
      {isPicture ? (
        <Thumbnail isPicture file={file}>
          {label}
        </Thumbnail>
      ) : (
        label
      )}
    </Pressable>
  );
}

/**
 * In a chip only the name may shrink: a long one is cut to a single line while the icon keeps its
 * 18 pixels. In a picture, `overflow` clips the thumbnail to the rounded corners.
 */
const styles = StyleSheet.create({
  icon: { flexShrink: 0 },
  picture: {
    width: 150,
    height: 150,
    alignItems: 'center',
    justifyContent: 'center',
    gap: SPACING.xs,
    borderRadius: RADIUS.md,
    overflow: 'hidden',
  },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    maxWidth: '100%',
    minHeight: 44,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.md,
  },
  onMine: { backgroundColor: withAlpha(COLORS.onAccent, 0.12) },
  onTheirs: { backgroundColor: COLORS.surfaceLight },
  pressed: { opacity: 0.7 },
  name: { flexShrink: 1, fontFamily: FONTS.medium, fontSize: 14, color: COLORS.text },
  onAccent: { color: COLORS.onAccent },
});
