import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { blend, normalizeHex, withAlpha } from '@/config/color';
import { COLORS, FONTS } from '@/config/theme';
import type { Tone } from './values/status';

export const BADGE_BG_ALPHA = 0.14;

/** The base colour, which tints the background, and the text's colour. */
export const BADGE_TONES: Record<Tone, { base: string; text: string }> = {
  neutral: { base: COLORS.gray600, text: COLORS.gray800 },
  accent: { base: COLORS.accent, text: COLORS.accentLight },
  success: { base: COLORS.success, text: COLORS.successLight },
  warning: { base: COLORS.warning, text: COLORS.warningLight },
  danger: { base: COLORS.danger, text: COLORS.dangerLight },
  info: { base: COLORS.info, text: COLORS.infoLight },
};

const ALIASES = { default: 'neutral', primary: 'accent', error: 'danger' } as const;
type BadgeVariant = Tone | keyof typeof ALIASES;

export function resolveBadgeVariant(variant: string): Tone {
  const tone = Object.hasOwn(ALIASES, variant) ? ALIASES[variant as keyof typeof ALIASES] : variant;
  return Object.hasOwn(BADGE_TONES, tone) ? (tone as Tone) : 'neutral';
}

export interface BadgeProps {
  text: string;
  variant?: BadgeVariant;
  size?: 'small' | 'medium' | 'large';
  /** Replaces the tone's colours. */
  color?: string;
  style?: StyleProp<ViewStyle>;
}

/** Lightened for the text, as in the tones: on its own tint, the colour itself would be too dark to read. */
const readable = (color: string) => (normalizeHex(color) ? blend(color, COLORS.white, 0.65) : color);

export function Badge({ text, variant = 'default', size = 'medium', color, style }: BadgeProps) {
  if (!text) return null;
  const tone = color ? { base: color, text: readable(color) } : BADGE_TONES[resolveBadgeVariant(variant)];
  const backgroundColor = normalizeHex(tone.base) ? withAlpha(tone.base, BADGE_BG_ALPHA) : COLORS.surfaceLight;
  return (
    <View style={[styles.place, style]}>
      <View style={[styles.pill, pills[size], { backgroundColor }]}>
        <Text style={[styles.text, texts[size], { color: tone.text }]}>{text}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // This outer view takes the place that the parent's `alignItems` gives it; the pill in it is as wide as its text.
  place: { maxWidth: '100%' },
  pill: { alignSelf: 'flex-start', maxWidth: '100%' },
  text: { textTransform: 'uppercase', letterSpacing: 0.5 },
});

const pills = StyleSheet.create({
  small: { paddingVertical: 3, paddingHorizontal: 8, borderRadius: 6 },
  medium: { paddingVertical: 5, paddingHorizontal: 12, borderRadius: 8 },
  large: { paddingVertical: 7, paddingHorizontal: 16, borderRadius: 10 },
});

const texts = StyleSheet.create({
  small: { fontSize: 12, lineHeight: 16, fontFamily: FONTS.semiBold },
  medium: { fontSize: 13, lineHeight: 18, fontFamily: FONTS.semiBold },
  large: { fontSize: 15, lineHeight: 20, fontFamily: FONTS.bold },
});
