import { createContext, useContext, useSyncExternalStore } from 'react';
import type { MailReplyDraft } from '@/api/mail';

interface Notes {
  guideline: string;
  draft?: MailReplyDraft;
  /** Whom it waits for since somebody said so here. */
  picked?: string;
}
const NONE: Notes = { guideline: '' };

/** What was written, drafted and chosen for each thread. */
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

/** For as long as the inbox is open: a case that is filtered away comes back with all of it, also with what came meanwhile. */
export const CaseNotes = createContext(startNotes());

export function useNotes(threadId: string) {
  const { of, change, subscribe } = useContext(CaseNotes);
  const notes = useSyncExternalStore(subscribe, () => of(threadId));
  return { notes, read: () => of(threadId), change: (changes: Partial<Notes>) => change(threadId, changes) };
}
