import { StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { withAlpha } from '../config/color';
import { COLORS, FONTS, SPACING } from '../config/theme';
import { Icon } from './Icon';

/** What went wrong with the form as a whole. Takes no room without a message. */
export function FormAlert({
  message,
  style,
  testID,
}: {
  message?: string | null;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}) {
  return (
    // Spoken when the message comes: the place for it must be there before.
    <View role="alert" aria-live="assertive" collapsable={false}>
      {!!message && (
        <View accessible testID={testID} style={[styles.box, style]}>
          <Icon name="circle-alert" size={18} color={COLORS.danger} />
          <Text style={styles.message}>{message}</Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: SPACING.sm,
    padding: SPACING.md,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: withAlpha(COLORS.danger, 0.4),
    backgroundColor: withAlpha(COLORS.danger, 0.12),
    marginBottom: SPACING.md,
  },
  message: { flex: 1, color: COLORS.text, fontFamily: FONTS.medium, fontSize: 14, lineHeight: 20 },
});
