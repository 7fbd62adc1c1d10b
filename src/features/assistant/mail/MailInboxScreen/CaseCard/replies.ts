import { createContext, useContext, useState } from 'react';
import type { MailReplyDraft } from '../../../../../api/mail';

interface Reply {
  guideline: string;
  draft?: MailReplyDraft;
}

/** By thread, for as long as the inbox is open: a case that is filtered away comes back with its reply. */
export const Replies = createContext(new Map<string, Reply>());

/** What was written and drafted for a case. */
export function useReply(threadId: string) {
  const replies = useContext(Replies);
  const [reply, setReply] = useState<Reply>(() => replies.get(threadId) ?? { guideline: '' });
  const change = (changes: Partial<Reply>) => {
    const next = { ...(replies.get(threadId) ?? reply), ...changes };
    replies.set(threadId, next);
    setReply(next);
  };
  return [reply, change] as const;
}
