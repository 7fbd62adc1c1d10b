import { useEffect, useState } from 'react';

/** How long people need to see that rows have moved, in ms. */
const SEEN_AFTER = 700;

/**
 * Whether rows have just moved, because one has left the list or has come in above them. For lists in which a button lets
 * somebody in: its buttons are off meanwhile, since a press that was meant for one person would hit another.
 */
export function useJustMoved(ids: readonly string[]): boolean {
  const [shown, setShown] = useState({ ids, isMoving: false });
  if (ids.join() !== shown.ids.join()) {
    const hasMoved = shown.ids.some((id, at) => id !== ids[at]);
    setShown({ ids, isMoving: shown.isMoving || hasMoved });
  }
  useEffect(() => {
    if (!shown.isMoving) return;
    const timer = setTimeout(() => setShown((now) => ({ ...now, isMoving: false })), SEEN_AFTER);
    return () => clearTimeout(timer);
  }, [shown]);
  return shown.isMoving;
}
