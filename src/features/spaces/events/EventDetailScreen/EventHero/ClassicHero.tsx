import { StyleSheet, View } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { GradientFill } from '@/kit/GradientFill';
import { letterRoom, lineLimit } from '@/kit/layout/letters';
import { coverOf, EventCover } from '../../EventCover';
import { HeroCard, InfoRows, RegisteredPill, Title, type HeroProps } from './parts';

/** A strip of the picture that fades into the page, and a card over its edge. */
export function ClassicHero(props: HeroProps) {
  const { event, theme, info } = props;
  const room = !event.isRegistered ? {} : lineLimit(1) ? { paddingRight: PILL } : { marginTop: letterRoom(16) };
  return (
    <View>
      <EventCover {...coverOf(props)} style={styles.cover}>
        <GradientFill
          stops={[
            { offset: 0, color: theme.bg, opacity: 0.05 },
            { offset: 1, color: theme.bg },
          ]}
        />
      </EventCover>
      <HeroCard theme={theme} style={styles.card}>
        <RegisteredPill {...props} />
        <Title beside={4 * SPACING.lg + (room.paddingRight ?? 0)} style={[styles.title, { color: theme.text }, room]}>
          {info.title}
        </Title>
        <InfoRows {...props} />
      </HeroCard>
    </View>
  );
}

/** The width that the "registered" mark takes beside the title. With larger letters, the title begins below it. */
const PILL = 90;

const styles = StyleSheet.create({
  cover: { height: 120 },
  card: { marginTop: -26, marginHorizontal: SPACING.lg },
  title: { fontFamily: FONTS.extraBold, fontSize: 20, lineHeight: 26 },
});
