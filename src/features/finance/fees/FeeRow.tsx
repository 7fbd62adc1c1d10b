/*
 * Shows one unit of the fee table with an input for its area and one for its fee. The row stores
 * nothing typed: each change goes up through onEdit with the unit's id and comes back as the edit
 * prop. A row whose edit differs from the stored unit is marked as changed.
 */
import { memo, useRef } from 'react';
import { StyleSheet, Text, type ViewInstance } from 'react-native';
import type { Unit } from '@/api/records';
import { COLORS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { sanitizeAmount } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { lineLimit } from '@/kit/layout/letters';
import { formatUnit } from '@/kit/values/units';
import { FeeColumns } from './FeeColumns';
import { isDirty, sanitizeDecimal, valuesOf, type Typed } from './fees';

interface Props {
  unit: Unit;
  /**
   * Holds only the fields that were typed into, and is undefined for a unit nobody has touched.
   */
  edit?: Partial<Typed>;
  disabled: boolean;
  /**
   * Has to stay the same function between renders, or the memo compares unequal and every row
   * renders again.
   */
  onEdit: (id: string, typed: Partial<Typed>) => void;
}

/** A unit's area and fee. Memoized: typing into one row must not re-render all others. */
export const FeeRow = memo(function FeeRow({ unit, edit, disabled, onEdit }: Props) {
  const { t } = useTranslation('adminOps');
  const feeField = useRef<ViewInstance>(null);
  const typed = valuesOf(unit, edit);
  const isChanged = isDirty(unit, edit);
  // Goes into both inputs' labels as well, since a screen reader would otherwise meet the same two
  // fields in each row.
  const name = formatUnit(unit, 'short');
  // Without the const assertion the keyboard type would widen to string, which the input's props
  // don't accept.
  const number = { disabled, keyboardType: 'decimal-pad', style: styles.typed } as const;
  return (
    <FeeColumns
      style={isChanged && styles.changed}
      unit={
        <>
          <Text numberOfLines={lineLimit(1)} style={styles.name}>
            {name}
          </Text>
          {isChanged && <Text style={styles.mark}>{t('fees.modified')}</Text>}
        </>
      }
      area={
        <Input
          {...number}
          value={typed.area}
          clean={sanitizeDecimal}
          onChange={(area) => onEdit(unit._id, { area })}
          onNext={() => feeField.current?.focus()}
          placeholder={t('fees.m2Placeholder')}
          accessibilityLabel={t('fees.areaA11y', { unit: name })}
        />
      }
      fee={
        <Input
          {...number}
          ref={feeField}
          value={typed.fee}
          clean={sanitizeAmount}
          onChange={(fee) => onEdit(unit._id, { fee })}
          returnKeyType="done"
          placeholder={t('fees.amountPlaceholder')}
          accessibilityLabel={t('fees.feeA11y', { unit: name })}
        />
      }
    />
  );
});

const styles = StyleSheet.create({
  changed: { borderLeftWidth: 3, borderColor: COLORS.accent, borderRadius: RADIUS.xs, paddingLeft: SPACING.sm },
  name: TEXTS.strong,
  mark: { ...TYPOGRAPHY.caption, color: COLORS.textAccent },
  typed: { textAlign: 'right', paddingHorizontal: SPACING.md },
});
