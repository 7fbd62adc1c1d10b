import { useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

/** For many rows on a page that scrolls as a whole: renders the first of them, and more whenever it nears its end. */
export function useRowsByScrolling(all: number, step: number) {
  const [most, setMost] = useState(step);
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement, contentSize } = nativeEvent;
    const isNearEnd = contentOffset.y + 2 * layoutMeasurement.height > contentSize.height;
    if (isNearEnd && most < all) setMost(most + step);
  };
  return {
    /** How many rows to render. */
    most,
    /** Props for the page. */
    scrolling: { scrollEventThrottle: 100, onScroll },
    /** Back to the first rows, after sorting them, say. */
    startOver: () => setMost(step),
  };
}
