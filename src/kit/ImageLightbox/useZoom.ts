import { useEffect, useRef, useState } from 'react';
import { PanResponder, Platform, type View as NativeView } from 'react-native';
import { createGestures } from './gestures';
import { FITTED, type Frame } from './zoom';

/** Zooming and moving a picture with fingers, mouse and wheel. `target` and `handlers` belong on its frame. */
export function useZoom({ width, height }: Frame) {
  const [view, setView] = useState(FITTED);
  const target = useRef<NativeView>(null);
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
    element.addEventListener('wheel', turn, { passive: false });
    return () => element.removeEventListener('wheel', turn);
  }, [gestures]);

  return { view, target, handlers, zoom: gestures.zoom, fit: gestures.fit };
}
