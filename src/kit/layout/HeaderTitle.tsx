import { StyleSheet, Text } from 'react-native';
import { COLORS, FONTS } from '@/config/theme';
import { steady } from './letters';

/** The most letters that fit in one line of a header. */
const SHORT = 28;

/** For a `headerTitle` that holds a name: a long one takes two lines instead of being cut. */
export const HeaderTitle = ({ children }: { children: string }) => (
  <Text role="heading" numberOfLines={2} style={[styles.title, children.length > SHORT && styles.long]}>
    {children}
  </Text>
);

const styles = StyleSheet.create({
  title: { maxWidth: 250, fontFamily: FONTS.semiBold, fontSize: steady(17), color: COLORS.text, textAlign: 'center' },
  long: { fontSize: steady(15), lineHeight: steady(20) },
});
