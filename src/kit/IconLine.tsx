import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { BADGE_TONES } from './Badge';
import { Icon, type IconName } from './Icon';
import { letterRoom, lineLimit } from './layout/letters';
import type { Tone } from './values/status';

interface Props {
  icon: IconName;
  tone?: Tone;
  /** The most lines that the text may take; no limit unless set. */
  lines?: number;
  children: ReactNode;
}

/** A detail on a list's card, like a place or time. Renders nothing without a text. */
export function IconLine({ icon, tone, lines = 0, children }: Props) {
  if (!children) return null;
  const { base, text } = tone ? BADGE_TONES[tone] : { base: COLORS.textSecondary, text: COLORS.textSecondary };
  return (
    <View style={styles.line}>
      <Icon name={icon} size={16} color={base} style={styles.icon} />
      <Text numberOfLines={lineLimit(lines)} style={[styles.text, { color: text }]}>
        {children}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: SPACING.sm, maxWidth: '100%' }, // several may share a row that wraps
  icon: { marginTop: (letterRoom(20) - 16) / 2 }, // level with the first line
  text: { ...TYPOGRAPHY.bodySm, flexShrink: 1, minWidth: 0 }, // also a long address stays on the card
});
