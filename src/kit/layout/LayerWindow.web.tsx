import { useEffect, useInsertionEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { VirtualizedListContextResetter } from 'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext';

const CONTROL = ':is([tabindex="0"], input, textarea, a):not(:disabled)';

/** The app's page and the windows of the open layers, the topmost last. Those beneath it don't react, nor take the focus. */
const windows: Element[] = [document.getElementById('root')!];

/**
 * What a layer's content needs of a window of its own. It takes the keyboard to the first control when it opens, and back
 * to where it was when it closes. A list in it scrolls by itself, even if a list's head has opened the layer.
 */
export function LayerWindow({ children }: { children: ReactNode }) {
  const layer = useRef<ViewInstance>(null);
  // Both before anything in the layer takes the focus for itself, as a search field does.
  const [before] = useState(() => document.activeElement as HTMLElement | null);
  useInsertionEffect(() => windows.forEach((beneath) => beneath.toggleAttribute('inert', true)), []);

  useEffect(() => {
    const element = layer.current as unknown as HTMLElement;
    // A layer that follows another goes back to where that one came from.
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
