import { useKeyboardState } from 'react-native-keyboard-controller';

/** What moves with the on-screen keyboard. Browsers do this by themselves: keyboard.web.tsx has plain views. */
export {
  KeyboardAvoidingView,
  KeyboardAwareScrollView,
  KeyboardChatScrollView,
  KeyboardProvider,
  KeyboardStickyView,
} from 'react-native-keyboard-controller';

export const useKeyboardIsOpen = () => useKeyboardState(({ isVisible }) => isVisible);
