/*
 * Draws the top part of an event's card, with one component for each style. They take the same
 * props: the card works out title, time and badge once, and each cover arranges what it needs,
 * partly with small shared pieces for the badge, the title and the area's name. Pictures come from
 * `coverOf`, spread into `EventCover`. Where a style has a display font, `fontsReady` chooses
 * between it and an ordinary face, so the text can be drawn before the fonts have loaded.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Event } from '@/api/events';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge, type BadgeProps } from '@/kit/Badge';
import { BigTitle } from '@/kit/BigTitle';
import { EVENT_FONTS } from '@/kit/displayFonts';
import { GradientFill } from '@/kit/GradientFill';
import { lineLimit } from '@/kit/layout/letters';
import { coverOf, EventCover } from '../EventCover';
import type { EventTheme } from '../styles';

/**
 * The shared pieces take these props too, which is why a cover can hand its own on whole.
 */
interface CoverProps {
  event: Event;
  theme: EventTheme;
  title: string;
  /**
   * Already formatted. Of the covers, only the poster draws it; for the other styles the card
   * writes it in a row below.
   */
  when: string;
  /** Whether the event waits for approval, or the person is registered. */
  badge: BadgeProps | false | undefined;
  /**
   * The script and poster faces come with their own size and line height, as do their stand-by
   * styles, so a text's measures change together with its font.
   */
  fontsReady: boolean;
}

/** The neon cover fades into this colour. Its theme's own card is translucent. */
export const NEON_CARD = '#151A33';

/** The horizontal margins of the list and of the title on its card. */
const IN_CARD = 4 * SPACING.lg;
/**
 * Width of the tilted photo on the poster. The title there adds it to `beside`, so the photo and
 * the room kept for it change together.
 */
const POLAROID = 104;

/**
 * Without a badge it returns the falsy value itself, which React draws as nothing. The badge is
 * positioned absolutely, so its corner is that of the box it is put in: the picture in most
 * covers, the whole orange block in the poster.
 */
const CornerBadge = ({ badge }: CoverProps) =>
  badge && (
    <View style={styles.badge}>
      <Badge size="small" {...badge} />
    </View>
  );

/**
 * Uses the app's own font, so it doesn't depend on `fontsReady`.
 */
const PlainTitle = ({ title, theme }: CoverProps) => (
  <BigTitle beside={IN_CARD} numberOfLines={lineLimit(2)} style={[styles.title, { color: theme.text }]}>
    {title}
  </BigTitle>
);
/**
 * Sits above the title in the editorial and light covers.
 */
const Kicker = ({ event, theme }: CoverProps) => (
  <Text numberOfLines={lineLimit(1)} style={[styles.kicker, { color: theme.accent }]}>
    {event.spaceName}
  </Text>
);

/**
 * The title stands below the picture and not on it, so its colour has to suit the card alone. A
 * fragment is enough, since the card itself stacks the two.
 */
export const ClassicCover = (props: CoverProps) => (
  <>
    <EventCover {...coverOf(props)} style={styles.classic}>
      <CornerBadge {...props} />
    </EventCover>
    <View style={styles.texts}>
      <PlainTitle {...props} />
    </View>
  </>
);

/**
 * Later children are drawn over earlier ones, so the gradient has to come before the badge and the
 * texts, or its lower end would hide them. The texts are pushed to the bottom, where the gradient
 * reaches the card's colour. An empty script title draws no line, and `!!` keeps the empty string
 * from becoming a child outside a `Text`.
 */
export const NeonCover = (props: CoverProps) => (
  <EventCover {...coverOf(props)} iconColor={withAlpha(props.theme.accent, 0.14)} iconSize={120} style={styles.neon}>
    <GradientFill
      stops={[
        { offset: 0, color: '#28145A', opacity: 0.45 },
        { offset: 0.5, color: props.theme.bg, opacity: 0.3 },
        { offset: 1, color: NEON_CARD },
      ]}
    />
    <CornerBadge {...props} />
    <BigTitle beside={IN_CARD} numberOfLines={lineLimit(2)} style={styles.neonTitle}>
      {props.title}
    </BigTitle>
    {!!props.event.scriptTitle && (
      <BigTitle
        beside={IN_CARD}
        numberOfLines={1}
        style={[styles.script, props.fontsReady ? styles.scriptFace : styles.scriptPlain]}
      >
        {props.event.scriptTitle}
      </BigTitle>
    )}
  </EventCover>
);

/**
 * Once loaded, the serif family comes last in the title's style array and replaces the bold one,
 * while size and line height stay, so the line height survives the change. The instructor's line
 * switches between two alternatives instead, because the ordinary face needs `fontStyle: 'italic'`
 * and the display one gets its slant from the family.
 */
export function EditorialCover(props: CoverProps) {
  const { t } = useTranslation('events');
  const { event, theme, title, fontsReady } = props;
  return (
    <>
      <EventCover {...coverOf(props)} style={styles.editorial}>
        <CornerBadge {...props} />
      </EventCover>
      <View style={styles.texts}>
        <Kicker {...props} />
        <BigTitle
          beside={IN_CARD}
          numberOfLines={lineLimit(2)}
          style={[styles.serif, { color: theme.text }, fontsReady && { fontFamily: EVENT_FONTS.serif }]}
        >
          {title}
        </BigTitle>
        {!!event.instructor && (
          <Text
            numberOfLines={lineLimit(1)}
            style={[styles.instructor, fontsReady ? { fontFamily: EVENT_FONTS.serifItalic } : styles.italic]}
          >
            {t('detail.byInstructor', { name: event.instructor })}
          </Text>
        )}
      </View>
    </>
  );
}

