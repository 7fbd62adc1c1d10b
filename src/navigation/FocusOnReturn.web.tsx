import { useCallback, useRef } from 'react';
import { useInFront } from '@/kit/layout/focus';

/** What had the focus last on the app's own page: the buttons of the layers above it are gone on return. */
let last: HTMLElement | null = null;
document.getElementById('root')!.addEventListener('focusin', ({ target }) => void (last = target as HTMLElement));

/** On return to a screen, gives the focus to what led away from it: otherwise, the Tab key would begin at the top. */
export function FocusOnReturn() {
  const ledAway = useRef<HTMLElement>(null);
  useInFront(
    useCallback(() => {
      // Something on the page that was just hidden may still have the focus for a moment.
      const focused = document.activeElement;
      const isFree = focused === document.body || !focused?.getClientRects().length;
      // A text field would open a phone's keyboard.
      if (isFree && !ledAway.current?.matches('input, textarea')) ledAway.current?.focus({ preventScroll: true });
      return () => void (ledAway.current = last);
    }, []),
  );
  return null;
}
