import { createContext, useContext, type ReactNode } from 'react';
import { Modal } from 'react-native';
import { ToastArea } from './feedback/ToastArea';
import { KeepFocus } from './KeepFocus';

/** False while the app is blocked: then nothing may open above the blocking screen. */
export const LayersAllowed = createContext(true);

interface Props {
  visible: boolean;
  /** Called by the system's back. */
  onClose: () => void;
  animation?: 'fade' | 'slide' | 'none';
  children: ReactNode;
}

/**
 * Whatever stands over the screen: sheets, cards, dialogs, the image viewer. A modal window hides everything drawn
 * by the screen beneath it, toasts too, so each layer draws them itself.
 */
export function Layer({ visible, onClose, animation = 'fade', children }: Props) {
  const allowed = useContext(LayersAllowed);
  if (!visible || !allowed) return null;
  return (
    <Modal
      transparent
      visible
      animationType={animation}
      onRequestClose={onClose}
      statusBarTranslucent
      navigationBarTranslucent
    >
      <KeepFocus>{children}</KeepFocus>
      <ToastArea />
    </Modal>
  );
}
