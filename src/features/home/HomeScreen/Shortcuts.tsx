/*
 * Draws shortcut cards in two ways, as tiles in a grid or as rows in a list. Both translate the
 * card's title, use its key for React and for tests, and hand a press to `openTile` together with
 * the translated title. Neither decides who may see a card: they draw what they are given, in that
 * order.
 */
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { IconTile } from '@/kit/IconTile';
import { lineLimit, wordRoom } from '@/kit/layout/letters';
import { TileGrid } from '@/kit/layout/TileGrid';
import { ListRow } from '@/kit/lists/ListRow';
import type { Block } from '@/kit/loading/InTurn';
import type { Navigation } from '@/kit/routing/openRoute';
import { SectionTitle } from '@/kit/SectionHead';
import { openTile } from '../target';
import type { FeatureCard } from './featureCards';

/**
 * From this window width on, 900 included, the grid has six columns whatever the length of the
 * words.
 */
const WIDE = 900;

interface Props {
  cards: FeatureCard[];
  navigation: Navigation;
}

/** Six tiles a row in wide windows, else three; two if large letters leave no room for the longest word. */
export function Tiles({ cards, navigation }: Props) {
  const { t } = useTranslation('home');
  const { width } = useWindowDimensions();
  // Room for one tile of three: the window less the padding on both sides, split in three, less a
  // gap. With a padding of 16 and a gap of 8, a window of 390 would give (390 - 32) / 3 - 8, about
  // 111.
  const third = (width - 2 * SPACING.lg) / 3 - SPACING.sm;
  // Measured on the translated titles, so the number of columns can differ between languages.
  // Without cards this is -Infinity, which no width is below, and the grid keeps three columns.
  const longestWord = Math.max(...cards.map(({ title }) => wordRoom(t(title), styles.tileTitle.fontSize)));
  return (
    <View style={styles.section}>
      <SectionTitle title={t('quickAccess')} />
      <TileGrid columns={width >= WIDE ? 6 : third < longestWord ? 2 : 3} gap={SPACING.sm} rowGap={SPACING.md}>
        {cards.map((card) => (
          <Pressable
            key={card.key}
            role="button"
            aria-label={t(card.title)}
            testID={card.key}
            onPress={() => openTile(navigation, card, t(card.title))}
            style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
          >
            <IconTile icon={card.icon} size={48} />
            <Text numberOfLines={lineLimit(2)} style={styles.tileTitle}>
              {t(card.title)}
            </Text>
          </Pressable>
        ))}
      </TileGrid>
    </View>
  );
}

interface RowsProps extends Props {
  /** Its answer decides whether one of the cards is shown. Read by `InTurn`, which waits for it. */
  load?: Block['load'];
  /**
   * Left out for a block without a heading, like the smart home rows.
   */
  title?: string;
  /** How many unread matters wait behind a card, by its key. */
  badges?: Record<string, number>;
}

/** Shortcuts as a list. Nothing without any. */
export function Rows({ title, cards, navigation, badges }: RowsProps) {
  // Stays above the early return, because React needs the same hooks on each render, even while
  // there are no cards.
  const { t } = useTranslation('home');
  if (!cards.length) return null;
  return (
    <View style={styles.section}>
      {title && <SectionTitle title={title} />}
      {cards.map((card) => (
        <ListRow
          key={card.key}
          testID={card.key}
          icon={card.icon}
          title={t(card.title)}
          subtitle={card.description && t(card.description)}
          subtitleLines={0}
          badgeCount={badges?.[card.key]}
          onPress={() => openTile(navigation, card, t(card.title))}
          style={[styles.row, card.description && styles.highlighted]}
        />
      ))}
    </View>
  );
}

/**
 * `Tiles` also reads the font size of `tileTitle` to measure words, so changing it moves the point
 * where the grid falls back to two columns.
 */
const styles = StyleSheet.create({
  section: { gap: SPACING.sm },
  tile: {
    flexGrow: 1,
    alignItems: 'center',
    gap: SPACING.sm,
    paddingVertical: SPACING.md,
    paddingHorizontal: SPACING.xs,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  tileTitle: { fontFamily: FONTS.medium, fontSize: 13, lineHeight: 17, color: COLORS.text, textAlign: 'center' },
  row: { borderRadius: RADIUS.lg, borderWidth: 1, borderColor: COLORS.border, backgroundColor: COLORS.surface },
  highlighted: { borderColor: COLORS.borderAccent },
});
