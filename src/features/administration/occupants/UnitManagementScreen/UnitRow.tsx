/*
 * Draws one unit in a list, with its name, the number of its occupants and, for a debtor, the
 * amount. A press anywhere on the row hands the unit to `onOpen`. The row is memoized and keeps no
 * state.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Unit } from '@/api/records';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Chevron } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { IconTile } from '@/kit/IconTile';
import { lineLimit } from '@/kit/layout/letters';
import { spokenHint } from '@/kit/spokenHint';
import { formatUnit } from '@/kit/values/units';
import { occupantCount } from './unitsData';

interface Props {
  unit: Unit;
  /** What the unit may owe, also 0. Left out for units that aren't on the list of debts. */
  debt?: number;
  /**
   * Gets the unit as an argument, so that a list can give all its rows one and the same function.
   */
  onOpen: (unit: Unit) => void;
}

/**
 * `memo` skips a render only while `unit`, `debt` and `onOpen` are identical to the last ones; a
 * parent that makes a new `onOpen` on each render loses this. The badge depends on `debt !==
 * undefined` rather than on its truth, so a debt of 0 still shows one.
 */
export const UnitRow = memo(function UnitRow({ unit, debt, onOpen }: Props) {
  const { t } = useTranslation('adminUsers');
  // With `||`, an empty name falls back to the general text too, which `??` would let through.
  const title = formatUnit(unit) || t('unitMgmt.unitFallback');
  return (
    <Pressable
      role="button"
      aria-label={title}
      {...spokenHint(t('unitMgmt.openUnitHint'))}
      onPress={() => onOpen(unit)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <IconTile icon="building-2" />
      <View style={styles.texts}>
        <Text numberOfLines={lineLimit(1)} style={styles.title}>
          {title}
        </Text>
        <View style={styles.facts}>
          <IconLine icon="users">{t('unitMgmt.occupants', { count: occupantCount(unit) })}</IconLine>
          {debt !== undefined && (
            <Badge size="small" variant="danger" text={t('unitMgmt.debtorBadge', { amount: formatCurrency(debt) })} />
          )}
        </View>
      </View>
      <Chevron />
    </Pressable>
  );
});

/**
 * The facts wrap, so a long amount moves below the occupants instead of being squeezed beside
 * them.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.borderLight,
    backgroundColor: COLORS.surface,
  },
  pressed: { opacity: 0.7 },
  texts: { flex: 1, gap: SPACING.xs },
  title: TEXTS.strong,
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.md, rowGap: SPACING.xs },
});
