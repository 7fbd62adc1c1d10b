/*
 * Draws a box of fixed height that clips what it holds: a picture, or the banner in the colours of
 * the style, which is handed to `Thumbnail` as its child. The file is the sheet if `mediaUrl`
 * gives one, else the cover. Children come last and so lie over either.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Broadcast, BroadcastStyle } from '@/api/broadcasts';
import { FONTS, SPACING } from '@/config/theme';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { Icon } from '@/kit/Icon';
import { areHuge, lineLimit } from '@/kit/layout/letters';
import { mediaUrl } from '@/kit/values/media';
import { BROADCAST_THEMES, TAPE_YELLOW } from './styles';

interface Props extends Pick<Broadcast, 'imageUrl' | 'coverUrl'> {
  style: BroadcastStyle;
  /** The text on the banner. */
  label?: string;
  /**
   * Used for the box and again for the banner, so that the banner fills the box even inside the
   * taller sheet.
   */
  height: number;
  containerStyle?: StyleProp<ViewStyle>;
  /** Rendered over the picture. */
  children?: ReactNode;
}

/** An announcement's picture (of a printed notice only the top) or, without one, the coloured banner of its style. */
export function BroadcastCover({ imageUrl, coverUrl, style, label, height, containerStyle, children }: Props) {
  // With huge letters a labelled banner drops its icon, leaving the width to the words; without a
  // label the icon stays.
  const { icon, banner } = BROADCAST_THEMES[style];
  const sheet = mediaUrl(imageUrl);
  return (
    <View style={[styles.box, { height, backgroundColor: banner.bg }, containerStyle]}>
      <View style={sheet ? styles.sheet : styles.photo}>
        <Thumbnail isPicture file={sheet ?? coverUrl ?? ''}>
          <View style={[styles.banner, { height }]}>
            {!(label && areHuge()) && <Icon name={icon} size={28} color={banner.text} />}
            {!!label && (
              <Text numberOfLines={lineLimit(1)} style={[styles.label, { color: banner.text }]}>
                {label}
              </Text>
            )}
            {style === 'alert' && <View style={styles.tape} />}
          </View>
        </Thumbnail>
      </View>
      {children}
    </View>
  );
}

/**
 * `sheet` takes its height from its width: 360 wide makes 540 high, of which a box of 112 shows
 * the top 112. `photo` just fills the box. Without `overflow: 'hidden'` the sheet would run over
 * what follows.
 */
const styles = StyleSheet.create({
  box: { overflow: 'hidden' },
  photo: { height: '100%' },
  sheet: { width: '100%', aspectRatio: 2 / 3 },
  banner: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, paddingHorizontal: SPACING.lg },
  label: {
    flexShrink: 1,
    fontFamily: FONTS.extraBold,
    fontSize: 15,
    letterSpacing: 2,
    textTransform: 'uppercase',
  },
  tape: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 6, backgroundColor: TAPE_YELLOW },
});
