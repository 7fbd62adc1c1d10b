/*
 * Lays out the whole notice on a page of fixed size and fits its text to the room there is. The
 * variant picks the theme and the ornaments, `useFit` supplies a density, and `densityStyles`
 * turns that into the sizes handed to the head, body, cards and note. The heights of the area and
 * of the column inside it go back to `useFit` through `onLayout`, which closes the loop. The foot
 * stands outside the area, so it is neither cut off nor made smaller.
 */
import { memo, useMemo, type Ref } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { FONTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Cards } from './Cards';
import { densityStyles, type DensityStyles } from './density';
import { Head } from './Head';
import { SheetLetterhead, SIDE, type Letterhead } from './Letterhead';
import { BellIcon, Confetti, HazardTape, TelqaLogo } from './ornaments';
import { SheetText } from './SheetText';
import { SHEET_THEMES, variantOf, type SheetTheme } from './themes';
import { useFit } from './useFit';
import { capsRuns, shownCards, type SheetCard } from './words';

/**
 * `HazardTape` and `Confetti` have 1080 and 1620 written into their drawings, so a change of the
 * page's size must be made there as well.
 */
export const SHEET_WIDTH = 1080;
export const SHEET_HEIGHT = 1620;

/**
 * Includes the letterhead's fields, so that the props can be passed on to `SheetLetterhead` as
 * they are.
 */
export interface SheetProps extends Letterhead {
  /** One of the announcements' styles; any other is shown as "classic". */
  variant?: string;
  subtitle?: string;
  intro?: string;
  cards?: readonly Partial<SheetCard>[];
  note?: string;
  /** Change it to have the text fitted again though it is the same: `onFit` is then called again. */
  round?: number;
  /** Called once the text is fitted. `isWhole` is false if it is too long even at its smallest size. */
  onFit?: (isWhole: boolean) => void;
  /** The page's view, to take its picture. */
  ref?: Ref<ViewInstance>;
}

/** The printed notice: one page of 1,080 by 1,620, whatever the screen. */
export const ComunicadoSheet = memo(function ComunicadoSheet(props: SheetProps) {
  // `memo` compares the props one by one and by identity: a caller that passes a new `cards` array
  // or a new `onFit` each time has the page rendered each time.
  const { subtitle, intro, note, round, onFit, ref } = props;
  const variant = variantOf(props.variant);
  const theme: SheetTheme = SHEET_THEMES[variant];
  const cards = shownCards(props.cards);
  // The content goes in as a string, so a new `cards` array with the same words gives the same
  // value. `fit.column` is the column's React key below: when it changes, the column is mounted
  // anew and reports its height again, even if that height is the same as before.
  const fit = useFit(JSON.stringify([variant, subtitle, intro, cards, note]), { round, onFit });
  // Sizes are rounded to whole numbers: at a density of 0.85 the body goes from 30 on lines of 46
  // to 26 on lines of 39, and the heading from 104 to 88.
  const scaled = useMemo(() => densityStyles(fit.density), [fit.density]);
  // An alert has its letterhead and head together in a coloured band inside the column, so there
  // the letterhead counts towards the measured height. In the other variants it stands above the
  // area and leaves less room for it. The page's top padding is dropped for an alert so that the
  // band begins at the very edge.
  const isAlert = variant === 'alert';

  // `variant` must come after the spread: it replaces the caller's text, which may be missing or
  // unknown, with the one that `variantOf` settled on.
  const letterhead = <SheetLetterhead {...props} variant={variant} theme={theme} />;
  const head = <Head variant={variant} theme={theme} scaled={scaled} subject={subtitle} />;
  return (
    <View
      ref={ref}
      collapsable={false}
      style={[styles.page, isAlert && { paddingTop: 0 }, { backgroundColor: theme.bg }]}
    >
      {variant === 'official' && <View style={styles.frame} />}
      {variant === 'maintenance' && <HazardTape />}
      {variant === 'celebration' && <Confetti />}
      {!isAlert && letterhead}
      <View style={styles.area} onLayout={fit.onAreaLayout}>
        <View key={fit.column} collapsable={false} onLayout={fit.onColumnLayout} style={styles.column}>
          {isAlert ? (
            <View style={styles.band}>
              {letterhead}
              {head}
            </View>
          ) : (
            head
          )}
          <Body theme={theme} scaled={scaled} text={intro} strongColor={strongColorOf(variant, theme)} />
          {cards.length > 0 && <Cards variant={variant} theme={theme} scaled={scaled} cards={cards} />}
          {!!note?.trim() && (
            <Note
              isClassic={variant === 'classic'}
              isBare={variant === 'maintenance'}
              theme={theme}
              scaled={scaled}
              text={note}
            />
          )}
        </View>
      </View>
      <Foot isClassic={variant === 'classic'} isThick={variant === 'maintenance'} theme={theme} />
    </View>
  );
});

/**
 * The colour of words in capitals within the body, used where the theme has `strongCaps`.
 */
