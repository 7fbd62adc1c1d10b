/*
 * Stacks an event's cover, its kicker and title, and a card with the facts, handing the shared
 * parts the same props. The padding of the root sets the side margins of all three blocks.
 */
import { StyleSheet, View } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { coverOf, EventCover } from '../../EventCover';
import { HeroCard, InfoRows, Kicker, Title, type HeroProps } from './parts';

/** Daylight: a round-cornered picture and a white card. */
export function LightHero(props: HeroProps) {
  const { theme, info } = props;
  return (
    <View style={styles.hero}>
      <EventCover {...coverOf(props)} style={styles.cover} />
      <View style={styles.texts}>
        <Kicker {...props} />
        <Title style={[styles.title, { color: theme.text }]}>{info.title}</Title>
      </View>
      <HeroCard theme={theme} style={styles.card}>
        <InfoRows {...props} />
      </HeroCard>
    </View>
  );
}

/**
 * The cover needs its height: the picture inside is positioned absolutely and adds none.
 */
const styles = StyleSheet.create({
  hero: { gap: SPACING.lg, paddingHorizontal: SPACING.lg },
  cover: { height: 200, borderRadius: 20 },
  texts: { gap: SPACING.xs },
  title: { fontFamily: FONTS.extraBold, fontSize: 25, lineHeight: 31, letterSpacing: -0.2 },
  card: { boxShadow: '0 2px 8px rgba(21, 26, 38, 0.06)' },
});
