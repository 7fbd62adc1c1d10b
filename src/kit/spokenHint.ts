import { Platform, type ViewInstance } from 'react-native';

/** Props with a hint that screen readers add to a control's name. In browsers it is an `aria-description`. */
export const spokenHint = (hint?: string) =>
  Platform.OS === 'web'
    ? { ref: (control: ViewInstance | null) => describe(control, hint) }
    : { accessibilityHint: hint };

/** Props that tell screen readers whether a toggle button is on. Phones call that "selected". */
export const spokenPressed = (pressed?: boolean) => ({
  accessibilityState: { selected: pressed },
  'aria-pressed': pressed,
});

function describe(control: ViewInstance | null, hint = '') {
  const element = control as unknown as HTMLElement | null;
  if (hint) element?.setAttribute('aria-description', hint);
  else element?.removeAttribute('aria-description');
}
