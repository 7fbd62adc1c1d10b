import { useEffect, useInsertionEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { VirtualizedListContextResetter } from 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext';

const CONTROL = ':is([tabindex="0"], input, textarea, a):not(:disabled)';

/** The app's page and the windows of the open layers, the topmost last. All those beneath it are `inert`. */
const windows: Element[] = [document.getElementById('root')!];

/**
 * Moves the focus to the layer's first control when it opens, and back when it closes. It also separates a list in the
 * layer from the list whose header opened the layer: otherwise, it wouldn't scroll.
 */
export function LayerWindow({ children }: { children: ReactNode }) {
  const layer = useRef<ViewInstance>(null);
  // Both have to happen before anything in the layer takes the focus, as a search field does.
  const [before] = useState(() => document.activeElement as HTMLElement | null);
  useInsertionEffect(() => windows.forEach((beneath) => beneath.toggleAttribute('inert', true)), []);

  useEffect(() => {
    const element = layer.current as unknown as HTMLElement;
    // If this layer has replaced another, what opened it is gone: the focus then returns to what opened the first.
    const back = before?.isConnected ? before : (document.activeElement as HTMLElement | null);
    const own = element.closest('body > *')!;
    windows.push(own);
    if (!element.contains(document.activeElement)) {
      element.querySelector<HTMLElement>(CONTROL)?.focus({ preventScroll: true });
    }
    return () => {
      const wasOnTop = windows.at(-1) === own;
      windows.splice(windows.indexOf(own), 1);
      if (!wasOnTop) return;
      windows.at(-1)?.removeAttribute('inert');
      back?.focus({ preventScroll: true });
    };
  }, [before]);

  return (
    <View ref={layer} style={styles.layer}>
      <VirtualizedListContextResetter>{children}</VirtualizedListContextResetter>
    </View>
  );
}

const styles = StyleSheet.create({ layer: { flex: 1 } });
