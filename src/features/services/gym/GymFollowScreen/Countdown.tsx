import { useEffect } from 'react';
import { AccessibilityInfo, StyleSheet, Text } from 'react-native';
import { COLORS, FONTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';

/** Screen readers speak the seconds left this often: they couldn't keep up with each one. */
const SPOKEN_EVERY = 10;

/** Large enough to be read from a machine two steps away. */
export function Countdown({ seconds }: { seconds: number }) {
  const { t } = useTranslation('gym');
  const label = t('follow.secondsLeft', { n: seconds });
  const isSpoken = seconds > 0 && seconds % SPOKEN_EVERY === 0;
  useEffect(() => {
    if (isSpoken) AccessibilityInfo.announceForAccessibility(label); // does nothing in browsers
  }, [isSpoken, label]);
  return (
    <Text role="timer" aria-live={isSpoken ? 'polite' : 'off'} aria-label={label} style={styles.seconds}>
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
