const listeners = new Set<() => void>();

/** Tells when the real-time connection is back: events were missed meanwhile. Returns how to unsubscribe. */
export function onReconnect(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const tellReconnected = () => listeners.forEach((listener) => listener());
