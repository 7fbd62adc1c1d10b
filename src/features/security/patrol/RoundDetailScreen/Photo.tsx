/*
 * Shows a photo as a small tile and leaves opening it to the caller.
 */
import { Pressable, StyleSheet } from 'react-native';
import { COLORS, RADIUS, SPACING } from '@/config/theme';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { Icon } from '@/kit/Icon';
import { mediaUrl } from '@/kit/values/media';

interface Props {
  url?: string;
  label: string;
  onOpen: (url: string) => void;
}

/** A photo of the round, which a press opens. Renders nothing without one. */
export function Photo({ url, label, onOpen }: Props) {
  // mediaUrl just decides here whether there is something to show: the thumbnail and onOpen both
  // get the url as it came, not the result of mediaUrl.
  if (!url || !mediaUrl(url)) return null;
  return (
    <Pressable role="button" aria-label={label} onPress={() => onOpen(url)} style={styles.photo}>
      <Thumbnail file={{ url }} isPicture>
        <Icon name="image" size={28} color={COLORS.textTertiary} />
      </Thumbnail>
    </Pressable>
  );
}

/**
 * Hiding the overflow cuts the picture to the rounded corners.
 */
const styles = StyleSheet.create({
  photo: {
    width: 160,
    height: 106,
    marginTop: SPACING.xs,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
    overflow: 'hidden',
  },
});
