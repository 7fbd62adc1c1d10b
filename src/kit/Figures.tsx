import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../config/theme';
import { Card } from './Card';
import { Skeleton } from './Skeleton';
import { useIsTight } from './useIsTight';

interface Props {
  /** Without a value: a placeholder, until it is there. */
  figures: { label: string; value: string | number | undefined; color?: string }[];
}

/** A few numbers side by side, each over what it counts. */
export function Figures({ figures }: Props) {
  const item = [styles.item, { flexBasis: useIsTight() ? '50%' : 0 } as const];
  return (
    <Card style={styles.row}>
      {figures.map(({ label, value, color = COLORS.text }) =>
        value === undefined ? (
          <View key={label} style={[item, styles.placeholder]}>
            <Skeleton width={36} height={22} />
            <Skeleton width={56} height={12} />
          </View>
        ) : (
          <View key={label} accessible aria-label={`${label}: ${value}`} style={item}>
            <Text style={[styles.value, { color }]}>{value}</Text>
            <Text style={styles.label}>{label}</Text>
          </View>
        ),
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: SPACING.md,
    paddingVertical: SPACING.lg,
    paddingHorizontal: SPACING.sm,
  },
  item: { flexGrow: 1, flexShrink: 1, alignItems: 'center' },
  placeholder: { gap: SPACING.sm },
  value: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold, textAlign: 'center' },
  label: { ...TYPOGRAPHY.caption, letterSpacing: 0, color: COLORS.textSecondary, textAlign: 'center' },
});
