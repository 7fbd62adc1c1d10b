import { memo } from 'react';
import { ActivityIndicator, Platform, Pressable, StyleSheet, Switch, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING } from '@/config/theme';
import { FieldError, RequiredMark, type FieldProps } from './FieldFrame';

interface ToggleProps extends Pick<FieldProps<boolean>, 'value' | 'onChange' | 'disabled' | 'ref' | 'testID'> {
  /** The name for screen readers. The caller shows it beside the switch. */
  label: string;
  accessibilityHint?: string;
  /** The colour while it is on. */
  color?: string;
}

/** The switch without a visible label. */
export const Toggle = ({
  label,
  onChange,
  accessibilityHint,
  color = COLORS.primary,
  value,
  disabled,
  ref,
  testID,
}: ToggleProps) => (
  <Switch
    ref={ref}
    value={value}
    onValueChange={onChange}
    disabled={disabled}
    accessibilityHint={accessibilityHint}
    testID={testID}
    accessibilityLabel={label} // phones give a switch no name by `aria-label`
    trackColor={{ false: COLORS.border, true: color }}
    thumbColor={COLORS.white}
    {...(Platform.OS === 'web' && { activeThumbColor: COLORS.white })}
  />
);

interface Props extends Omit<ToggleProps, 'accessibilityHint'> {
  /** The switch's name for screen readers, if the label alone says too little. */
  accessibilityLabel?: string;
  /** True while a change is being saved: the switch is disabled then. */
  busy?: boolean;
  required?: boolean;
  help?: string;
  error?: string | null;
}

/** A setting that is on or off. */
export const SwitchRow = memo(function SwitchRow({
  label,
  accessibilityLabel = label,
  busy = false,
  required,
  help,
  error,
  value,
  onChange,
  color,
  ref,
  testID,
  ...rest
}: Props) {
  const disabled = rest.disabled || busy;
  return (
    <View>
      <View style={styles.row}>
        {/* A larger area for the finger; keyboards and screen readers use the switch. */}
        <Pressable
          onPress={() => onChange(!value)}
          disabled={disabled}
          accessible={false}
          tabIndex={-1}
          style={styles.texts}
        >
          <Text style={[styles.label, disabled && styles.disabled]}>
            {label}
            {required && <RequiredMark />}
          </Text>
          {!!help && <Text style={styles.helper}>{help}</Text>}
        </Pressable>
        {busy && <ActivityIndicator size="small" color={COLORS.accent} />}
        <Toggle
          ref={ref}
          label={accessibilityLabel}
          accessibilityHint={error || help}
          value={value}
          onChange={onChange}
          disabled={disabled}
          color={color}
          testID={testID}
        />
      </View>
      <FieldError error={error} />
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 48 },
  texts: { flex: 1, minHeight: 44, justifyContent: 'center', paddingVertical: SPACING.xs, gap: 2 },
  label: { fontFamily: FONTS.medium, fontSize: 15, color: COLORS.text },
  disabled: { color: COLORS.textTertiary },
  helper: { fontFamily: FONTS.regular, fontSize: 13, lineHeight: 18, color: COLORS.textSecondary },
});
