import { useEffect, useState } from 'react';
import { Animated, Platform } from 'react-native';

/** Fades a value in when it appears or changes, and keeps rendering the last one while it fades out. */
export function useFade<T>(current: T | null, fadeIn: number, fadeOut = fadeIn) {
  const [opacity] = useState(() => new Animated.Value(0));
  const [value, setValue] = useState(current);
  if (current && current !== value) setValue(current);

  useEffect(() => {
    const useNativeDriver = Platform.OS !== 'web';
    if (current) {
      opacity.setValue(0);
      Animated.timing(opacity, { toValue: 1, duration: fadeIn, useNativeDriver }).start();
    } else {
      Animated.timing(opacity, { toValue: 0, duration: fadeOut, useNativeDriver }).start(
        ({ finished }) => finished && setValue(null),
      );
    }
  }, [current, opacity, fadeIn, fadeOut]);

  return { value, opacity };
}
