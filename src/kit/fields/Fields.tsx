import {
  Children,
  isValidElement,
  useCallback,
  useMemo,
  useState,
  type Key,
  type ReactElement,
  type ReactNode,
} from 'react';
import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { Card } from '../Card';
import { letterRoom } from '../layout/letters';
import { RowLabels } from './FieldFrame';

/** Spaces out fields in a card or below a heading. Directly in a `FormScreen` or `Sheet`, they don't need it. */
export const Fields = ({ card, children }: { card?: boolean; children: ReactNode }) =>
  card ? <Card gap={SPACING.lg}>{children}</Card> : <View style={styles.column}>{children}</View>;

interface RowProps {
  children: ReactNode;
  /** If fields would get narrower than this, they are placed below each other. */
  narrowest?: number;
}

/** The measures of one field: its offset from the top of the row, and its label's height. */
interface Place {
  top: number;
  label: number;
}

/** Fields of equal width side by side. Their inputs are aligned, even if one label takes more lines. */
export function FieldRow({ children, narrowest = 120 }: RowProps) {
  const [places, setPlaces] = useState<ReadonlyMap<Key, Place>>(new Map());
  const tell = useCallback(
    (key: Key, part: Partial<Place>) =>
      setPlaces((was) => {
        const { top, label } = was.get(key) ?? { top: 0, label: 0 };
        const now = { top, label, ...part };
        return now.top === top && now.label === label ? was : new Map(was).set(key, now);
      }),
    [],
  );
  const fields = Children.toArray(children).filter(isValidElement);
  const placeOf = ({ key }: ReactElement) => places.get(key!) ?? { top: 0, label: 0 };
  return (
    <View style={styles.row}>
      {fields.map((field) => {
        // Fields may wrap into several lines: only those in the same line are aligned.
        const line = fields.map(placeOf).filter(({ top }) => top === placeOf(field).top);
        return (
          <Cell
            key={field.key}
            name={field.key!}
            height={Math.max(...line.map(({ label }) => label))}
            tell={tell}
            narrowest={narrowest}
          >
            {field}
          </Cell>
        );
      })}
    </View>
  );
}

interface CellProps extends Required<RowProps> {
  name: Key;
  height: number;
  tell: (key: Key, part: Partial<Place>) => void;
}

function Cell({ name, height, tell, narrowest, children }: CellProps) {
  const labels = useMemo(() => ({ height, tell: (label: number) => tell(name, { label }) }), [height, tell, name]);
  return (
    <RowLabels value={labels}>
      <View
        onLayout={({ nativeEvent }) => tell(name, { top: nativeEvent.layout.y })}
        style={[styles.cell, { flexBasis: letterRoom(narrowest) }]}
      >
        {children}
      </View>
    </RowLabels>
  );
}

const styles = StyleSheet.create({
  column: { gap: SPACING.lg },
  row: { flexDirection: 'row', flexWrap: 'wrap', columnGap: SPACING.md, rowGap: SPACING.lg },
  cell: { flexGrow: 1, flexShrink: 1, minWidth: 0 },
});
