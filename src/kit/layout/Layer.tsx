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
  /** Called by the system's back button. */
  onClose: () => void;
  animation?: 'fade' | 'slide' | 'none';
  /** The window's name for screen readers in browsers, unless an element in it has the role "dialog". */
  label?: string;
  /** The height of the buttons at its bottom edge: toasts appear above them. */
  toastFloor?: number;
  children: ReactNode;
}

/**
 * The base of everything that opens over a screen: sheets, cards, dialogs, the image viewer. A modal window covers the
 * app's toasts, so each layer also renders them. It is only visible while its own screen is in front: otherwise it
 * would cover what a tapped notification has just opened.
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
  /** Its name for screen readers. Without one, they don't find it. */
  label?: string;
  style?: StyleProp<ViewStyle>;
}

/** The area around a layer's content: a touch there closes the layer. */
export function Backdrop({ onPress, label, style }: BackdropProps) {
  const [since] = useState(Date.now);
  // No `Pressable`: browsers would let it take the focus, and Enter on something invisible would close the layer.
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
        event.preventDefault(); // otherwise browsers go on to press what has appeared under the finger
        // A second touch right after the one that has opened the layer belongs to the same double tap.
        if (Date.now() - since > DOUBLE_TAP) onPress();
      }}
      style={[StyleSheet.absoluteFill, style]}
    />
  );
}
