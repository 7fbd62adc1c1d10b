import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { Card } from './Card';
import { wordRoom } from './layout/letters';
import { useIsTight } from './layout/useIsTight';
import { Skeleton } from './loading/Skeleton';

interface Props {
  /** While a value is undefined, a loading placeholder is shown for it. */
  figures: { label: string; value: string | number | undefined; color?: string }[];
}

/** A card with a few numbers side by side, each above its label. */
export const Figures = (props: Props) => (
  <Card style={styles.card}>
    <FigureRow {...props} />
  </Card>
);

/** The same without the card, for a card that shows more. `parted` puts thin lines between the numbers. */
export function FigureRow({ figures, parted = false }: Props & { parted?: boolean }) {
  const isTight = useIsTight();
  const item = [styles.item, { flexBasis: isTight ? '50%' : 0 } as const];
  return (
    <View style={styles.row}>
      {figures.map(({ label, value, color = COLORS.text }, at) =>
        value === undefined ? (
          <View key={label} style={[item, styles.placeholder]}>
            <Skeleton width={36} height={22} />
            <Skeleton width={56} height={12} />
          </View>
        ) : (
          <View
            key={label}
            accessible
            aria-label={`${label}: ${value}`}
            style={[
              item,
              isTight && { minWidth: wordRoom(`${value}`, styles.value.fontSize) },
              parted && !isTight && at > 0 && styles.parted,
            ]}
          >
            <Text style={[styles.value, { color }]}>{value}</Text>
            <Text style={styles.label}>{label}</Text>
          </View>
        ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: SPACING.lg, paddingHorizontal: SPACING.sm },
  row: { flexDirection: 'row', flexWrap: 'wrap', rowGap: SPACING.md },
  item: { flexGrow: 1, flexShrink: 1, alignItems: 'center' },
  parted: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: COLORS.border },
  placeholder: { gap: SPACING.sm },
  value: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold, textAlign: 'center' },
  label: { ...TEXTS.tiny, textAlign: 'center' },
});