const strongColorOf = (variant: string, theme: SheetTheme) =>
  variant === 'alert' || variant === 'celebration' ? '#FFFFFF' : theme.text;

interface TextProps {
  theme: SheetTheme;
  scaled: DensityStyles;
  text?: string;
}

/**
 * Strong runs are texts nested in the outer one, so they flow on in the same paragraph and inherit
 * its size and line height. Without an intro an empty text is still drawn, and its top margin
 * remains.
 */
const Body = ({ theme, scaled, text = '', strongColor }: TextProps & { strongColor: string }) => (
  <SheetText style={[styles.body, scaled.body, { color: theme.body, textAlign: theme.bodyAlign }]}>
    {theme.strongCaps
      ? capsRuns(text).map((run, index) =>
          run.strong ? (
            <SheetText key={index} style={{ fontFamily: FONTS.extraBold, color: strongColor }}>
              {run.text}
            </SheetText>
          ) : (
            run.text
          ),
        )
      : text}
  </SheetText>
);

/**
 * The order of the styles matters, as later ones win. The classic note keeps the border of 1 from
 * `styles.note`, the others get 2, and `isBare` then takes it back to 0 along with the side
 * padding.
 */
function Note({ isClassic, isBare, theme, scaled, text }: TextProps & { isClassic: boolean; isBare: boolean }) {
  const { note } = theme;
  return (
    <View
      style={[
        styles.note,
        scaled.note,
        !isClassic && { borderWidth: 2 },
        note.centered && { justifyContent: 'center', borderRadius: 28 },
        isBare && { borderWidth: 0, paddingHorizontal: 0 },
        { backgroundColor: note.bg, borderColor: note.border },
      ]}
    >
      {note.bell && (
        <View style={[styles.bell, { borderColor: note.icon }]}>
          <BellIcon color={note.icon} />
        </View>
      )}
      <SheetText style={[styles.noteText, scaled.noteText, note.centered && styles.centeredNote, { color: note.text }]}>
        {text}
      </SheetText>
    </View>
  );
}

interface FootProps {
  theme: SheetTheme;
  isClassic: boolean;
  isThick: boolean;
}

/**
 * The page's last line. The parts of each sentence are put together without a blank between them,
 * so any blank has to come with the translated text.
 */
function Foot({ theme: { foot }, isClassic, isThick }: FootProps) {
  const { t } = useTranslation('components');
  return (
    <View style={[styles.foot, { borderTopWidth: isThick ? 3 : 1, borderTopColor: foot.line }]}>
      <SheetText style={[styles.who, !isClassic && { fontFamily: FONTS.medium, fontSize: 24 }, { color: foot.who }]}>
        {t('comunicado.signOff')}
        <SheetText style={{ fontFamily: FONTS.extraBold, color: foot.admin }}>
          {t('comunicado.theAdministration')}
        </SheetText>
      </SheetText>
      <View style={styles.brand}>
        <TelqaLogo color={foot.brand} />
        <SheetText style={[styles.via, { color: foot.via }]}>
          {t('comunicado.sentWith')}
          <SheetText style={{ fontFamily: FONTS.extraBold, color: foot.brand }}>Telqa Home</SheetText>
        </SheetText>
      </View>
    </View>
  );
}

/**
 * Of the page's 1,620, the paddings of 66 and 54 leave 1,500 for letterhead, area and foot; the
 * area takes what the other two and its own bottom margin of 24 don't use. The band's negative
 * margins undo the area's side padding so that its colour reaches both page edges, and its own
 * padding brings the text back in line with the rest.
 */
const styles = StyleSheet.create({
  page: {
    width: SHEET_WIDTH,
    height: SHEET_HEIGHT,
    overflow: 'hidden',
    paddingTop: 66,
    paddingBottom: 54,
  },
  frame: { position: 'absolute', top: 22, right: 22, bottom: 22, left: 22, borderWidth: 3, borderColor: '#B99A57' },
  // Cuts off what is too long. It is as wide as the page, so that the corners of tilted cards aren't cut as well.
  area: { flex: 1, marginBottom: 24, paddingHorizontal: SIDE, overflow: 'hidden' },
  // Keeps the height of its content, also when there is less room: `useFit` measures it.
  column: { flexShrink: 0 },
  band: {
    marginHorizontal: -SIDE,
    marginBottom: 6,
    paddingTop: 50,
    paddingHorizontal: SIDE,
    paddingBottom: 40,
    backgroundColor: '#C2322B',
  },
  body: { fontFamily: FONTS.regular },
  note: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 32, borderWidth: 1, borderRadius: 20 },
  bell: {
    width: 56,
    height: 56,
    marginRight: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 28,
  },
  noteText: { flex: 1, fontFamily: FONTS.regular },
  centeredNote: { textAlign: 'center', fontFamily: FONTS.semiBold },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginHorizontal: SIDE,
    paddingTop: 30,
  },
  who: { fontFamily: FONTS.extraBold, fontSize: 22 },
  brand: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  via: { fontFamily: FONTS.bold, fontSize: 17 },
});
