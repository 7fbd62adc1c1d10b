import { useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

/** For rows that scroll with all else on their page: the first of them, and more each time the page nears its end. */
export function useRowsByScrolling(all: number, step: number) {
  const [most, setMost] = useState(step);
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement, contentSize } = nativeEvent;
    const isNearEnd = contentOffset.y + 2 * layoutMeasurement.height > contentSize.height;
    if (isNearEnd && most < all) setMost(most + step);
  };
  return {
    /** So many are drawn. */
    most,
    /** For the scrolling part. */
    scrolling: { scrollEventThrottle: 100, onScroll },
    /** For another order, say. */
    startOver: () => setMost(step),
  };
}
