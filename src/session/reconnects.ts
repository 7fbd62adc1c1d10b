const listeners = new Set<() => void>();

/** Told when the line to the server is back: what happened meanwhile was missed. Returns how to stop listening. */
export function onReconnect(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const tellReconnected = () => listeners.forEach((listener) => listener());
