/*
 * Draws the notice's cards in the layout that the theme names. `Cards` sets up the container and
 * looks for the card to highlight, then hands every card to `Row` in the "rows" layout and to
 * `Cell` in the others. Colours come from the theme, while text sizes of the values and vertical
 * distances come from `scaled`, so that the cards shrink with the rest of the page.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Polygon } from 'react-native-svg';
import { FONTS } from '@/config/theme';
import type { DensityStyles } from './density';
import { CardDrawing } from './ornaments';
import { SheetText } from './SheetText';
import type { SheetTheme, SheetVariant } from './themes';
import { hotCardIndex, symbolOf, type SheetCard } from './words';

interface Props {
  variant: SheetVariant;
  theme: SheetTheme;
  scaled: DensityStyles;
  cards: readonly SheetCard[];
}

/** The notice's highlights, such as date, hours and place: side by side or one below the other, as the theme says. */
export function Cards({ variant, theme, scaled, cards }: Props) {
  // Without `theme.hot` the index is -1, which equals no card's index, so no row is highlighted.
  const hot = theme.hot ? hotCardIndex(cards) : -1;
  // Also the key of the container's style: a new layout needs an entry of the same name in
  // `styles`.
  const layout = theme.cards;
  // Joined cards share one frame. The container draws it and clips its corners, and the cells add
  // just the lines between them.
  const joined = { borderColor: theme.card.border, backgroundColor: theme.card.bg };
  return (
    <View style={[styles[layout], layout === 'joined' && joined, scaled.cards]}>
      {cards.map((card, index) => {
        const props = { card, index, variant, theme, scaled };
        return layout === 'rows' ? (
          <Row key={index} {...props} isHot={index === hot} />
        ) : (
          <Cell key={index} {...props} />
        );
      })}
    </View>
  );
}

interface CardProps extends Omit<Props, 'cards'> {
  card: SheetCard;
  index: number;
}

/**
 * Taken by a card's position in the "notes" layout: the first leans 2 degrees to the left, the
 * second 1.5 to the right, the third 1 to the left.
 */
const TILTS = ['-2deg', '1.5deg', '-1deg'];

/**
 * One card as a column: drawing, label, an optional rule, value. In a joined layout it has no box
 * of its own, and from the second card on it draws a line at its left, so three cards get two
 * dividing lines.
 */
function Cell({ card: { label, value }, index, variant, theme, scaled }: CardProps) {
  const { card, cards } = theme;
  const isNote = cards === 'notes';
  const isBoxed = cards !== 'joined';
  const box = { backgroundColor: card.bg, borderColor: card.border, borderWidth: card.borderWidth };
  // Either a colour or false, and false leaves the rule out. An official notice has its own colour
  // whatever the layout; otherwise the "notes" layout takes the theme's accent.
  const ruled = variant === 'official' ? '#D9C9A3' : isNote && theme.accent;
  return (
    <View
      style={[
        styles.cell,
        scaled.cell,
        !isBoxed && index > 0 && { borderLeftWidth: 1, borderLeftColor: card.border },
        isBoxed && [box, { borderRadius: isNote ? 4 : 20 }],
        isNote && { transform: [{ rotate: TILTS[index] }] },
      ]}
    >
      <View style={[styles.iconBox, scaled.iconBox, isBoxed && styles.largeIconBox, { backgroundColor: card.iconBg }]}>
        <CardDrawing symbol={symbolOf(label)} color={card.icon} size={isBoxed ? 68 : 32} />
      </View>
      <SheetText style={[styles.inCell, styles.label, isBoxed && styles.largeLabel, { color: card.label }]}>
        {label.toUpperCase()}
      </SheetText>
      {!!ruled && <View style={[styles.rule, { backgroundColor: ruled }]} />}
      <SheetText
        style={[
          styles.inCell,
          styles.value,
          scaled.cellValue,
          variant === 'maintenance' && { fontFamily: FONTS.semiBold },
          { color: card.text },
        ]}
      >
        {value}
      </SheetText>
      {isNote && (
        <Svg width={34} height={34} style={styles.fold}>
          <Polygon points="34,0 34,34 0,34" fill="#F5C443" />
        </Svg>
      )}
    </View>
  );
}

/**
 * One card as a line across the page, with its drawing on the left. Line breaks in the value
 * become single blanks, with the blanks around them: "8:00 \n 12:00" is shown as "8:00 12:00".
 */
function Row({ card: { label, value }, isHot, theme, scaled }: CardProps & { isHot: boolean }) {
  const { card } = theme;
  // `isHot` already implies `theme.hot`, but the compiler can't tell, so it is tested again here.
  const colors = isHot && theme.hot ? theme.hot : card;
  // A highlighted row has a border in its background's colour. The border can't be seen but keeps
  // its width, so the row is laid out like its neighbours.
  const border = isHot ? colors.bg : card.border;
  return (
    <View
      style={[
        styles.row,
        scaled.row,
        { backgroundColor: colors.bg, borderColor: border, borderWidth: card.borderWidth },
      ]}
    >
      <View style={styles.rowIcon}>
        <CardDrawing symbol={symbolOf(label)} color={colors.icon} size={64} />
      </View>
      <View style={[styles.bar, { backgroundColor: isHot ? '#FFFFFF' : card.border }]} />
      <View style={styles.rowTexts}>
        <SheetText style={[styles.rowLabel, { color: colors.label }]}>{label.toUpperCase()}</SheetText>
        <SheetText style={[styles.rowValue, scaled.rowValue, { color: colors.text }]}>
          {value.replace(/\s*\n\s*/g, ' ')}
        </SheetText>
      </View>
    </View>
  );
}

/**
 * `value` and `rowValue` have no font size here because it comes from `scaled`. Sizes written in
 * this list stay the same at every density.
 */
const styles = StyleSheet.create({
  joined: { flexDirection: 'row', borderWidth: 1, borderRadius: 26, overflow: 'hidden' },
  boxes: { flexDirection: 'row', gap: 20 },
  notes: { flexDirection: 'row', gap: 20 },
  rows: { gap: 18 },

  cell: { flex: 1, alignItems: 'center', paddingHorizontal: 20 },
  iconBox: { width: 58, height: 58, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  largeIconBox: { width: 76, height: 76 },
  // Breaks a long mail address at the card's edge, before it runs over the next card.
  inCell: { maxWidth: '100%', textAlign: 'center' },
  label: { fontFamily: FONTS.extraBold, fontSize: 16, letterSpacing: 2 },
  largeLabel: { fontFamily: FONTS.black, fontSize: 22, letterSpacing: 1, lineHeight: 28 },
  rule: { width: '70%', height: 3, borderRadius: 2, marginTop: 14 },
  value: { fontFamily: FONTS.extraBold, marginTop: 9 },
  fold: { position: 'absolute', right: 0, bottom: 0 },

  row: { flexDirection: 'row', alignItems: 'center', borderRadius: 22, paddingHorizontal: 28 },
  rowIcon: { width: 84, alignItems: 'center' },
  bar: { alignSelf: 'stretch', width: 3, borderRadius: 2, marginHorizontal: 28 },
  rowTexts: { flex: 1, gap: 4 },
  rowLabel: { fontFamily: FONTS.extraBold, fontSize: 24, letterSpacing: 1.5 },
  rowValue: { fontFamily: FONTS.black },
});
