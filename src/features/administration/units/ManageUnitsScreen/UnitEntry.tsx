/*
 * Draws one unit of the registry as a table row with its name and number of occupants. A vacant
 * unit also gets a remove button, which hands the unit back to the parent. Rows of a tower join
 * into one box: the first and last flags decide which corners are round.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Unit } from '@/api/records';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { RemoveButton } from '@/kit/RemoveButton';
import { nameOf, occupantsOf, type Entry } from './registry';

interface Props extends Entry {
  busy: boolean;
  onRemove: (unit: Unit) => void;
}

/**
 * Memoized for long lists. This works as long as the parent passes the same onRemove function and
 * unit object between renders; an inline callback would make each row render again.
 */
export const UnitEntry = memo(function UnitEntry({ unit, isFirst, isLast, busy, onRemove }: Props) {
  const { t } = useTranslation('adminUsers');
  // Counts owners and residents together, so a unit with one owner and no residents is occupied
  // and can't be removed here.
  const count = occupantsOf(unit);
  return (
    <View style={[styles.row, isFirst && styles.first, isLast && styles.last]}>
      <View style={styles.texts}>
        <Text style={styles.name}>{t('units.unitName', { floor: unit.floor, number: unit.number })}</Text>
        <Text style={[styles.state, count > 0 && styles.occupied]}>
          {count ? t('units.occupants', { count }) : t('units.vacant')}
        </Text>
      </View>
      {!count && (
        <RemoveButton
          accessibilityLabel={t('units.deleteA11y', { label: nameOf(unit) })}
          disabled={busy}
          onPress={() => onRemove(unit)}
        />
      )}
    </View>
  );
});

/**
 * Rows leave out their top border because the row above already draws a bottom one; with both, the
 * line between them would be double. The first row has none above it and adds its own.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 60,
    paddingVertical: SPACING.sm,
    paddingLeft: SPACING.lg,
    paddingRight: SPACING.sm,
    borderWidth: 1,
    borderTopWidth: 0,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  first: { borderTopWidth: 1, borderTopLeftRadius: RADIUS.lg, borderTopRightRadius: RADIUS.lg, marginTop: SPACING.sm },
  last: { borderBottomLeftRadius: RADIUS.lg, borderBottomRightRadius: RADIUS.lg, marginBottom: SPACING.md },
  texts: { flex: 1 },
  name: TEXTS.strong,
  state: TEXTS.small,
  occupied: { color: COLORS.success },
});
