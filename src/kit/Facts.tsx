import { Fragment, type ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { Divider } from './Divider';
import { Icon, type IconName } from './Icon';

export interface Fact {
  label: string;
  /** A text, or an element like a badge. Facts without a value are left out. */
  value: ReactNode;
  /** Shown only if all facts of the list have one. Values are then below their labels, with room for long ones. */
  icon?: IconName;
  /** The colour of the value, and with an icon also of icon and label. */
  color?: string;
}

/** From this window width on, values stand in a column: at the card's other end, they would be far from their labels. */
const WIDE = 768;

const hasValue = ({ value }: Fact) => value !== undefined && value !== null && value !== '' && value !== false;

/** A record's details: labels and values, with a line between each two. */
export function Facts({ facts }: { facts: (Fact | false)[] }) {
  const isWide = useWindowDimensions().width >= WIDE;
  const shown = facts.filter((fact) => fact !== false && hasValue(fact)) as Fact[];
  if (!shown.length) return null;
  const hasIcons = shown.every(({ icon }) => icon); // a few icons among the rows would leave holes
  const inColumns = isWide && !hasIcons;
  return (
    <View style={styles.facts}>
      {shown.map(({ label, value, icon, color }, at) => {
        const texts = (
          <>
            <Text style={[styles.label, inColumns && styles.labelColumn, hasIcons && !!color && { color }]}>
              {label}
            </Text>
            {typeof value === 'string' || typeof value === 'number' ? (
              <Text selectable style={[styles.value, inColumns && styles.valueColumn, !!color && { color }]}>
                {value}
              </Text>
            ) : (
              value
            )}
          </>
        );
        return (
          <Fragment key={at}>
            {at > 0 && <Divider />}
            {icon && hasIcons ? (
              <View style={styles.iconRow}>
                <Icon name={icon} color={color ?? COLORS.accent} />
                <View style={styles.below}>{texts}</View>
              </View>
            ) : (
              <View style={inColumns ? styles.columns : styles.row}>{texts}</View>
            )}
          </Fragment>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  facts: { gap: SPACING.md },
  // A value that doesn't fit beside its label wraps below it.
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: SPACING.lg, rowGap: 2 },
  columns: { flexDirection: 'row', gap: SPACING.lg },
  labelColumn: { width: 200 },
  valueColumn: { flex: 1 },
  iconRow: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  below: { flex: 1, gap: 2 },
  label: TEXTS.small,
  value: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.text, maxWidth: '100%' },
});
