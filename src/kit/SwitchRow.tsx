import { Platform, Pressable, StyleSheet, Switch, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING } from '../config/theme';

interface ToggleProps {
  /** Spoken; whoever draws the switch writes it beside it. */
  label: string;
  accessibilityHint?: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  disabled?: boolean;
  testID?: string;
}

/** The switch alone. */
export const Toggle = ({ label, ...rest }: ToggleProps) => (
  <Switch
    {...rest}
    accessibilityLabel={label} // phones give a switch no name by `aria-label`
    trackColor={{ false: COLORS.border, true: COLORS.primary }}
    thumbColor={COLORS.white}
    {...(Platform.OS === 'web' && { activeThumbColor: COLORS.white })}
  />
);

interface Props extends ToggleProps {
  helper?: string;
}

/** A setting that is on or off. */
export const SwitchRow = ({ label, helper, value, onValueChange, disabled = false, testID }: Props) => (
  <View style={styles.row}>
    {/* A larger area for the finger; keyboards and screen readers use the switch. */}
    <Pressable
      onPress={() => onValueChange(!value)}
      disabled={disabled}
      accessible={false}
      focusable={false}
      style={styles.texts}
    >
      <Text style={[styles.label, disabled && styles.disabled]}>{label}</Text>
      {!!helper && <Text style={styles.helper}>{helper}</Text>}
    </Pressable>
    <Toggle
      label={label}
      accessibilityHint={helper}
      value={value}
      onValueChange={onValueChange}
      disabled={disabled}
      testID={testID}
    />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 48 },
  texts: { flex: 1, minHeight: 44, justifyContent: 'center', paddingVertical: SPACING.xs, gap: 2 },
  label: { fontFamily: FONTS.medium, fontSize: 15, color: COLORS.text },
  disabled: { color: COLORS.textTertiary },
  helper: { fontFamily: FONTS.regular, fontSize: 13, lineHeight: 18, color: COLORS.textSecondary },
});
