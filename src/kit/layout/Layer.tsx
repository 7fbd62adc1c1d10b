import { createContext, useContext, useState, type ReactNode } from 'react';
import { Modal, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { ToastArea } from '../feedback/ToastArea';
import { DOUBLE_TAP } from '../useDoubleTapGuard';
import { useBackToClose } from './browserBack';
import { useIsInFront } from './focus';
import { LayerWindow } from './LayerWindow';

/** False while the app is blocked: then nothing may open above the blocking screen. */
export const LayersAllowed = createContext(true);

interface Props {
  visible: boolean;
  /** Called by the system's back. */
  onClose: () => void;
  animation?: 'fade' | 'slide' | 'none';
  /** What browsers call the window, where nothing in it is a dialog of its own. */
  label?: string;
  /** How much of its bottom is taken by buttons, which toasts leave free. */
  toastFloor?: number;
  children: ReactNode;
}

/**
 * Whatever stands over the screen: sheets, cards, dialogs, the image viewer. A modal window hides everything drawn
 * by the screen beneath it, toasts too, so each layer draws them itself. It goes and comes back with its own screen:
 * otherwise it would cover what a tapped notification has just opened.
 */
export function Layer({ visible, onClose, animation = 'fade', label, toastFloor, children }: Props) {
  const allowed = useContext(LayersAllowed);
  const inFront = useIsInFront();
  const isOpen = visible && allowed && inFront;
  useBackToClose(isOpen, onClose);
  if (!isOpen) return null;
  return (
    <Modal
      transparent
      visible
      animationType={animation}
      onRequestClose={onClose}
      aria-label={label}
      statusBarTranslucent
      navigationBarTranslucent
    >
      <LayerWindow>{children}</LayerWindow>
      <ToastArea ownFloor={toastFloor} />
    </Modal>
  );
}

interface BackdropProps {
  onPress: () => void;
  /** What a screen reader calls it, where it is to find it. */
  label?: string;
  style?: StyleProp<ViewStyle>;
}

/** What is left of the screen around a layer's content: a touch there closes it. */
export function Backdrop({ onPress, label, style }: BackdropProps) {
  const [since] = useState(Date.now);
  // No `Pressable`: browsers would let the keyboard in, and Enter on something invisible would close the layer.
  return (
    <View
      {...(label
        ? {
            accessible: true,
            role: 'button',
            'aria-label': label,
            accessibilityActions: [{ name: 'activate' }],
            onAccessibilityAction: onPress,
          }
        : { 'aria-hidden': true })}
      onStartShouldSetResponder={() => true}
      onResponderRelease={(event) => {
        event.preventDefault(); // or browsers press, right after, what has come into sight beneath the finger
        // The first of the two has only just opened the layer.
        if (Date.now() - since > DOUBLE_TAP) onPress();
      }}
      style={[StyleSheet.absoluteFill, style]}
    />
  );
}
