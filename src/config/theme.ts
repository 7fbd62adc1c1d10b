/*
 * Holds the design values that the rest of the app styles itself with: colours, distances,
 * corners, shadows, fonts and ready text styles. The later tables build on the earlier ones: a
 * text style takes its font from FONTS and its colour from COLORS, and the glow takes the accent
 * colour. All of it is computed once, when the module loads, so a constant must stand above those
 * that read it. A changed base value then reaches the derived styles by itself.
 */
import type { UserRole } from '@/api/enums';

/** The one theme: dark, gold on navy. The greys run inverted: `gray900` is nearly white. */
export const COLORS = {
  primary: '#C9A96E',
  primaryLight: '#DFC291',
  primaryDark: '#8A7548',
  accent: '#C9A96E',
  accentLight: '#DFC291',
  accentDark: '#8A7548',
  accentSubtle: 'rgba(201, 169, 110, 0.08)',
  accentHover: '#B89A60',
  accentPressed: '#A68B52',

  gray900: '#F1F3F8',
  gray800: '#D4D8E3',
  gray700: '#B0B7C8',
  gray600: '#8B95A8',
  gray500: '#6A7588',
  gray400: '#5A6478',
  gray300: '#3A4460',
  gray200: '#2A3450',
  gray100: '#131A2B',

  success: '#34D399',
  successLight: '#6EE7B7',
  successDark: '#059669',

  warning: '#FBBF24',
  warningLight: '#FCD34D',
  warningDark: '#D97706',

  danger: '#F87171',
  dangerLight: '#FCA5A5',
  dangerDark: '#DC2626',
  dangerHover: '#EF4444',
  dangerPressed: '#B91C1C',

  info: '#60A5FA',
  infoLight: '#93C5FD',
  infoDark: '#2563EB',

  white: '#FFFFFF',
  black: '#000000',

  background: '#0B0F1A',
  backgroundElevated: '#131A2B',
  surface: '#1A2035',
  surfaceLight: '#212A3E',
  surfaceHighlight: '#2A3450',

  border: 'rgba(255, 255, 255, 0.10)',
  borderLight: 'rgba(255, 255, 255, 0.06)',
  borderAccent: '#C9A96E',

  text: '#F1F3F8',
  textSecondary: '#8B95A8',
  textTertiary: '#7F8AA0',
  textInverse: '#0B0F1A',
  onAccent: '#0B0F1A',
  textAccent: '#DFC291',

  inputBackground: '#111827',
  card: '#1A2035',

  error: '#F87171',
  errorLight: '#FCA5A5',

  overlay: 'rgba(11, 15, 26, 0.5)',
  overlayLight: 'rgba(11, 15, 26, 0.25)',
  overlayHeavy: 'rgba(11, 15, 26, 0.80)',
  overlayAccent: 'rgba(201, 169, 110, 0.08)',
} as const;

/** Marks people and entries by role. */
export const ROLE_COLORS: Record<UserRole, string> = {
  SUPER_ADMIN: '#A78BFA',
  ADMIN: '#60A5FA',
  SECURITY: '#FBBF24',
  OWNER: '#34D399',
  RESIDENT: '#2DD4BF',
  BOARD: '#818CF8',
};

/**
 * The steps grow: 4 apart up to `lg`, then 8, and 16 for the last. The same key is another number
 * in each scale: `xl` is 24 here, 20 in RADIUS and 48 in ICON_SIZES, so they can't stand in for
 * each other.
 */
export const SPACING = { xs: 4, sm: 8, md: 12, lg: 16, xl: 24, xxl: 32, xxxl: 48 } as const;
/**
 * `full` is far more than half the side of a usual control, so the corners meet: a wide button
 * becomes a pill, a square a circle.
 */
export const RADIUS = { xs: 4, sm: 8, md: 12, lg: 16, xl: 20, xxl: 24, full: 9999 } as const;
export const ICON_SIZES = { xs: 16, sm: 20, md: 24, lg: 32, xl: 48 } as const;

/** Android uses the elevation only, browsers the rest. */
const shadow = (
  height: number,
  shadowOpacity: number,
  shadowRadius: number,
  elevation: number,
  shadowColor = '#000',
) => ({
  shadowColor,
  shadowOffset: { width: 0, height },
  shadowOpacity,
  shadowRadius,
  elevation,
});

/**
 * `medium`, for example, falls 4 down, is blurred by 10 at 35 % opacity and has elevation 4.
 * `none` spells out zeros instead of being empty, so that it can cancel a shadow set earlier in a
 * style array. `glow` has no offset and spreads evenly to all sides.
 */
export const SHADOWS = {
  none: shadow(0, 0, 0, 0, 'transparent'),
  small: shadow(2, 0.25, 4, 2),
  medium: shadow(4, 0.35, 10, 4),
  large: shadow(8, 0.45, 20, 8),
  glow: shadow(0, 0.3, 12, 6, COLORS.accent),
};

/** Inter's weights, under the names they are loaded by. */
export const FONTS = {
  regular: 'Inter_400Regular',
  medium: 'Inter_500Medium',
  semiBold: 'Inter_600SemiBold',
  bold: 'Inter_700Bold',
  extraBold: 'Inter_800ExtraBold',
  black: 'Inter_900Black',
} as const;

/**
 * Line heights are absolute, not factors: whoever changes a `fontSize` has to adapt `lineHeight`
 * too. The weight lies in the font family, so another weight means another `fontFamily`, as in
 * `TEXTS.strong`, and no `fontWeight`. A style that spreads an entry inherits its `letterSpacing`,
 * which is why `TEXTS.tiny` sets the 0.5 of `caption` back to 0.
 */
export const TYPOGRAPHY = {
  h1: { fontSize: 28, fontFamily: FONTS.extraBold, lineHeight: 36, letterSpacing: -0.8 },
  h2: { fontSize: 24, fontFamily: FONTS.bold, lineHeight: 32, letterSpacing: -0.6 },
  h3: { fontSize: 20, fontFamily: FONTS.semiBold, lineHeight: 28, letterSpacing: -0.4 },
  h4: { fontSize: 18, fontFamily: FONTS.semiBold, lineHeight: 24, letterSpacing: -0.3 },
  bodyLg: { fontSize: 16, fontFamily: FONTS.regular, lineHeight: 24 },
  body: { fontSize: 15, fontFamily: FONTS.regular, lineHeight: 22 },
  bodySm: { fontSize: 14, fontFamily: FONTS.regular, lineHeight: 20 },
  caption: { fontSize: 12, fontFamily: FONTS.medium, lineHeight: 16, letterSpacing: 0.5 },
  label: { fontSize: 14, fontFamily: FONTS.medium, lineHeight: 18, letterSpacing: 0.3 },
  button: { fontSize: 15, fontFamily: FONTS.semiBold, lineHeight: 20, letterSpacing: 0.3 },
} as const;

/** The usual texts of a screen: names, what there is to read, and details in three sizes. */
export const TEXTS = {
  strong: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, color: COLORS.text },
  plain: { ...TYPOGRAPHY.body, color: COLORS.text },
  quiet: { ...TYPOGRAPHY.body, color: COLORS.textSecondary },
  small: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  tiny: { ...TYPOGRAPHY.caption, letterSpacing: 0, color: COLORS.textSecondary },
} as const;
