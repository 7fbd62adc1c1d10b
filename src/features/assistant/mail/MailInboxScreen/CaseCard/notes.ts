import { createContext, useContext, useSyncExternalStore } from 'react';
import type { MailReplyDraft } from '@/api/mail';

interface Notes {
  guideline: string;
  draft?: MailReplyDraft;
  /** Whom the case waits for, as chosen here. Shown before the server has confirmed it. */
  picked?: string;
}
const NONE: Notes = { guideline: '' };

/** A store for what was typed, drafted and chosen, by thread. */
export function startNotes() {
  const all = new Map<string, Notes>();
  const readers = new Set<() => void>();
  const of = (threadId: string) => all.get(threadId) ?? NONE;
  return {
    of,
    change: (threadId: string, changes: Partial<Notes>) => {
      all.set(threadId, { ...of(threadId), ...changes });
      readers.forEach((read) => read());
    },
    subscribe: (read: () => void) => {
      readers.add(read);
      return () => void readers.delete(read);
    },
  };
}

/**
 * Lasts as long as the inbox is open, not only as long as a card is mounted: a case that a filter has hidden comes back
 * with its notes, also with a draft that arrived meanwhile.
 */
export const CaseNotes = createContext(startNotes());

export function useNotes(threadId: string) {
  const { of, change, subscribe } = useContext(CaseNotes);
  const notes = useSyncExternalStore(subscribe, () => of(threadId));
  return { notes, read: () => of(threadId), change: (changes: Partial<Notes>) => change(threadId, changes) };
}
