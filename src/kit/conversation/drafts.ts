import { useSyncExternalStore } from 'react';
import type { FilePart } from '@/api/multipart';

/**
 * What somebody has begun to write in a thread. It outlives the screen: whoever looks something up elsewhere finds it
 * there again, and a message still on its way isn't offered for sending once more.
 */
export interface Draft {
  text: string;
  files: readonly FilePart[];
  /** Grows whenever what it says is changed. */
  edits: number;
  /** On its way to the server. */
  sending: boolean;
}

const EMPTY: Draft = { text: '', files: [], edits: 0, sending: false };
const drafts = new Map<string, Draft>();
const listeners = new Set<() => void>();
const listen = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

const draftOf = (key: string) => drafts.get(key) ?? EMPTY;

export function changeDraft(key: string, edit: (was: Draft) => Partial<Draft>) {
  const was = draftOf(key);
  const changes = edit(was);
  const edits = was.edits + Number('text' in changes || 'files' in changes);
  drafts.set(key, { ...was, ...changes, edits });
  listeners.forEach((tell) => tell());
}

export const useDraft = (key: string): Draft => useSyncExternalStore(listen, () => draftOf(key));
