/*
 * Shows a card with icon, badges, sender, title and date, pulled up over a strip of the picture if
 * the announcement has one. Without a picture the strip is left out altogether, so the coloured
 * banner of `BroadcastCover` doesn't stand in for a missing address. An urgent priority changes
 * the icon and its colours, not the layout.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, SPACING, TEXTS } from '@/config/theme';
import { BigTitle } from '@/kit/BigTitle';
import { Card } from '@/kit/Card';
import { GradientFill } from '@/kit/GradientFill';
import { Icon } from '@/kit/Icon';
import { BroadcastCover } from '../BroadcastCover';
import { BROADCAST_THEMES } from '../styles';
import type { HeroProps } from './heroInfo';
import { Badges, Meta, TOP } from './heroParts';

/**
 * Runs from almost clear to the solid page background, so that the lower edge of the picture melts
 * into the page behind the card.
 */
const FADE = [
  { offset: 0, color: COLORS.background, opacity: 0.05 },
  { offset: 1, color: COLORS.background, opacity: 1 },
];

/** The head of the style "classic": a card with title, sender and date, below a strip of the picture. */
export function ClassicHead({ message, style, info }: HeroProps) {
  const { title, imageUrl, coverUrl, priority } = message;
  // Decides two things that must agree: whether the strip is drawn, and whether the card moves up
  // over it.
  const hasPicture = !!(imageUrl || coverUrl);
  const urgent = priority === 'URGENT';
  return (
    <View>
      {hasPicture && (
        <BroadcastCover
          imageUrl={imageUrl}
          coverUrl={coverUrl}
          style={style}
          height={112}
          containerStyle={styles.strip}
        >
          <GradientFill stops={FADE} />
        </BroadcastCover>
      )}
      <Card gap={SPACING.md} style={[styles.card, hasPicture && styles.overPicture]}>
        <View style={styles.head}>
          <View style={[styles.icon, urgent && styles.urgentIcon]}>
            <Icon
              name={urgent ? 'triangle-alert' : BROADCAST_THEMES.classic.icon}
              size={22}
              color={urgent ? COLORS.danger : COLORS.accent}
            />
          </View>
          <View style={styles.sender}>
            <Badges message={message} info={info} />
            <Text style={styles.name}>{info.senderName}</Text>
          </View>
        </View>
        <BigTitle role="heading" beside={4 * SPACING.lg + 2} style={styles.title}>
          {title}
        </BigTitle>
        <Meta info={info} />
      </Card>
    </View>
  );
}

/**
 * `strip` gets no margin where TOP is 0. `overPicture` comes after `card` in the style list, so
 * its -28 replaces the card's top margin: of the 112 high strip, 84 stay uncovered. Used without a
 * strip, it would pull the card over whatever stands above.
 */
const styles = StyleSheet.create({
  strip: { marginTop: TOP && SPACING.lg }, // below the refresh button that browsers show
  card: { marginTop: SPACING.lg, marginHorizontal: SPACING.lg },
  overPicture: { marginTop: -28 },
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  icon: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 24,
    backgroundColor: COLORS.surfaceLight,
  },
  urgentIcon: { backgroundColor: withAlpha(COLORS.danger, 0.16) },
  sender: { flex: 1, gap: SPACING.xs },
  name: TEXTS.small,
  title: { fontFamily: FONTS.bold, fontSize: 22, lineHeight: 28, color: COLORS.text },
});
