import { useSyncExternalStore } from 'react';
import type { FilePart } from '@/api/multipart';

/**
 * A message that isn't sent yet. It outlives its screen: whoever looks something up elsewhere finds it again, and one
 * that is still being sent can't be sent once more.
 */
export interface Draft {
  text: string;
  files: readonly FilePart[];
  /** How often its text or files were changed; a blank at the end, which isn't sent, doesn't count. */
  edits: number;
  sending: boolean;
  /** How much of the text is being sent. Whoever deletes that meanwhile, and types something else, keeps all of it. */
  leaving: string;
}

const EMPTY: Draft = { text: '', files: [], edits: 0, sending: false, leaving: '' };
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
  const now = { ...was, ...changes };
  if (now.text.trim() !== was.text.trim() || now.files !== was.files) now.edits += 1;
  drafts.set(key, now.text.startsWith(now.leaving) ? now : { ...now, leaving: '' });
  listeners.forEach((tell) => tell());
}

export const useDraft = (key: string): Draft => useSyncExternalStore(listen, () => draftOf(key));
