/*
 * Shows a round power button with its state written below, inside a `ControlCard`. Look and labels
 * depend on `on` and `sending`, both held by the parent, and the press goes through a double-tap
 * guard before it reaches `onPress`. While a command is being sent, an indicator replaces the
 * icon, and the button isn't faded even if it is disabled.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '@/kit/Icon';
import { ShrinkingPressable } from '@/kit/ShrinkingPressable';
import { spokenPressed } from '@/kit/spokenHint';
import { useDoubleTapGuard } from '@/kit/useDoubleTapGuard';
import { ControlCard } from './ControlCard';

interface Props {
  title: string;
  on: boolean;
  sending: boolean;
  disabled: boolean;
  onPress: () => void;
}

export function PowerCard({ title, on, sending, disabled, onPress }: Props) {
  const { t } = useTranslation('smarthome');
  // One button does both, so a second tap after `on` has changed would send the opposite command
  // and undo the first.
  const press = useDoubleTapGuard(on);
  // For the icon and for the indicator that replaces it: `onAccent` stands out against the fill
  // that the button has while on.
  const color = on ? COLORS.onAccent : COLORS.textSecondary;
  return (
    <ControlCard title={title} sending={sending}>
      <View style={styles.middle}>
        <ShrinkingPressable
          shrinkTo={0.95}
          role="button"
          aria-label={t(on ? 'control.turnOff' : 'control.turnOn')}
          aria-disabled={disabled}
          aria-busy={sending}
          {...spokenPressed(on)}
          disabled={disabled}
          onPress={press(onPress)}
          style={() => [styles.button, on && styles.on, disabled && !sending && styles.disabled]}
        >
          {sending ? <ActivityIndicator color={color} /> : <Icon name="power" size={32} color={color} />}
        </ShrinkingPressable>
        <Text style={[styles.state, on && styles.stateOn]}>{t(on ? 'state.on' : 'state.off')}</Text>
      </View>
    </ControlCard>
  );
}

/**
 * A radius of 40 is half of 80, which makes the button a circle. `on` follows `button` in the
 * style list, so its colours win.
 */
const styles = StyleSheet.create({
  middle: { alignItems: 'center', gap: SPACING.sm },
  button: {
    width: 80,
    height: 80,
    borderRadius: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surfaceLight,
  },
  on: { borderColor: COLORS.accent, backgroundColor: COLORS.accent },
  disabled: { opacity: 0.5 },
  state: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, color: COLORS.textSecondary },
  stateOn: { color: COLORS.textAccent },
});
