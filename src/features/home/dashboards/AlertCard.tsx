import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { AttentionAlert } from '../../../api/stats';
import { withAlpha } from '../../../config/color';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Badge } from '../../../kit/Badge';
import { Icon } from '../../../kit/Icon';
import { ALERT_META } from './alerts';

/** One matter that waits, of a type that `ALERT_META` has. */
export function AlertCard({ alert, onPress }: { alert: AttentionAlert; onPress: () => void }) {
  const { t } = useTranslation('adminUsers');
  const { icon, tone, i18nKey } = ALERT_META[alert.type];
  const label = t(`dashboard.attention.${i18nKey}`, { count: alert.count });
  const color = COLORS[tone];
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.card, { borderLeftColor: color }, pressed && styles.pressed]}
    >
      <View style={[styles.square, { backgroundColor: withAlpha(color, 0.12) }]}>
        <Icon name={icon} size={20} color={color} />
      </View>
      <Text style={styles.label}>{label}</Text>
      <Badge text={String(alert.count)} variant={tone} size="small" style={styles.count} />
      <Icon name="chevron-right" size={18} color={COLORS.textTertiary} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 56,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    borderLeftWidth: 3,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  square: { width: 36, height: 36, borderRadius: RADIUS.sm, alignItems: 'center', justifyContent: 'center' },
  label: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text, flex: 1 },
  count: { alignSelf: 'center' },
});
