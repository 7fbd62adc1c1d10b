/*
 * Draws the top of an event's page as three blocks: the cover, the title with its kicker and
 * instructor, and tiles with the facts. The props are passed on whole to the cover and the kicker,
 * while the texts shown here come ready-made in `info`. The serif faces are used only when
 * `fontsReady` is true, so the page can be drawn before that.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { EVENT_FONTS } from '@/kit/displayFonts';
import { letterRoom } from '@/kit/layout/letters';
import { coverOf, EventCover } from '../../EventCover';
import { Kicker, Title, type HeroProps } from './parts';

/** A page of a magazine: picture, title in a serif face, and the facts in tiles. */
export function EditorialHero(props: HeroProps) {
  const { t } = useTranslation('events');
  // Without the fonts, the title keeps the bold family of its base style, which `titleFace`
  // otherwise overrides by coming later in the list. The instructor's line switches between two
  // styles instead, because the plain one needs `fontStyle` to look italic.
  const { theme, info, fontsReady } = props;
  const { title, when, spots, cost, responsible, instructor } = info;
  // A value of undefined drops its tile, while an empty string would still get one. The names are
  // also the React keys, so no two may read the same.
  const tiles = [
    { name: t('detail.tileWhen'), value: when },
    { name: t('detail.tileSpots'), value: spots },
    { name: t('detail.tileCost'), value: cost },
    { name: t('detail.tileResponsible'), value: responsible },
  ];
  return (
    <View style={styles.hero}>
      <EventCover {...coverOf(props)} style={styles.cover} />
      <View style={styles.texts}>
        <Kicker {...props} />
        <Title style={[styles.title, { color: theme.text }, fontsReady && styles.titleFace]}>{title}</Title>
        {!!instructor && (
          <Text style={[styles.instructor, fontsReady ? styles.instructorFace : styles.instructorPlain]}>
            {t('detail.byInstructor', { name: instructor })}
          </Text>
        )}
      </View>
      <View style={styles.tiles}>
        {tiles.map(
          ({ name, value }) =>
            value !== undefined && (
              <View
                key={name}
                style={[styles.tile, { backgroundColor: theme.card.bg, borderColor: theme.card.border }]}
              >
                <Text style={[styles.name, { color: theme.accent }]}>{name}</Text>
                <Text style={[styles.value, { color: theme.muted }]}>{value}</Text>
              </View>
            ),
        )}
      </View>
    </View>
  );
}

/**
 * Two tiles can share a row: twice 47% is 94%, which leaves 6% for the gap, and a third doesn't
 * fit. `flexGrow` stretches a tile that is left alone in its row.
 */
const styles = StyleSheet.create({
  hero: { gap: SPACING.lg },
  cover: { height: 220, borderBottomLeftRadius: 26, borderBottomRightRadius: 26 },
  texts: { gap: SPACING.xs, paddingHorizontal: SPACING.lg },
  title: { fontFamily: FONTS.bold, fontSize: 28, lineHeight: 34 },
  titleFace: { fontFamily: EVENT_FONTS.serif },
  instructor: { fontSize: 15, lineHeight: 22, color: '#B9C6B8' },
  instructorFace: { fontFamily: EVENT_FONTS.serifItalic },
  instructorPlain: { fontFamily: FONTS.regular, fontStyle: 'italic' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm, paddingHorizontal: SPACING.lg },
  tile: {
    minWidth: '47%',
    flexGrow: 1,
    flexBasis: letterRoom(105),
    gap: 4,
    padding: SPACING.md,
    borderRadius: 12,
    borderWidth: 1,
  },
  name: { fontFamily: FONTS.bold, fontSize: 10, letterSpacing: 0.9, textTransform: 'uppercase' },
  value: { fontFamily: FONTS.medium, fontSize: 13.5, lineHeight: 19 },
});
