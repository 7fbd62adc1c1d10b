import { useEffect } from 'react';
import { Platform } from 'react-native';
import { useLatest } from './useLatest';

/** What closes the open layers, the topmost last. */
const layers: { current: () => void }[] = [];

/** Phones send their back to what stands over a screen. A browser's would take away the screen beneath it. */
export function useBackToClose(isOpen: boolean, close: () => void) {
  const latest = useLatest(close);
  useEffect(() => {
    if (!isOpen) return;
    layers.push(latest);
    return () => void layers.splice(layers.indexOf(latest), 1);
  }, [isOpen, latest]);
}

/** True while a browser goes back although something stands over the screen. */
export const isBackForLayer = () => layers.length > 0 && Platform.OS === 'web' && window.event?.type === 'popstate';

/** For the navigator: the topmost layer goes in place of the screen. */
export function beforeRemove(event: { preventDefault: () => void }) {
  if (!isBackForLayer()) return;
  event.preventDefault();
  layers.at(-1)!.current();
}
