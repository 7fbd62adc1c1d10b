/*
 * Draws a poster with a diagonal gradient, the title in large letters, a stamp with the time if
 * there is one, and a tilted photo that hangs over the lower edge. The photo lies outside the
 * normal flow, so both the poster and the sender line below have styles of their own that make
 * room for it; these apply only when there is a photo.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FONTS, SHADOWS, SPACING } from '@/config/theme';
import { BigTitle } from '@/kit/BigTitle';
import { EVENT_FONTS } from '@/kit/displayFonts';
import { GradientFill } from '@/kit/GradientFill';
import { BroadcastCover } from '../BroadcastCover';
import type { HeroProps } from './heroInfo';
import { TOP } from './heroParts';

/**
 * Violet to orange, with the middle colour late, at 0.65, so that the upper part stays mostly
 * violet.
 */
const DUSK = [
  { offset: 0, color: '#6D28D9' },
  { offset: 0.65, color: '#7C2D9E' },
  { offset: 1, color: '#C2410C' },
];

/** The head of the style "celebration": a festive poster, with a photo that hangs over its corner. */
export function Poster({ message, style, info, fontsReady }: HeroProps) {
  const { title, keyFacts, imageUrl, coverUrl } = message;
  // Governs the photo and the room kept for it in `abovePhoto` and `besidePhoto`; the three have
  // to go together.
  const hasPhoto = !!(imageUrl || coverUrl);
  return (
    <View style={styles.whole}>
      <View style={[styles.poster, hasPhoto && styles.abovePhoto]}>
        <GradientFill direction="diagonal" stops={DUSK} />
        <BigTitle role="heading" style={[styles.title, fontsReady ? styles.face : styles.plain]}>
          {title}
        </BigTitle>
        {!!keyFacts?.when && (
          <View style={styles.stamp}>
            <Text style={[styles.when, { fontFamily: fontsReady ? EVENT_FONTS.poster : FONTS.bold }]}>
              {keyFacts.when}
            </Text>
          </View>
        )}
        {hasPhoto && (
          <View style={styles.photo}>
            <BroadcastCover imageUrl={imageUrl} coverUrl={coverUrl} style={style} height={96} />
          </View>
        )}
      </View>
      <Text style={[styles.sender, hasPhoto && styles.besidePhoto]}>
        {info.senderName} · {info.dateLabel}
      </Text>
    </View>
  );
}

/** How far the photo reaches below the poster. */
const HANGS = 56;

/**
 * The photo's height of 122 is the cover's 96 plus borders of 6 above and 20 below, so changing
 * one means changing the others. With 56 hanging out, 66 lie on the poster, and the padding of 76
 * keeps title and stamp clear of them. `zIndex` keeps the hanging part above the sender line,
 * which is drawn later. That line leaves 170 free on the right for the photo's 150 and its margin,
 * and its `minHeight` keeps what follows below the photo.
 */
const styles = StyleSheet.create({
  whole: { marginTop: -TOP },
  poster: { gap: SPACING.md, padding: SPACING.lg, paddingTop: SPACING.xl + TOP, paddingBottom: SPACING.xl, zIndex: 1 },
  abovePhoto: { paddingBottom: 76 },
  title: { color: '#FFF4E0', textTransform: 'uppercase' },
  face: { fontFamily: EVENT_FONTS.poster, fontSize: 52, lineHeight: 50 },
  plain: { fontFamily: FONTS.black, fontSize: 34, lineHeight: 38 },
  stamp: {
    alignSelf: 'flex-start',
    maxWidth: '58%',
    paddingHorizontal: SPACING.md,
    paddingVertical: 6,
    borderRadius: 6,
    backgroundColor: '#F97316',
  },
  when: { fontSize: 18, lineHeight: 22, color: '#1A0E05', textTransform: 'uppercase' },
  photo: {
    position: 'absolute',
    right: SPACING.lg,
    bottom: -HANGS,
    width: 150,
    height: 122,
    borderWidth: 6,
    borderBottomWidth: 20,
    borderColor: '#FFFFFF',
    backgroundColor: '#FFFFFF',
    transform: [{ rotate: '5deg' }],
    ...SHADOWS.large,
  },
  sender: {
    paddingTop: SPACING.md,
    paddingHorizontal: SPACING.lg,
    fontFamily: FONTS.medium,
    fontSize: 13,
    lineHeight: 18,
    color: '#C9B8E8',
  },
  besidePhoto: { minHeight: HANGS + SPACING.md, paddingRight: 170 },
});
