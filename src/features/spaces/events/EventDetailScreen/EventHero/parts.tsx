/*
 * Draws the building blocks for the head of an event: its title, the rows of facts, a card, and
 * two ways to show that the unit is registered. InfoRows, RegisteredPill and Kicker take the whole
 * HeroProps, so a hero can hand on its own props unchanged and each part picks what it needs.
 * Colours come from the theme and finished texts from info, while registration is read from the
 * event itself. None of the parts holds state, so a changed event or theme shows on the next
 * render.
 */
import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Event } from '@/api/events';
import { FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { BigTitle } from '@/kit/BigTitle';
import { Icon, type IconName } from '@/kit/Icon';
import { letterRoom, lineLimit } from '@/kit/layout/letters';
import type { EventTheme } from '../../styles';

/** The texts in the head of an event. */
export interface EventHeroInfo {
  title: string;
  when: string;
  space: string;
  /**
   * Missing or empty, it leaves its row out of InfoRows; the same holds for instructor.
   */
  responsible?: string;
  instructor?: string;
  cost: string;
  /** "3 de 12 lugares · 9 libres", and the same in short. */
  capacity: string;
  spots: string;
}

export interface HeroProps {
  event: Event;
  theme: EventTheme;
  info: EventHeroInfo;
  /** The display fonts are loaded. */
  fontsReady: boolean;
}

/**
 * The props are spread last, so a caller can replace the role or the level of the heading.
 */
export const Title = (props: ComponentProps<typeof BigTitle>) => <BigTitle role="heading" aria-level={1} {...props} />;

/**
 * The icon's box takes its height from the same 20 as the text's lineHeight, so the icon stays
 * centred on the first line when a long text wraps.
 */
const InfoRow = ({ icon, text, theme }: { icon: IconName; text: string; theme: EventTheme }) => (
  <View style={styles.row}>
    <View style={[styles.icon, { height: letterRoom(20) }]}>
      <Icon name={icon} size={16} color={theme.icon} />
    </View>
    <Text style={[styles.text, { color: theme.muted }]}>{text}</Text>
  </View>
);

/**
 * The `!!` before the optional names matters: an empty string would otherwise be rendered as bare
 * text inside a View, which React Native doesn't allow.
 */
export function InfoRows({ info, theme }: HeroProps) {
  const { t } = useTranslation('events');
  const { when, space, responsible, instructor, cost, capacity } = info;
  return (
    <View style={styles.rows}>
      <InfoRow icon="clock" text={when} theme={theme} />
      <InfoRow icon="map-pin" text={space} theme={theme} />
      {!!responsible && <InfoRow icon="user" text={t('responsible', { name: responsible })} theme={theme} />}
      {!!instructor && <InfoRow icon="info" text={t('detail.instructor', { name: instructor })} theme={theme} />}
      <InfoRow icon="wallet" text={cost} theme={theme} />
      <InfoRow icon="users" text={capacity} theme={theme} />
    </View>
  );
}

interface CardProps {
  theme: EventTheme;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * The caller's style comes last and so wins over the padding, the border and the theme's colours.
 */
export const HeroCard = ({ theme: { card }, style, children }: CardProps) => (
  <View style={[styles.card, { backgroundColor: card.bg, borderColor: card.border }, style]}>{children}</View>
);

/** Marks an event that the person's unit is registered for. */
export function RegisteredPill({ event, theme: { accent } }: HeroProps) {
  const { t } = useTranslation('events');
  // The pill is positioned absolutely in the top right corner of its parent, so it takes no room
  // and leaves no gap when it is absent.
  if (!event.isRegistered) return null;
  return (
    <View style={[styles.pill, { borderColor: accent }]}>
      <Text style={[styles.pillText, { color: accent }]}>{t('registered')}</Text>
    </View>
  );
}

/** Above a title: the area, and whether the person's unit is registered. */
export function Kicker({ event, theme, info }: HeroProps) {
  const { t } = useTranslation('events');
  return (
    <Text numberOfLines={lineLimit(1)} style={[styles.kicker, { color: theme.accent }]}>
      {info.space}
      {event.isRegistered && ` · ${t('registered')}`}
    </Text>
  );
}

const styles = StyleSheet.create({
  rows: { gap: SPACING.sm },
  row: { flexDirection: 'row', gap: SPACING.sm },
  icon: { justifyContent: 'center' },
  text: { flex: 1, fontFamily: FONTS.regular, fontSize: 14, lineHeight: 20 },
  card: { gap: SPACING.md, padding: SPACING.lg, borderRadius: 16, borderWidth: 1 },
  pill: {
    position: 'absolute',
    top: SPACING.md,
    right: SPACING.md,
    paddingHorizontal: SPACING.sm,
    paddingVertical: 2,
    borderRadius: RADIUS.full,
    borderWidth: 1,
  },
  pillText: { fontFamily: FONTS.bold, fontSize: 10, letterSpacing: 0.6, textTransform: 'uppercase' },
  kicker: { fontFamily: FONTS.bold, fontSize: 11, letterSpacing: 1.5, textTransform: 'uppercase' },
});
