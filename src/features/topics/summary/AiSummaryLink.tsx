import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { withAlpha } from '../../../config/color';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Icon } from '../../../kit/Icon';

interface Props {
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Leads from a list to the digest of what is open in it. */
export function AiSummaryLink({ onPress, style }: Props) {
  const { t } = useTranslation('components');
  const [title, hint] = [t('aiSummary.title'), t('aiSummary.linkHint')];
  return (
    <Pressable
      role="button"
      aria-label={`${title}. ${hint}`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, style]}
    >
      <Icon name="sparkles" size={18} color={COLORS.accent} />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text numberOfLines={1} style={styles.hint}>
          {hint}
        </Text>
      </View>
      <Icon name="chevron-right" size={18} color={COLORS.textTertiary} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 44,
    paddingVertical: SPACING.sm,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: withAlpha(COLORS.accent, 0.3),
    backgroundColor: withAlpha(COLORS.accent, 0.08),
  },
  pressed: { opacity: 0.7 },
  texts: { flex: 1 },
  title: { ...TYPOGRAPHY.label, fontFamily: FONTS.semiBold, color: COLORS.text },
  hint: { ...TYPOGRAPHY.caption, letterSpacing: 0, color: COLORS.textSecondary },
});
