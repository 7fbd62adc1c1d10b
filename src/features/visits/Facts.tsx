/*
 * Draws a list of facts as rows, with a hairline before each row but the first. Left-out facts are
 * removed before the rows are counted, so a missing first or last fact leaves no stray line.
 */
import { Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../config/theme';

interface Fact {
  label: string;
  value: string;
  /**
   * Shows the value in the success colour.
   */
  good?: boolean;
}

/** Labels and their values, a line between each two. `false` is left out. */
export function Facts({ facts }: { facts: (Fact | false)[] }) {
  // Lets callers write `condition && fact` in the list. An empty value isn't `false`, so its row
  // stays.
  const shown = facts.filter((fact) => fact !== false);
  // Without this, an empty view would still take part in the parent's spacing.
  if (!shown.length) return null;
  return (
    <View style={styles.facts}>
      {shown.map(({ label, value, good }, at) => (
        <Fragment key={at}>
          {at > 0 && <View style={styles.line} />}
          <View style={styles.row}>
            <Text style={styles.label}>{label}</Text>
            <Text style={[styles.value, good && styles.good]}>{value}</Text>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  facts: { gap: SPACING.md },
  line: { height: StyleSheet.hairlineWidth, backgroundColor: COLORS.border },
  // What doesn't fit beside its label stands below it.
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: SPACING.lg, rowGap: 2 },
  label: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  value: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.text, maxWidth: '100%' },
  good: { color: COLORS.success },
});
