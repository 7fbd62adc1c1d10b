import { useRef } from 'react';
import { Platform, type GestureResponderEvent } from 'react-native';
import { useLatest } from './useLatest';
import { DOUBLE_TAP } from './useDoubleTapGuard';

type OnPress = ((event: GestureResponderEvent) => void) | null;

/** How far apart the two touches of a double tap may be, in points. */
const SAME_PLACE = 32;
let last = { control: {}, at: -Infinity, pageX: 0, pageY: 0 };

/**
 * An `onPress` that ignores the second touch of a double tap if another control has moved under the finger since the
 * first: two taps on a row's bin would otherwise also delete the next row. Browsers are guarded as a whole, in
 * `platform/setUp.web.ts`.
 */
export function useMeantPress(onPress?: OnPress) {
  const control = useRef({});
  const latest = useLatest(onPress);
  return (event: GestureResponderEvent) => {
    const { pageX = 0, pageY = 0 } = event?.nativeEvent ?? {};
    const isTouch = pageX + pageY > 0; // a key or a screen reader presses nowhere
    const isSecond =
      isTouch &&
      last.control !== control.current &&
      Date.now() - last.at < DOUBLE_TAP &&
      Math.hypot(pageX - last.pageX, pageY - last.pageY) < SAME_PLACE;
    // A third touch still belongs to the first one's control.
    last = { control: isSecond ? last.control : control.current, at: Date.now(), pageX, pageY };
    if (!isSecond || Platform.OS === 'web') latest.current?.(event);
  };
}
