import { useCallback, useRef } from 'react';
import { useInFront } from '@/kit/layout/focus';

/**
 * What had the focus last on the app's own page: the buttons of the layers above it are gone on return. Browsers draw a
 * frame around it for people who use the keyboard: the others shall see none on return either.
 */
let last: { control: HTMLElement; focusVisible: boolean } | null = null;
document.getElementById('root')!.addEventListener('focusin', ({ target }) => {
  const control = target as HTMLElement;
  last = { control, focusVisible: control.matches(':focus-visible') };
});

/** On return to a screen, gives the focus to what led away from it: otherwise, the Tab key would begin at the top. */
export function FocusOnReturn() {
  const ledAway = useRef<typeof last>(null);
  useInFront(
    useCallback(() => {
      // Something on the page that was just hidden may still have the focus for a moment.
      const focused = document.activeElement;
      const isFree = focused === document.body || !focused?.getClientRects().length;
      const { control, focusVisible } = ledAway.current ?? {};
      // A text field would open a phone's keyboard.
      if (isFree && !control?.matches('input, textarea')) control?.focus({ preventScroll: true, focusVisible });
      return () => void (ledAway.current = last);
    }, []),
  );
  return null;
}
