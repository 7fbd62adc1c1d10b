/*
 * Draws the top of an event's page as a block of colour with the title, the time and the
 * registered mark, a tilted photo over its lower right corner, and the facts underneath. The photo
 * is positioned absolutely and takes no room by itself, so margins and paddings elsewhere keep the
 * texts away from it. Those numbers have to change along with its size or place.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { EVENT_FONTS } from '@/kit/displayFonts';
import { coverOf, EventCover } from '../../EventCover';
import { InfoRows, Title, type HeroProps } from './parts';

/** A block of colour with letters as on a bill, and the picture as a polaroid over its corner. */
export function PosterHero(props: HeroProps) {
  const { t } = useTranslation('events');
  // The title and the time have a style for each state of `fontsReady`, as the poster face needs
  // other sizes than the plain one.
  const { event, info, fontsReady } = props;
  return (
    <View>
      <View style={styles.above} />
      <View style={styles.block}>
        <Title style={[styles.title, fontsReady ? styles.titleFace : styles.titlePlain]}>{info.title}</Title>
        <View style={styles.besidePhoto}>
          <View style={styles.stamp}>
            <Text style={[styles.when, fontsReady ? styles.whenFace : styles.whenPlain]}>{info.when}</Text>
          </View>
          {event.isRegistered && <Text style={styles.registered}>✓ {t('registered')}</Text>}
        </View>
        <View style={styles.polaroid}>
          <EventCover {...coverOf(props)} style={styles.photo} />
        </View>
      </View>
      <View style={styles.rows}>
        <InfoRows {...props} />
      </View>
    </View>
  );
}

const ORANGE = '#E8792B';
const DARK = '#1A0E05';
/**
 * Sets the width of the frame and the margin that the texts keep: 156 + 9 = 165. Turned by 5
 * degrees, the frame of 156 by 124 spans about 166, some 5 more on each side.
 */
const PHOTO = 156;

/**
 * The frame hangs 58 below the block and the rows begin 62 below it, so these two move together.
 * `above` starts at -48 and is 49 high, which overlaps the block by 1 and leaves no gap between
 * them. Inside the frame's padding, the photo fills 144 by 96.
 */
const styles = StyleSheet.create({
  // Fills the gap up to the header, which has the same colour.
  above: { position: 'absolute', top: -48, left: 0, right: 0, height: 49, backgroundColor: ORANGE },
  block: {
    gap: SPACING.md,
    paddingHorizontal: SPACING.lg,
    paddingTop: SPACING.sm,
    paddingBottom: SPACING.xl,
    backgroundColor: ORANGE,
  },
  title: { textTransform: 'uppercase', color: DARK },
  titleFace: { fontFamily: EVENT_FONTS.poster, fontSize: 54, lineHeight: 52, letterSpacing: 0.5 },
  titlePlain: { fontFamily: FONTS.black, fontSize: 38, lineHeight: 40, letterSpacing: -0.5 },
  // The tilted photo takes a little more than its width.
  besidePhoto: { minHeight: 60, marginRight: PHOTO + 9, alignItems: 'flex-start', gap: SPACING.sm },
  stamp: { paddingHorizontal: 10, paddingVertical: 6, borderRadius: 6, backgroundColor: DARK },
  when: { fontSize: 19, letterSpacing: 1.1, textTransform: 'uppercase', color: '#FFD9B8' },
  whenFace: { fontFamily: EVENT_FONTS.poster },
  whenPlain: { fontFamily: FONTS.bold },
  registered: { fontFamily: FONTS.extraBold, fontSize: 12, letterSpacing: 1, textTransform: 'uppercase', color: DARK },
  polaroid: {
    position: 'absolute',
    right: SPACING.lg,
    bottom: -58,
    width: PHOTO,
    height: 124,
    paddingHorizontal: 6,
    paddingTop: 6,
    paddingBottom: 22,
    borderRadius: 3,
    backgroundColor: '#FFFFFF',
    transform: [{ rotate: '5deg' }],
    boxShadow: '0 6px 14px rgba(0, 0, 0, 0.4)',
  },
  photo: { flex: 1 },
  rows: { paddingTop: 62, paddingHorizontal: SPACING.lg },
});
