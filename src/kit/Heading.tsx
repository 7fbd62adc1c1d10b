import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type StyleProp, type TextStyle } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { Icon, type IconName } from './Icon';

interface Props {
  /** 1 for the title of the whole page, 2 for that of a part. */
  level?: 1 | 2;
  icon?: IconName;
  iconColor?: string;
  children: ReactNode;
  /** The text's style. */
  style?: StyleProp<TextStyle>;
}

/** The title of a card, of a part of a page, or of the page itself. */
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
