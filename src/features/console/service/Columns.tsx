import { Children, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { SPACING } from '@/config/theme';

interface Props {
  children: ReactNode;
  /** Those of one row are equally high. */
  level?: boolean;
}

/** Cards below each other, and on a desk two in a row. */
export function Columns({ children, level = false }: Props) {
  const width = useWindowDimensions().width >= 900 ? '49%' : '100%';
  return (
    <View style={[styles.cards, !level && styles.apart]}>
      {Children.map(children, (card) => (
        <View style={{ width }}>{card}</View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: SPACING.lg },
  apart: { alignItems: 'flex-start' },
});
