/*
 * Shows all points as chips to check, and edits a route's list of stops through them. The field
 * keeps no state: `value` holds the ids in walking order, a press passes a new array from
 * `togglePointInRoute` to `onChange`, and each chip reads its stop number back from that array.
 * The position in `value` is therefore the only record of the order.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ControlPoint } from '@/api/patrol';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FieldFrame, type FieldProps } from '@/kit/fields/FieldFrame';
import { togglePointInRoute } from './route';

/**
 * The field's value is the ids of the chosen points, not the points themselves.
 */
interface Props extends FieldProps<readonly string[]> {
  /**
   * Sets which chips there are and how they are sorted on screen; it has no say in the order of
   * the stops.
   */
  points: readonly ControlPoint[];
}

/** The points of a route, pressed in walking order. */
export function StopsField({ points, value, onChange, label, error, disabled, ref }: Props) {
  const { t } = useTranslation('adminUsers');
  return (
    <FieldFrame label={label} error={error}>
      {!points.length && <Text style={styles.note}>{t('patrol.noPointsYet')}</Text>}
      <View ref={ref} role="group" aria-label={label} tabIndex={-1} style={styles.chips}>
        {points.map(({ _id, name }) => {
          // `indexOf` gives -1 for a point that is not chosen, so 0 means "no stop" and doubles as
          // false below. With `value` ['b', 'a'], b is 1, a is 2 and c is 0; once b is taken out,
          // a becomes 1.
          const order = value.indexOf(_id) + 1;
          return (
            <Pressable
              key={_id}
              role="checkbox"
              aria-checked={order > 0}
              aria-label={order ? t('patrol.stopOrderA11y', { name, order }) : name}
              disabled={disabled}
              onPress={() => onChange(togglePointInRoute(value, _id))}
              style={[styles.chip, order > 0 && styles.chosen, disabled && styles.faint]}
            >
              {order > 0 && (
                <View style={styles.order}>
                  <Text style={styles.number}>{order}</Text>
                </View>
              )}
              <Text style={[styles.name, order > 0 && styles.chosenName]}>{name}</Text>
            </Pressable>
          );
        })}
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  note: TEXTS.small,
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    maxWidth: '100%',
    minHeight: 44,
    paddingHorizontal: SPACING.md,
    paddingVertical: SPACING.xs,
    borderRadius: RADIUS.xxl,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  chosen: { borderColor: COLORS.accent, backgroundColor: COLORS.overlayAccent },
  faint: { opacity: 0.5 },
  order: {
    minWidth: 24,
    minHeight: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.full,
    backgroundColor: COLORS.accent,
  },
  number: { fontFamily: FONTS.bold, fontSize: 13, color: COLORS.onAccent },
  name: { flexShrink: 1, fontFamily: FONTS.medium, fontSize: 14, color: COLORS.textSecondary },
  chosenName: { fontFamily: FONTS.bold, color: COLORS.text },
});
