import { useEffect, useId, useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';
import { setToastHandler, type ToastRecord } from './toast';

/** The toast on screen, and the areas that could draw it: the screen's own and one in each layer above it. */
interface Shown {
  toast: ToastRecord | null;
  areas: readonly string[];
}

let shown: Shown = { toast: null, areas: [] };
let timer: ReturnType<typeof setTimeout> | undefined;
const readers = new Set<() => void>();

function update(change: Partial<Shown>) {
  shown = { ...shown, ...change };
  readers.forEach((read) => read());
}

export function hideToast() {
  clearTimeout(timer);
  update({ toast: null });
}

function present(record: ToastRecord) {
  clearTimeout(timer);
  timer = setTimeout(hideToast, record.duration);
  update({ toast: record });
  try {
    AccessibilityInfo.announceForAccessibility(record.message);
  } catch {
    // It is on screen all the same.
  }
}

/** Shows toasts for as long as it is mounted. */
export function useToastRenderer() {
  useEffect(() => {
    const unregister = setToastHandler(present);
    return () => {
      unregister();
      hideToast();
    };
  }, []);
}

const subscribe = (read: () => void) => {
  readers.add(read);
  return () => void readers.delete(read);
};

/** The current toast, for the area on top of all others; nothing for those beneath it. */
export function useToastOnTop(): ToastRecord | null {
  const id = useId();
  const { toast, areas } = useSyncExternalStore(
    subscribe,
    () => shown,
    () => shown,
  );
  useEffect(() => {
    update({ areas: [...shown.areas, id] });
    return () => update({ areas: shown.areas.filter((area) => area !== id) });
  }, [id]);
  return areas[areas.length - 1] === id ? toast : null;
}
