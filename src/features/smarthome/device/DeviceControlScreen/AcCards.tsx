/*
 * Draws the controls of an air conditioner from the `status` it is given and keeps no copy of it.
 * A press calls `send` with the name of a status field and its new number; the highlighted choice
 * changes only when the parent passes a new `status`. `sending` puts the indicator on the card of
 * the command under way, while `disabled` blocks the buttons of all cards. Temperature, mode and
 * fan are left out unless the power is 1.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { AcStatus } from '@/api/smartHome';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { radiosOf } from '@/kit/fields/radios';
import { Icon } from '@/kit/Icon';
import { IconButton } from '@/kit/IconButton';
import { TileGrid } from '@/kit/layout/TileGrid';
import { useIsTight } from '@/kit/layout/useIsTight';
import { COLDEST, WARMEST } from '../../climate/temperature';
import { ControlCard } from './ControlCard';
import { PowerCard } from './PowerCard';
import { AC_FAN_SPEEDS, AC_MODES, AC_STATUS_FALLBACK } from './readings';
import type { Control } from './useDevice';

interface Props {
  status: AcStatus;
  disabled: boolean;
  /**
   * The control whose command is under way, undefined for none. Each card compares it with its own
   * name, so at most one of them shows the indicator.
   */
  sending?: Control;
  /**
   * `control` is a key of the status, so a command has the same name as the reading it changes:
   * `send('temp', 23)` is for `status.temp`.
   */
  send: (control: keyof AcStatus, value: number) => void;
}

/** The controls of an air conditioner: while it is off, only its power button. */
export function AcCards({ status, disabled, sending, send }: Props) {
  const { t } = useTranslation('smarthome');
  const isTight = useIsTight();
  // Only 1 counts as on. The power button sends the opposite of what is shown here, 0 while on and
  // else 1.
  const on = status.power === 1;
  // `||` also replaces a 0, not just a missing reading. The buttons move one degree from this
  // number and stop at the limits: from 16.5, minus gives 16 and not 15.5. A reading of 31
  // disables plus, and minus leads back to 30.
  const temp = status.temp || AC_STATUS_FALLBACK.temp;
  // Binds the group once to its values, the current mode and the handler; `radio(value)` below
  // then gives each option its props. The options have to come from the same `AC_MODES`.
  const radio = radiosOf(
    AC_MODES.map(({ value }): number => value),
    { value: status.mode, onChange: (mode) => send('mode', mode), disabled },
  );
  return (
    <>
      <PowerCard
        title={t('control.ac.title')}
        on={on}
        sending={sending === 'power'}
        disabled={disabled}
        onPress={() => send('power', on ? 0 : 1)}
      />
      {on && (
        <>
          <ControlCard title={t('control.ac.temperature')} icon="thermometer" sending={sending === 'temp'}>
            <View style={styles.temperature}>
              <IconButton
                icon="minus"
                size="large"
                accessibilityLabel={t('control.tempDown')}
                disabled={disabled || temp <= COLDEST}
                onPress={() => send('temp', Math.max(COLDEST, temp - 1))}
              />
              <Text aria-label={`${t('control.ac.temperature')}: ${temp} °C`} style={styles.degrees}>
                {temp}
                <Text style={styles.unit}>°C</Text>
              </Text>
              <IconButton
                icon="plus"
                size="large"
                accessibilityLabel={t('control.tempUp')}
                disabled={disabled || temp >= WARMEST}
                onPress={() => send('temp', Math.min(WARMEST, temp + 1))}
              />
            </View>
          </ControlCard>
          <ControlCard title={t('control.ac.mode')} sending={sending === 'mode'}>
            <View role="radiogroup" aria-label={t('control.ac.mode')} style={styles.choices}>
              {AC_MODES.map(({ value, key, icon, color }) => {
                // Taken from the reported mode, not from the press: the old option stays
                // highlighted until a new status arrives.
                const isChosen = value === status.mode;
                // Icon and label share this colour. Only the chosen mode has its own; the others
                // are grey.
                const ink = isChosen ? color : COLORS.textSecondary;
                return (
                  <Pressable
                    key={key}
                    {...radio(value)}
                    style={[
                      styles.mode,
                      isChosen && { borderColor: color, backgroundColor: withAlpha(color, 0.14) },
                      disabled && styles.disabled,
                    ]}
                  >
                    <Icon name={icon} size={18} color={ink} />
                    <Text style={[styles.label, { color: ink }]}>{t(`ac.mode.${key}`)}</Text>
                  </Pressable>
                );
              })}
            </View>
          </ControlCard>
          <ControlCard title={t('control.ac.fan')} icon="wind" sending={sending === 'wind'}>
            <View role="radiogroup" aria-label={t('control.ac.fan')}>
              <TileGrid columns={isTight ? 2 : 4} gap={SPACING.sm}>
                {AC_FAN_SPEEDS.map(({ value, key }) => (
                  <Button
                    key={key}
                    title={t(`ac.fan.${key}`)}
                    size="small"
                    variant={value === status.wind ? 'primary' : 'secondary'}
                    checked={value === status.wind}
                    disabled={disabled}
                    onPress={() => send('wind', value)}
                    style={styles.speed}
                  />
                ))}
              </TileGrid>
            </View>
          </ControlCard>
        </>
      )}
    </>
  );
}

/**
 * `mode` has its border even when it isn't chosen, so that choosing changes colours and not sizes.
 * The number in `degrees` has a minimum width, which keeps the buttons beside it from moving
 * between 19 and 20.
 */
const styles = StyleSheet.create({
  temperature: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: SPACING.xl },
  degrees: { minWidth: 110, textAlign: 'center', fontFamily: FONTS.bold, fontSize: 48, color: COLORS.text },
  unit: { fontFamily: FONTS.medium, fontSize: 20, color: COLORS.textSecondary },
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  mode: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.xs,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  disabled: { opacity: 0.5 },
  label: { fontFamily: FONTS.semiBold, fontSize: 14 },
  speed: { paddingHorizontal: SPACING.xs },
});
