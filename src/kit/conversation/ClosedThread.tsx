import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { Icon } from '../Icon';
import { getContentWidthStyle } from '../layout/contentWidth';
import { useComposerBottomInset } from './ChatComposer';

/** Stands in the composer's place where nobody can write any more. */
export const ClosedThread = ({ text }: { text: string }) => (
  <View style={styles.bar}>
    <View style={[styles.line, getContentWidthStyle('form'), { paddingBottom: SPACING.lg + useComposerBottomInset() }]}>
      <Icon name="triangle-alert" size={18} color={COLORS.warning} />
      <Text style={styles.text}>{text}</Text>
    </View>
  </View>
);

const styles = StyleSheet.create({
  bar: { backgroundColor: COLORS.surface, borderTopWidth: 1, borderTopColor: COLORS.border },
  line: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', gap: SPACING.sm, padding: SPACING.lg },
  text: { ...TEXTS.quiet, flexShrink: 1 },
});
