/*
 * Shows which unit a link leads to, so that people can see what they are joining before they fill
 * in a form. The heading depends on whether they come as tenant or resident, and the lines for
 * unit and building appear only if the record has them.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { LinkedUnit } from '@/api/residents';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';

/** The unit somebody was added to, and as what. `fixed`: it was prepared for this one person. */
export function UnitCard({ unit, fixed = false }: { unit: LinkedUnit; fixed?: boolean }) {
  const { t } = useTranslation('auth');
  // The `!!` matters: an empty label would otherwise be rendered as a bare string outside a Text,
  // which React Native doesn't allow.
  return (
    <Card variant="elevated" gap={SPACING.xs}>
      <View style={styles.row}>
        <Icon name="house" size={20} color={COLORS.accent} />
        <Text style={styles.heading}>{unit.isTenant ? t('activate.asTenant') : t('activate.asResident')}</Text>
      </View>
      {!!unit.unitLabel && <Text style={styles.unit}>{unit.unitLabel}</Text>}
      {!!unit.propertyName && <Text style={styles.building}>{unit.propertyName}</Text>}
      {fixed && (
        <View style={[styles.row, styles.tag]}>
          <Icon name="circle-check" size={14} color={COLORS.success} />
          <Text style={styles.tagText}>{t('activate.unitFixed')}</Text>
        </View>
      )}
    </Card>
  );
}

/**
 * `tag` is listed after `row` where both are applied, so its smaller gap wins while the row
 * direction and alignment remain.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  heading: { ...TEXTS.quiet, flex: 1 },
  unit: { ...TYPOGRAPHY.h3, color: COLORS.text, marginTop: SPACING.xs },
  building: TEXTS.quiet,
  tag: {
    alignSelf: 'flex-start',
    gap: SPACING.xs,
    marginTop: SPACING.sm,
    paddingHorizontal: SPACING.sm,
    paddingVertical: SPACING.xs,
    borderRadius: RADIUS.sm,
    backgroundColor: withAlpha(COLORS.success, 0.14),
  },
  tagText: { fontFamily: FONTS.medium, fontSize: 12, color: COLORS.successLight },
});
