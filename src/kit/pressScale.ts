/*
 * Springs a scale to `pressedScale` and back to 1, through a style and two handlers for the
 * surface.
 */
import { useMemo, useState } from 'react';
import { Animated, Platform } from 'react-native';

/** A surface that shrinks a little while it is pressed. */
export function usePressScale(pressedScale: number) {
  // Kept in state, so that rerenders don't restart the animation.
  const [scale] = useState(() => new Animated.Value(1));
  return useMemo(() => {
    const springTo = (toValue: number) =>
      Animated.spring(scale, { toValue, speed: 50, bounciness: 4, useNativeDriver: Platform.OS !== 'web' }).start();
    return {
      style: { transform: [{ scale }] },
      onPressIn: () => springTo(pressedScale),
      onPressOut: () => springTo(1),
    };
  }, [scale, pressedScale]);
}
