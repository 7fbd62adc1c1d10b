import { Platform, type ViewInstance } from 'react-native';

/** What screen readers add to a control's name. Browsers know no hints, but descriptions. */
export const spokenHint = (hint?: string) =>
  Platform.OS === 'web'
    ? { ref: (control: ViewInstance | null) => describe(control, hint) }
    : { accessibilityHint: hint };

/** What they say of a button that stays in when it is pressed. Phones know it as selected. */
export const spokenPressed = (pressed?: boolean) => ({
  accessibilityState: { selected: pressed },
  'aria-pressed': pressed,
});

function describe(control: ViewInstance | null, hint = '') {
  const element = control as unknown as HTMLElement | null;
  if (hint) element?.setAttribute('aria-description', hint);
  else element?.removeAttribute('aria-description');
}
