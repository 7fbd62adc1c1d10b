import { useKeyboardState } from 'react-native-keyboard-controller';

/** What moves with the on-screen keyboard. Browsers do this by themselves: keyboard.web.tsx has plain views. */
export {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  KeyboardChatScrollView,
  KeyboardProvider,
  KeyboardStickyView,
} from 'react-native-keyboard-controller';

/** For a list's `keyboardDismissMode`: scrolling closes the keyboard, which covers the list's end. */
export const CLOSED_BY_SCROLLING = 'on-drag';

export const useKeyboardIsOpen = () => useKeyboardState(({ isVisible }) => isVisible);
