/*
 * Prints an air conditioner's state as lines of text, from the live readings through the programme
 * to the log of commands. The wording comes from the helpers in `status`; here it is decided which
 * lines appear and in which colour. Missing parts leave out their line, except for the programme
 * and the log, which say that there is none.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ClimateAc } from '@/api/smartHome';
import { COLORS, FONTS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { accelerationLine, actionsOf, liveLine, programLine } from './status';

/** An air conditioner's current state, and the latest commands it was sent. */
export function ClimateStatus({ ac }: { ac: ClimateAc }) {
  const { t } = useTranslation('smarthome');
  const { state, live } = ac;
  // Without live readings this and the reason below are empty, and their lines stay away.
  const acceleration = live && accelerationLine(live, t);
  const reason = live?.thermostat?.reason;
  // Each entry brings its finished line and whether it succeeded; failed ones are coloured as
  // danger.
  const actions = actionsOf(ac, t);
  return (
    <View style={styles.lines}>
      {live && <Text style={[styles.text, styles.strong]}>{liveLine(live, t)}</Text>}
      <Text style={[styles.text, state?.on && styles.accent]}>
        {programLine(state, t) ?? t('climate.program.none')}
      </Text>
      {!!acceleration && <Text style={[styles.text, styles.accent]}>{acceleration}</Text>}
      {!!reason && <Text style={styles.text}>{t('climate.thermostat', { reason })}</Text>}
      <Text role="heading" aria-level={3} style={[styles.text, styles.strong, styles.log]}>
        {t('climate.log')}
      </Text>
      {actions.map(({ ok, line }, at) => (
        <Text key={at} style={[styles.text, !ok && styles.failed]}>
          {line}
        </Text>
      ))}
      {!actions.length && <Text style={styles.text}>{t('climate.logEmpty')}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { gap: SPACING.xs },
  text: TEXTS.small,
  strong: { fontFamily: FONTS.semiBold, color: COLORS.text },
  accent: { color: COLORS.accent },
  failed: { color: COLORS.danger },
  log: { marginTop: SPACING.sm },
});
