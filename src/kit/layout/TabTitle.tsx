import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { Badge } from '../Badge';

interface Props {
  title: string;
  /** Shown beside the title: how many items are new, say. */
  badge?: string;
  /** At the end of the line: a button. */
  children?: ReactNode;
}

/** The title of a tab's screen, since tabs have no header bar. Outside the tabs, the header shows the title instead. */
export function TabTitle({ title, badge, children }: Props) {
  const isTab = useNavigation().getState()?.type === 'tab';
  if (!isTab && !badge && !children) return null;
  return (
    <View style={styles.row}>
      {isTab && (
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
      )}
      {!!badge && <Badge text={badge} variant="accent" size="small" />}
      {!!children && <View style={styles.end}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.md, rowGap: SPACING.sm },
  title: { ...TYPOGRAPHY.h2, flexShrink: 1, color: COLORS.text },
  end: { marginLeft: 'auto' },
});
