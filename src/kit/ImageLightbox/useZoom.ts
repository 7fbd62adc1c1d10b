import { useEffect, useRef, useState } from 'react';
import { PanResponder, Platform, type ViewInstance } from 'react-native';
import { createGestures } from './gestures';
import { FITTED, type Frame } from './zoom';

/** An arrow shows what lies on its side, so the picture moves the other way. */
const ARROWS: Record<string, [number, number]> = {
  ArrowLeft: [60, 0],
  ArrowRight: [-60, 0],
  ArrowUp: [0, 60],
  ArrowDown: [0, -60],
};

/** Zooming and moving a picture with fingers, mouse, wheel and keys. `target` and `handlers` belong on its frame. */
export function useZoom({ width, height }: Frame) {
  const [view, setView] = useState(FITTED);
  const target = useRef<ViewInstance>(null);
  const [{ gestures, handlers }] = useState(() => {
    const gestures = createGestures(setView);
    const responder = PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: () => true,
      // An enclosing scroll view doesn't get the touch.
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => gestures.touch(),
      onPanResponderMove: ({ nativeEvent }, { dx, dy }) => gestures.move(nativeEvent.touches, dx, dy),
      onPanResponderRelease: () => gestures.release(),
    });
    return { gestures, handlers: responder.panHandlers };
  });

  useEffect(() => gestures.resize({ width, height }), [gestures, width, height]);
  useEffect(() => {
    if (Platform.OS !== 'web') return;
    const element = target.current as unknown as HTMLElement;
    const turn = (event: WheelEvent) => {
      event.preventDefault(); // the page would zoom or scroll
      gestures.zoom(Math.exp(-event.deltaY / 400));
    };
    const push = ({ key }: KeyboardEvent) => {
      const [dx, dy] = ARROWS[key] ?? [0, 0];
      gestures.touch();
      gestures.move([], dx, dy);
    };
    element.addEventListener('wheel', turn, { passive: false });
    window.addEventListener('keydown', push);
    return () => {
      element.removeEventListener('wheel', turn);
      window.removeEventListener('keydown', push);
    };
  }, [gestures]);

  return { view, target, handlers, zoom: gestures.zoom, fit: gestures.fit };
}
