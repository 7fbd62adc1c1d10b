import { StyleSheet, View } from 'react-native';
import { COLORS } from '@/config/theme';

/** The thin line between two parts of a card. */
export const Divider = () => <View style={styles.line} />;

const styles = StyleSheet.create({
  line: { height: StyleSheet.hairlineWidth, backgroundColor: COLORS.border },
});
