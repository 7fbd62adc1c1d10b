import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { Icon } from '@/kit/Icon';
import { letterRoom } from '@/kit/layout/letters';

/** The majority that a poll needs, and the article of the law that says so. */
export const RuleLine = ({ legalReference, text }: { legalReference: string; text: string }) => (
  <View style={styles.row}>
    <Icon name="scale" size={18} color={COLORS.accent} style={styles.icon} />
    <View style={styles.texts}>
      <Text style={styles.reference}>{legalReference}</Text>
      {!!text && <Text style={styles.text}>{text}</Text>}
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.sm },
  icon: { marginTop: (letterRoom(20) - 18) / 2 }, // level with the first line
  texts: { flex: 1 },
  reference: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.text },
  text: TEXTS.small,
});
