/** The id of the conversation that is open on the screen. */
let current: string | undefined;

/** Call it when a conversation opens: its new messages then show no banner. Returns what to call when it closes. */
export function readConversation(id: string): () => void {
  current = id;
  return () => {
    if (current === id) current = undefined;
  };
}

export const isBeingRead = (id?: string | number) => id !== undefined && String(id) === current;
