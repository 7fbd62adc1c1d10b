/*
 * Shows a photo as a thumbnail that can be pressed, and the same photo in a lightbox. Both start
 * from the same `url`, which goes through `mediaUrl` for the lightbox.
 */
import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { COLORS, RADIUS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { Icon } from '@/kit/Icon';
import { ImageLightbox } from '@/kit/ImageLightbox';
import { mediaUrl } from '@/kit/values/media';

/** The photo taken at reception; a press shows it large. */
export function PackagePhoto({ url }: { url: string }) {
  const { t } = useTranslation('packages');
  // The lightbox stays mounted and is steered by its `uri`: null while this is false, the address
  // of the photo while it is true.
  const [open, setOpen] = useState(false);
  return (
    <Card title={t('detail.sectionPhoto')}>
      <Pressable role="button" aria-label={t('detail.enlargePhoto')} onPress={() => setOpen(true)} style={styles.photo}>
        <Thumbnail isPicture file={{ url }}>
          <Icon name="image" size={34} color={COLORS.textTertiary} />
        </Thumbnail>
      </Pressable>
      <ImageLightbox uri={open ? mediaUrl(url) : null} fileName="paquete.jpg" onClose={() => setOpen(false)} />
    </Card>
  );
}

/**
 * `overflow` clips the picture to the rounded corners, and the fixed ratio keeps its space while
 * nothing is drawn yet.
 */
const styles = StyleSheet.create({
  photo: {
    aspectRatio: 4 / 3,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
    overflow: 'hidden',
  },
});
