/*
 * Puts a caption, announced as a heading, above the children of a gallery entry, and lays them out
 * in a column or, with `row`, side by side.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';

/** A component in one of its states, below its name. */
export const Example = ({ name, row, children }: { name: string; row?: boolean; children: ReactNode }) => (
  <View style={styles.example}>
    <Text role="heading" style={styles.name}>
      {name}
    </Text>
    <View style={row ? styles.row : styles.column}>{children}</View>
  </View>
);

/**
 * A row wraps, so a long series of buttons or icons continues on the next line.
 */
const styles = StyleSheet.create({
  example: { gap: SPACING.sm, marginBottom: SPACING.xl },
  name: { ...TYPOGRAPHY.caption, color: COLORS.textAccent },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md },
  column: { gap: SPACING.md },
});
