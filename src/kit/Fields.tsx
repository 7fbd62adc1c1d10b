import { Children, isValidElement, useMemo, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SPACING } from '../config/theme';
import { Card } from './Card';
import { RowLabels } from './FieldFrame';
import { letterRoom } from './letters';

/** Fields that belong together, in a card or below a heading. `FormScreen` and `Sheet` keep theirs apart themselves. */
export const Fields = ({ card, children }: { card?: boolean; children: ReactNode }) =>
  card ? <Card gap={SPACING.lg}>{children}</Card> : <View style={styles.column}>{children}</View>;

interface RowProps {
  children: ReactNode;
  /** Where fields would get narrower than this, they stand below each other. */
  narrowest?: number;
}

/** Fields side by side, each as wide as the others and level with them, whatever their labels and errors need. */
export function FieldRow({ children, narrowest = 120 }: RowProps) {
  const [heights, setHeights] = useState<ReadonlyMap<object, number>>(new Map());
  const labels = useMemo(
    () => ({
      height: Math.max(0, ...heights.values()),
      tell: (label: object, height: number) =>
        setHeights((was) => (was.get(label) === height ? was : new Map(was).set(label, height))),
    }),
    [heights],
  );
  return (
    <RowLabels value={labels}>
      <View style={styles.row}>
        {Children.map(
          children,
          (field) =>
            isValidElement(field) && <View style={[styles.cell, { flexBasis: letterRoom(narrowest) }]}>{field}</View>,
        )}
      </View>
    </RowLabels>
  );
}

const styles = StyleSheet.create({
  column: { gap: SPACING.lg },
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: SPACING.md, rowGap: SPACING.lg },
  cell: { flexGrow: 1, minWidth: 0 },
});
