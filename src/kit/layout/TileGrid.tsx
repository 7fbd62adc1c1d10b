import { Children, useState, type ReactNode } from 'react';
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import { SPACING } from '@/config/theme';

interface Props {
  /** How many tiles a row has. A function gets the grid's own width, which is 0 until it is measured. */
  columns: number | ((width: number) => number);
  /** The space between the tiles, in both directions unless `rowGap` is set. */
  gap?: number;
  rowGap?: number;
  /** The tiles of a last row that isn't full share its width. */
  fill?: boolean;
  children: ReactNode;
}

/** Tiles of equal width in rows. With `flexGrow: 1` of their own, those of a row are equally high, too. */
export function TileGrid({ columns, gap = SPACING.md, rowGap = gap, fill = false, children }: Props) {
  const [width, setWidth] = useState(0);
  const count = typeof columns === 'number' ? columns : columns(width);
  const cell = {
    width: `${Math.floor(10_000 / count) / 100}%` as const, // rounded down, or the last one might not fit into the row
    flexGrow: fill ? 1 : 0,
    paddingHorizontal: gap / 2,
  };
  // Browsers measure 0 while another tab is open: the tiles would jump on return.
  const measure = ({ nativeEvent }: LayoutChangeEvent) =>
    setWidth((last) => Math.max(0, nativeEvent.layout.width - gap) || last);
  return (
    <View
      onLayout={typeof columns === 'function' ? measure : undefined} // with a fixed number, it would only render twice
      style={[styles.grid, { rowGap, marginHorizontal: -gap / 2 }]}
    >
      {Children.map(children, (tile) => tile && <View style={cell}>{tile}</View>)}
    </View>
  );
}

const styles = StyleSheet.create({ grid: { flexDirection: 'row', flexWrap: 'wrap' } });
