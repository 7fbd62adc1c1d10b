import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp, type TextStyle } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { Icon, type IconName } from './Icon';

interface Props {
  /** 1: what the whole page is about. */
  level?: 1 | 2;
  icon?: IconName;
  iconColor?: string;
  children: ReactNode;
  /** Of the text. */
  style?: StyleProp<TextStyle>;
}

/** The title of a card, of a part of a screen, or of all of it. */
export function Heading({ level = 2, icon, iconColor = COLORS.accent, children, style }: Props) {
  const title = (
    <Text
      role="heading"
      aria-level={level}
      style={[styles.title, level === 1 && TYPOGRAPHY.h2, !!icon && styles.beside, style]}
    >
      {children}
    </Text>
  );
  if (!icon) return title;
  return (
    <View style={styles.row}>
      <Icon name={icon} color={iconColor} />
      {title}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  title: { ...TYPOGRAPHY.h4, color: COLORS.text },
  beside: { flex: 1 },
});
