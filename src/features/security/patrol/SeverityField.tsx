/*
 * Lets the guard pick one of four severities from a row of pills that act as a radio group.
 * `radiosOf` ties each pill to the field's value, and `getStatusMeta` gives its name and colour.
 * `filled` switches between two looks: full colour for the chosen one, or a dot and a light tint.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { IncidentSeverity } from '@/api/enums';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { FieldFrame, type FieldProps } from '@/kit/fields/FieldFrame';
import { radiosOf } from '@/kit/fields/radios';
import { getStatusMeta } from '@/kit/values/status';

/**
 * The order here is the order on screen, from mildest to worst.
 */
const SEVERITIES = [
  IncidentSeverity.LOW,
  IncidentSeverity.MEDIUM,
  IncidentSeverity.HIGH,
  IncidentSeverity.CRITICAL,
] as const;

interface Props extends FieldProps<IncidentSeverity> {
  /** Fills the chosen one with its colour, for a row of its own among other fields. */
  filled?: boolean;
}

/** How bad it is, each answer in its colour. */
export function SeverityField({ value, onChange, label, accessibilityLabel = label, filled, disabled }: Props) {
  const radio = radiosOf(SEVERITIES, { value, onChange, disabled });
  return (
    <FieldFrame label={label}>
      <View role="radiogroup" aria-label={accessibilityLabel} style={styles.row}>
        {SEVERITIES.map((severity) => {
          // This `label` is the severity's own name and hides the field's `label` inside the loop.
          const { label, color } = getStatusMeta('patrolSeverity', severity);
          const chosen = severity === value;
          // With `filled`, the chosen pill has inverse text on its full colour and the rest have
          // text in their own colour. Without it the dot carries the colour, so the text differs
          // only in strength: plain on a 14% tint when chosen, secondary otherwise.
          const ink = filled ? (chosen ? COLORS.textInverse : color) : chosen ? COLORS.text : COLORS.textSecondary;
          return (
            <Pressable
              key={severity}
              {...radio(severity)}
              style={[
                styles.pill,
                (filled || chosen) && { borderColor: color },
                chosen && { backgroundColor: filled ? color : withAlpha(color, 0.14) },
                disabled && styles.disabled,
              ]}
            >
              {!filled && <View style={[styles.dot, { backgroundColor: color }]} />}
              <Text style={[styles.label, { color: ink }]}>{label}</Text>
            </Pressable>
          );
        })}
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    flexGrow: 1, // all four share a phone's row
    minHeight: 44,
    paddingHorizontal: SPACING.sm,
    borderRadius: RADIUS.xxl,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  disabled: { opacity: 0.5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  label: { fontFamily: FONTS.semiBold, fontSize: 14 },
});
