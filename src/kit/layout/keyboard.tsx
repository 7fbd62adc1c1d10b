import { useKeyboardState } from 'react-native-keyboard-controller';

/** What moves with the on-screen keyboard. Browsers do this themselves: see the web twin. */
export {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  KeyboardChatScrollView,
  KeyboardProvider,
  KeyboardStickyView,
} from 'react-native-keyboard-controller';

export const useKeyboardIsOpen = () => useKeyboardState(({ isVisible }) => isVisible);
