/*
 * Draws one event of the list as a single pressable card. The stored style is normalised first,
 * and the result picks both the colours and the cover component, so the two belong together. The
 * cover gets title, time and badge ready made, and the body below it adds the rows of details and
 * the numbers of people. The card keeps no state: whether the fonts are ready and what a press
 * does come from the list.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import { FONTS, SPACING } from '@/config/theme';
import { formatDayTimeLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Icon, type IconName } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { getStatusBadge } from '@/kit/values/status';
import { EVENT_THEMES, normalizeEventStyle, type EventTheme } from '../styles';
import { ClassicCover, EditorialCover, LightCover, NEON_CARD, NeonCover, PosterCover } from './covers';
import type { ListedEvent } from './fetchEvents';

/**
 * Looked up with the normalised style. The covers share one set of props, so the card can render
 * whichever it finds without knowing which it is.
 */
const COVERS = {
  classic: ClassicCover,
  neon: NeonCover,
  editorial: EditorialCover,
  poster: PosterCover,
  light: LightCover,
};

interface LineProps {
  icon: IconName;
  text?: string;
  theme: EventTheme;
  color?: string;
  strong?: boolean;
}

/**
 * The default colour also applies when `color` is passed as `undefined`, which the card does for
 * the time in styles other than classic.
 */
const Line = ({ icon, text, theme, color = theme.muted, strong }: LineProps) => (
  <View style={styles.line}>
    <Icon name={icon} size={14} color={theme.icon} />
    <Text numberOfLines={lineLimit(1)} style={[styles.text, strong && styles.strong, { color }]}>
      {text}
    </Text>
  </View>
);

interface Props {
  item: ListedEvent;
  /** The display fonts are loaded. */
  fontsReady: boolean;
  onPress: () => void;
}

/** One event of the list, a small counterpart of its page's head. */
export function EventListCard({ item, fontsReady, onPress }: Props) {
  const { t } = useTranslation('events');
  // The lookups below rely on this: a raw value such as 'Neon' would find neither a theme nor a
  // cover.
  const style = normalizeEventStyle(item.style);
  const theme = EVENT_THEMES[style];
  const Cover = COVERS[style];
  // With `||` an empty description gets the fallback title too, where `??` would leave the card
  // without one.
  const title = item.description || t('eventFallback');
  const when = formatDayTimeLabel(item.startTime);
  // Waiting comes before registered, so somebody registered for an event still to be approved sees
  // the pending badge. With neither, the value is falsy, and both the cover and the label leave it
  // out.
  const badge = item.isWaiting
    ? getStatusBadge('reservation', 'PENDING')
    : item.isRegistered && { text: t('registered'), variant: 'success' as const };
  // `spotsLeft` is tested by its type, so 0 free places is still written and an absent number is
  // not. `maxCapacity` is tested by truth, so 0 drops the part after the slash. With 8 people, a
  // maximum of 12 and 4 places left, the row reads "8/12" followed by the `spotsFree` text for 4.
  const { spaceName, creator, registeredPeople, maxCapacity, spotsLeft: n } = item;
  // The label puts the badge last, and the tests find cards by that order. The time has no row of
  // its own in the poster style, whose cover already shows it.
  return (
    <Pressable
      role="button"
      aria-label={[title, `${when} · ${spaceName}`, badge && badge.text].filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: style === 'neon' ? NEON_CARD : theme.card.bg, borderColor: theme.card.border },
        style === 'light' && styles.light,
        pressed && styles.pressed,
      ]}
    >
      <Cover event={item} theme={theme} title={title} when={when} badge={badge} fontsReady={fontsReady} />
      <View style={styles.body}>
        {style !== 'poster' && (
          <Line strong icon="clock" text={when} theme={theme} color={style === 'classic' ? theme.accent : undefined} />
        )}
        <Line icon="map-pin" text={spaceName} theme={theme} />
        {creator && <Line icon="user" text={t('responsible', { name: fullNameOf(creator) })} theme={theme} />}
        <View style={[styles.line, styles.footer, { borderTopColor: theme.card.border }]}>
          <Icon name="users" size={14} color={theme.icon} />
          <Text style={[styles.text, styles.strong, { color: theme.muted }]}>
            {registeredPeople}
            {!!maxCapacity && `/${maxCapacity}`}
            {typeof n === 'number' && t('spotsFree', { n })}
          </Text>
          <Icon name="chevron-right" size={18} color={theme.icon} />
        </View>
      </View>
    </Pressable>
  );
}

/**
 * `overflow` in `card` clips the cover to the rounded corners; without it, the square corners of
 * the picture would stick out.
 */
const styles = StyleSheet.create({
  card: { borderRadius: 16, borderWidth: 1, overflow: 'hidden' },
  light: { boxShadow: '0 2px 8px rgba(21, 26, 38, 0.06)' },
  pressed: { opacity: 0.85 },
  body: { gap: 6, paddingHorizontal: SPACING.lg, paddingTop: SPACING.sm, paddingBottom: SPACING.md },
  line: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  text: { flex: 1, fontFamily: FONTS.regular, fontSize: 13, lineHeight: 18 },
  strong: { fontFamily: FONTS.medium },
  footer: { marginTop: SPACING.xs, paddingTop: SPACING.sm, borderTopWidth: 1 },
});