/**
 * The texts take the width that the photo leaves, so the title's `beside` adds the gap and the
 * photo to the usual margins. The badge comes last to be drawn over the photo, whose corner it can
 * meet.
 */
export const PosterCover = (props: CoverProps) => (
  <View style={styles.poster}>
    <View style={styles.posterTexts}>
      <BigTitle
        beside={IN_CARD + SPACING.md + POLAROID}
        numberOfLines={lineLimit(3)}
        style={[styles.posterTitle, props.fontsReady ? styles.posterFace : styles.posterPlain]}
      >
        {props.title}
      </BigTitle>
      <View style={styles.stamp}>
        {/* Never cut: nothing else on this card tells the time. */}
        <Text style={[styles.when, { fontFamily: props.fontsReady ? EVENT_FONTS.poster : FONTS.bold }]}>
          {props.when}
        </Text>
      </View>
    </View>
    <View style={styles.polaroid}>
      <EventCover {...coverOf(props)} iconSize={22} style={styles.photo} />
    </View>
    <CornerBadge {...props} />
  </View>
);

/**
 * Its picture has margins at the top and the sides, so that the card shows around the rounded
 * corners.
 */
export const LightCover = (props: CoverProps) => (
  <>
    <EventCover {...coverOf(props)} style={styles.light}>
      <CornerBadge {...props} />
    </EventCover>
    <View style={styles.texts}>
      <Kicker {...props} />
      <PlainTitle {...props} />
    </View>
  </>
);

/**
 * Text colour of the poster's title and background of its stamp.
 */
const DARK = '#1A0E05';

/**
 * Pictures with the texts below them have a fixed `height`. The neon and poster covers hold their
 * texts themselves and have a `minHeight`, so they grow with a long title or large letters instead
 * of cutting them. The `polaroid` measures include its white frame: 104 less 5 at each side and 86
 * less 5 and 16 leave a photo of 94 by 65.
 */
const styles = StyleSheet.create({
  // Its own background, as round as the badge, keeps it readable over any picture.
  badge: { position: 'absolute', top: 8, right: 8, borderRadius: 6, backgroundColor: COLORS.background },
  texts: { gap: 2, paddingHorizontal: SPACING.lg, paddingTop: SPACING.md },
  title: { fontFamily: FONTS.extraBold, fontSize: 17, lineHeight: 22 },
  kicker: { fontFamily: FONTS.bold, fontSize: 10.5, letterSpacing: 1.4, textTransform: 'uppercase' },

  classic: { height: 132 },

  neon: { minHeight: 150, justifyContent: 'flex-end', paddingHorizontal: SPACING.lg, paddingTop: 36, paddingBottom: 8 },
  neonTitle: {
    fontFamily: FONTS.black,
    fontSize: 22,
    lineHeight: 26, // with less, the accents of the next line show where the title is cut off
    letterSpacing: -0.3,
    textTransform: 'uppercase',
    color: '#F1F3F8',
    textShadowColor: 'rgba(11, 15, 26, 0.8)', // readable over any picture
    textShadowRadius: 12,
    textShadowOffset: { width: 0, height: 0 },
  },
  script: {
    color: '#7FE3FF',
    textShadowColor: '#33C8FF',
    textShadowRadius: 10,
    textShadowOffset: { width: 0, height: 0 },
  },
  scriptFace: { fontFamily: EVENT_FONTS.script, fontSize: 28, lineHeight: 36 },
  scriptPlain: { fontFamily: FONTS.bold, fontStyle: 'italic', fontSize: 22, lineHeight: 30 },

  editorial: { height: 128, borderBottomLeftRadius: 20, borderBottomRightRadius: 20 },
  serif: { fontFamily: FONTS.bold, fontSize: 21, lineHeight: 26 },
  instructor: { fontSize: 13.5, lineHeight: 19, color: '#B9C6B8' },
  italic: { fontFamily: FONTS.regular, fontStyle: 'italic' },

  poster: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 132,
    padding: SPACING.lg,
    backgroundColor: '#E8792B',
  },
  posterTexts: { flex: 1, alignItems: 'flex-start', gap: SPACING.sm },
  posterTitle: { textTransform: 'uppercase', color: DARK },
  posterFace: { fontFamily: EVENT_FONTS.poster, fontSize: 34, lineHeight: 40 }, // for the accents, as above
  posterPlain: { fontFamily: FONTS.black, fontSize: 24, lineHeight: 26 },
  stamp: { maxWidth: '100%', paddingHorizontal: 8, paddingVertical: 4, borderRadius: 5, backgroundColor: DARK },
  when: { fontSize: 14, letterSpacing: 0.8, textTransform: 'uppercase', color: '#FFD9B8' },
  polaroid: {
    width: POLAROID,
    height: 86,
    paddingHorizontal: 5,
    paddingTop: 5,
    paddingBottom: 16,
    borderRadius: 3,
    backgroundColor: '#FFFFFF',
    transform: [{ rotate: '5deg' }],
    boxShadow: '0 4px 10px rgba(0, 0, 0, 0.35)',
  },
  photo: { flex: 1 },

  light: { height: 124, marginTop: 8, marginHorizontal: 8, borderRadius: 14 },
});
