/*
 * Shows three dots that rise and fall in turn. Each Dot runs its own endless animation from
 * mounting to unmounting, and the bubble only gives it a different delay.
 */
import { useEffect, useState } from 'react';
import { Animated, Platform, StyleSheet, View } from 'react-native';
import { COLORS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';

/**
 * Browsers have no native animation driver, so JavaScript moves the dots there.
 */
const useNativeDriver = Platform.OS !== 'web';
const RISE = 6;

function Dot({ delay }: { delay: number }) {
  // Created once in the state initializer, so a new render doesn't begin the movement again.
  const [height] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const move = (toValue: number) => Animated.timing(height, { toValue, duration: 300, useNativeDriver });
    // The delay is part of the loop and recurs in each round: with 0, 150 and 300, a round takes
    // 600, 750 and 900 ms.
    const bounce = Animated.loop(Animated.sequence([Animated.delay(delay), move(-RISE), move(0)]));
    bounce.start();
    return () => bounce.stop();
  }, [height, delay]);
  return <Animated.View style={[styles.dot, { transform: [{ translateY: height }] }]} />;
}

/** Bouncing dots while the assistant prepares its reply. */
export default function TypingIndicator() {
  const { t } = useTranslation('components');
  return (
    <View accessible role="progressbar" aria-label={t('aiMessage.typing')} aria-live="polite" style={styles.bubble}>
      {[0, 150, 300].map((delay) => (
        <Dot key={delay} delay={delay} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bubble: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    gap: 6,
    marginBottom: SPACING.md,
    paddingVertical: SPACING.lg,
    paddingHorizontal: SPACING.lg,
    borderRadius: RADIUS.lg,
    borderBottomLeftRadius: RADIUS.xs,
    backgroundColor: COLORS.surface,
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: COLORS.textTertiary },
});
