import { StyleSheet, Text } from 'react-native';
import { COLORS, FONTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';

/** Large enough to be read from a machine two steps away. */
export function Countdown({ seconds }: { seconds: number }) {
  const { t } = useTranslation('gym');
  return (
    <Text role="timer" aria-live="polite" aria-label={t('follow.secondsLeft', { n: seconds })} style={styles.seconds}>
      {seconds}s
    </Text>
  );
}

const styles = StyleSheet.create({
  seconds: {
    fontFamily: FONTS.extraBold,
    fontSize: 56,
    lineHeight: 68,
    fontVariant: ['tabular-nums'],
    color: COLORS.accent,
    textAlign: 'center',
  },
});
