import { useCallback, useSyncExternalStore } from 'react';
import type { FilePart } from '../../api/multipart';

/** What waits in a thread's composer. */
export interface Draft {
  text: string;
  files: readonly FilePart[];
  /** On its way to the server. */
  sending: boolean;
}

const EMPTY: Draft = { text: '', files: [], sending: false };
const drafts = new Map<string, Draft>();
const listeners = new Set<() => void>();
const listen = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/**
 * What somebody has begun to write in a thread. It outlives the screen: whoever looks something up elsewhere finds it
 * there again, and a message still on its way isn't offered for sending once more.
 */
export function useDraft(key: string) {
  const draft = useSyncExternalStore(listen, () => drafts.get(key) ?? EMPTY);
  const change = useCallback(
    (edit: (was: Draft) => Partial<Draft>) => {
      const was = drafts.get(key) ?? EMPTY;
      drafts.set(key, { ...was, ...edit(was) });
      listeners.forEach((tell) => tell());
    },
    [key],
  );
  return [draft, change] as const;
}
