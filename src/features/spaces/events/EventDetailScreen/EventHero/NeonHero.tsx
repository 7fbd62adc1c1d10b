/*
 * Draws the top of an event's page with the texts laid over the cover and the facts in a card that
 * reaches slightly over its lower edge. What stands inside the cover is painted in order, so the
 * gradient has to come before the texts or it would veil them. The line in script appears only if
 * the event has one, in a look that depends on `fontsReady`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { FONTS, SPACING } from '@/config/theme';
import { BigTitle } from '@/kit/BigTitle';
import { EVENT_FONTS } from '@/kit/displayFonts';
import { GradientFill } from '@/kit/GradientFill';
import { coverOf, EventCover } from '../../EventCover';
import { HeroCard, InfoRows, RegisteredPill, Title, type HeroProps } from './parts';

/** A picture in violet light with the title on it, over a card of glass. */
export function NeonHero(props: HeroProps) {
  const { event, theme, info, fontsReady } = props;
  // The last stop is the solid background colour at 0.98, so the picture has faded out just before
  // the cover ends and leaves no edge. The icon, seen only where there is no picture, is enlarged
  // to 150 and kept at 14% opacity, a faint shape behind the letters.
  return (
    <View>
      <EventCover {...coverOf(props)} iconColor={withAlpha(theme.accent, 0.14)} iconSize={150} style={styles.cover}>
        <GradientFill
          stops={[
            { offset: 0, color: '#28145A', opacity: 0.45 },
            { offset: 0.45, color: theme.bg, opacity: 0.25 },
            { offset: 0.98, color: theme.bg },
          ]}
        />
        <Text numberOfLines={1} style={styles.space}>
          {info.space}
        </Text>
        <Title style={styles.title}>{info.title}</Title>
        {!!event.scriptTitle && (
          <BigTitle numberOfLines={1} style={[styles.script, fontsReady ? styles.scriptFace : styles.scriptPlain]}>
            {event.scriptTitle}
          </BigTitle>
        )}
      </EventCover>
      <HeroCard theme={theme} style={[styles.card, event.isRegistered && styles.belowPill]}>
        <RegisteredPill {...props} />
        <InfoRows {...props} />
      </HeroCard>
    </View>
  );
}

/** Keeps the letters readable where the picture behind them is bright. */
const STANDS_OUT = {
  textShadowColor: 'rgba(11, 15, 26, 0.8)',
  textShadowRadius: 12,
  textShadowOffset: { width: 0, height: 0 },
};

/**
 * Each look of the script line brings its own size and line height, 40 on 50 or 32 on 42, so a
 * change to one leaves the other as it is. `belowPill` pushes the rows down by 40 only for
 * somebody registered.
 */
const styles = StyleSheet.create({
  // No fixed height: with large letters the texts need more.
  cover: {
    minHeight: 260,
    justifyContent: 'flex-end',
    paddingHorizontal: SPACING.lg,
    paddingTop: 44,
    paddingBottom: 22,
  },
  space: {
    fontFamily: FONTS.semiBold,
    fontSize: 11,
    letterSpacing: 4.5,
    textTransform: 'uppercase',
    color: '#E9ECFF',
    ...STANDS_OUT,
  },
  title: {
    fontFamily: FONTS.black,
    fontSize: 36,
    lineHeight: 36,
    letterSpacing: -0.6,
    textTransform: 'uppercase',
    color: '#F1F3F8',
    ...STANDS_OUT,
  },
  script: {
    color: '#7FE3FF',
    textShadowColor: '#33C8FF',
    textShadowRadius: 14,
    textShadowOffset: { width: 0, height: 0 },
  },
  scriptFace: { fontFamily: EVENT_FONTS.script, fontSize: 40, lineHeight: 50 },
  scriptPlain: { fontFamily: FONTS.bold, fontStyle: 'italic', fontSize: 32, lineHeight: 42 },
  card: { marginTop: -8, marginHorizontal: SPACING.lg, boxShadow: '0 0 18px rgba(80, 120, 255, 0.35)' },
  belowPill: { paddingTop: 40 },
});
