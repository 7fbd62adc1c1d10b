/** The conversation that somebody has before their eyes. */
let current: string | undefined;

/** What arrives in it needs no banner. Returns how to end it. */
export function readConversation(id: string): () => void {
  current = id;
  return () => {
    if (current === id) current = undefined;
  };
}

export const isBeingRead = (id?: string | number) => id !== undefined && String(id) === current;
