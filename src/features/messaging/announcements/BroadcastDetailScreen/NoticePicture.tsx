/*
 * Shows a notice as a pressable sheet or as a compact row, and opens the same picture in a
 * lightbox. The two forms share the picture, the press and the spoken label; `small` changes only
 * what stands around them. Whether the lightbox is open is kept here, so the parent needs no state
 * for it.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Broadcast } from '@/api/broadcasts';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { Icon } from '@/kit/Icon';
import { ImageLightbox } from '@/kit/ImageLightbox';
import { broadcastImageFileName } from '../rules';

interface Props extends Pick<Broadcast, 'title'> {
  /**
   * The same address serves the thumbnail and the lightbox.
   */
  uri: string;
  /** Shows a row with a thumbnail in place of the whole sheet. */
  small: boolean;
}

/** The printed notice; a press opens it over the screen. */
export function NoticePicture({ uri, title, small }: Props) {
  const { t } = useTranslation('broadcasts');
  // The lightbox is closed by giving it null for an address, and opened by giving it `uri`; it
  // stays mounted in between.
  const [open, setOpen] = useState(false);
  // Has no size of its own: the box around it sets that, 54 by 72 in the row and the full sheet
  // otherwise. The null child means that no substitute is drawn in place of the picture.
  const picture = (
    <Thumbnail isPicture file={uri}>
      {null}
    </Thumbnail>
  );
  // The lightbox stands beside the Pressable and not within it, so that it isn't part of the
  // button that opens it.
  return (
    <>
      <Pressable
        role="button"
        aria-label={t('detail.expandA11y')}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [small ? styles.row : styles.sheet, pressed && styles.pressed]}
      >
        {small ? (
          <>
            <View style={styles.thumbnail}>{picture}</View>
            <View style={styles.texts}>
              <Text style={styles.title}>{t('presentation.viewInfographic')}</Text>
              <Text style={styles.hint}>{t('presentation.viewInfographicHint')}</Text>
            </View>
            <Icon name="file-image" color={COLORS.accent} />
          </>
        ) : (
          <>
            {picture}
            <View style={styles.chip}>
              <Icon name="maximize" size={14} />
              <Text style={styles.chipText}>{t('detail.expandHint')}</Text>
            </View>
          </>
        )}
      </Pressable>
      <ImageLightbox
        uri={open ? uri : null}
        caption={title}
        fileName={broadcastImageFileName(title)}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

/**
 * The sheet keeps 2:3 and stops growing at 520 wide, which makes it 780 high; a width of 360 gives
 * 540. The row's thumbnail is 54 by 72, which is 3:4, so it is no scaled copy of the sheet's
 * shape. Both clip the picture to their rounded corners.
 */
const styles = StyleSheet.create({
  sheet: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: 520,
    aspectRatio: 2 / 3,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
    overflow: 'hidden',
  },
  pressed: { opacity: 0.85 },
  chip: {
    position: 'absolute',
    top: SPACING.sm,
    right: SPACING.sm,
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.xs,
    paddingHorizontal: SPACING.md,
    paddingVertical: 6,
    borderRadius: RADIUS.full,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surfaceLight,
  },
  chipText: { fontFamily: FONTS.medium, fontSize: 12, color: COLORS.text },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  thumbnail: { width: 54, height: 72, borderRadius: RADIUS.xs, overflow: 'hidden' },
  texts: { flex: 1, gap: 2 },
  title: TEXTS.strong,
  hint: TEXTS.small,
});
