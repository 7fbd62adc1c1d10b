import type { ReactNode } from 'react';
import { StyleSheet, Text, type StyleProp, type TextStyle } from 'react-native';
import { COLORS, TYPOGRAPHY } from '../config/theme';

/** The title of a card or of a part of a screen. */
export const Heading = ({ children, style }: { children: ReactNode; style?: StyleProp<TextStyle> }) => (
  <Text role="heading" aria-level={2} style={[styles.heading, style]}>
    {children}
  </Text>
);

const styles = StyleSheet.create({ heading: { ...TYPOGRAPHY.h4, color: COLORS.text } });
