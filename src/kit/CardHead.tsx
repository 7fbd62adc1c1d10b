import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { letterRoom, lineLimit } from './layout/letters';

interface Props {
  title: string;
  subtitle?: string;
  /** The most lines that title and subtitle may take each; no limit unless set. */
  lines?: number;
  /** For what is no longer in use: a paler title. */
  dimmed?: boolean;
  /** Badges at the end, below each other. */
  children?: ReactNode;
}

/** The head of a card in a list: a title, and badges with the record's status. */
export const CardHead = ({ title, subtitle, lines = 0, dimmed = false, children }: Props) => (
  <View style={styles.head}>
    <View style={[styles.texts, { flexBasis: letterRoom(140) }]}>
      <Text numberOfLines={lineLimit(lines)} style={[styles.title, dimmed && styles.dimmed]}>
        {title}
      </Text>
      {!!subtitle && (
        <Text numberOfLines={lineLimit(lines)} style={styles.subtitle}>
          {subtitle}
        </Text>
      )}
    </View>
    {!!children && <View style={styles.badges}>{children}</View>}
  </View>
);

const styles = StyleSheet.create({
  // With large letters the badges go below, before names are broken within a word.
  head: { flexGrow: 1, flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  // Without `flexShrink`: with it, phones take the basis of a row's only flexible part for 0, and the row never wraps.
  texts: { flexGrow: 1, maxWidth: '100%' },
  title: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.text },
  dimmed: { color: COLORS.textSecondary },
  subtitle: TEXTS.small,
  badges: { gap: SPACING.xs },
});
