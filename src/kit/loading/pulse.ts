import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';

const half = (value: Animated.Value, toValue: number) =>
  Animated.timing(value, { toValue, duration: 1000, easing: Easing.inOut(Easing.ease), useNativeDriver: true });

/** The slow pulse of a placeholder, for as long as it is shown. */
export function usePulse() {
  const [opacity] = useState(() => new Animated.Value(0.3));
  useEffect(() => {
    const pulse = Animated.loop(Animated.sequence([half(opacity, 0.6), half(opacity, 0.3)]));
    pulse.start();
    return () => pulse.stop();
  }, [opacity]);
  return { opacity };
}
