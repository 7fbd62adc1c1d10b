import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { letterRoom } from './layout/letters';

interface Props {
  /** Shown at the right of the badges' first line; below the badges where letters are large. */
  end?: ReactNode;
  children: ReactNode;
}

/** Badges at the top of a card, with the time or a button beside them. */
export const BadgeLine = ({ end, children }: Props) => (
  <View style={styles.line}>
    <View style={[styles.badges, { flexBasis: letterRoom(150) }]}>{children}</View>
    {!!end && <View style={[styles.end, { minHeight: letterRoom(16) + 6 }]}>{end}</View>}
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: SPACING.sm, rowGap: SPACING.xs },
  // Without `flexShrink`, for the reason that `CardHead` gives.
  badges: {
    flexGrow: 1,
    maxWidth: '100%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: SPACING.sm,
    rowGap: SPACING.xs,
  },
  end: { alignSelf: 'flex-start', justifyContent: 'center' }, // as high as a small badge
});
