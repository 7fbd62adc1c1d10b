import { StyleSheet, Text, useWindowDimensions, type StyleProp, type TextProps, type TextStyle } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { EVENT_FONTS } from './displayFonts';

/** How wide a letter is, of its size: rather more than in most words. In the heaviest face, titles stand in capitals. */
const LETTER_WIDTHS: Record<string, number> = {
  [FONTS.bold]: 0.56,
  [FONTS.extraBold]: 0.56,
  [FONTS.black]: 0.68,
  [EVENT_FONTS.script]: 0.38,
  [EVENT_FONTS.serif]: 0.53,
  [EVENT_FONTS.poster]: 0.41,
};

/** What is this large doesn't grow with the letters that the phone's owner has set. */
const LARGE = 40;

interface Props extends TextProps {
  children: string;
  /** With the face, size and line height that it has where there is room. */
  style: StyleProp<TextStyle>;
  /** How much of the screen's width is not the title's. */
  beside?: number;
}

/** A title in large letters: smaller ones where its longest word would be broken, or all of it has one line. */
export function BigTitle({ children, style, beside = 2 * SPACING.lg, ...text }: Props) {
  const { width, fontScale } = useWindowDimensions();
  const { fontFamily = '', fontSize = 0, lineHeight = 0 } = StyleSheet.flatten(style) ?? {};
  const words = text.numberOfLines === 1 ? [children] : children.split(/\s+/);
  const longest = Math.max(...words.map((word) => word.length));
  const fitting = (width - beside) / (longest * (LETTER_WIDTHS[fontFamily] ?? 0.56));
  const size = Math.min(fontSize * fontScale, Math.max(fontSize, LARGE), fitting);
  const scale = size / fontSize / fontScale;
  return (
    <Text {...text} style={[style, { fontSize: fontSize * scale, lineHeight: lineHeight * scale }]}>
      {children}
    </Text>
  );
}
