import { Platform } from 'react-native';
import { DarkTheme } from '@react-navigation/native';
import { COLORS, FONTS } from '@/config/theme';
import { steady } from '@/kit/layout/letters';

export const navigationTheme: typeof DarkTheme = {
  ...DarkTheme,
  colors: {
    primary: COLORS.accent,
    background: COLORS.background,
    card: COLORS.surface,
    text: COLORS.text,
    border: COLORS.border,
    notification: COLORS.danger,
  },
  fonts: {
    regular: { fontFamily: FONTS.regular, fontWeight: '400' },
    medium: { fontFamily: FONTS.medium, fontWeight: '500' },
    bold: { fontFamily: FONTS.semiBold, fontWeight: '600' },
    heavy: { fontFamily: FONTS.bold, fontWeight: '700' },
  },
};

/** The headers of screens, above the tabs and in them. */
export const headerOptions = {
  headerStyle: { backgroundColor: COLORS.surface },
  headerTintColor: COLORS.text,
  headerTitleStyle: {
    fontFamily: FONTS.semiBold,
    fontSize: steady(17),
    // Browsers let a long title begin right at the arrow that leads back, and lie over it.
    ...(Platform.OS === 'web' && { paddingHorizontal: 8, pointerEvents: 'none' as const }),
  },
  headerTitleAlign: 'center',
} as const;
