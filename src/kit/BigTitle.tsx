import { StyleSheet, Text, useWindowDimensions, type StyleProp, type TextProps, type TextStyle } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { EVENT_FONTS } from './displayFonts';

/** A letter's width as a share of the font size, on the safe side. Titles in the heaviest face are in capitals. */
const LETTER_WIDTHS: Record<string, number> = {
  [FONTS.black]: 0.68,
  [EVENT_FONTS.script]: 0.38,
  [EVENT_FONTS.serif]: 0.58,
  [EVENT_FONTS.poster]: 0.41,
};

/** The phone's text size setting enlarges titles up to this size at most. */
const LARGE = 40;

interface Props extends TextProps {
  children: string;
  /** Has to name the font family, size and line height: those for where there is enough room. */
  style: StyleProp<TextStyle>;
  /** How much of the screen's width the title can't use: margins, and what is beside it. */
  beside?: number;
}

/** A title in large letters. They shrink until its longest word fits, or all of it with `numberOfLines={1}`. */
export function BigTitle({ children, style, beside = 2 * SPACING.lg, ...text }: Props) {
  const { width, fontScale } = useWindowDimensions();
  const { fontFamily = '', fontSize = 0, lineHeight = 0 } = StyleSheet.flatten(style) ?? {};
  const words = text.numberOfLines === 1 ? [children] : children.split(/\s+/);
  const longest = Math.max(...words.map((word) => word.length));
  const fitting = (width - beside) / (longest * (LETTER_WIDTHS[fontFamily] ?? 0.62));
  const size = Math.min(fontSize * fontScale, Math.max(fontSize, LARGE), fitting);
  const scale = size / fontSize / fontScale;
  return (
    <Text {...text} style={[style, { fontSize: fontSize * scale, lineHeight: lineHeight * scale }]}>
      {children}
    </Text>
  );
}
