import { useToastRenderer } from './shown';
import { ToastArea } from './ToastArea';

/** The renderer of bottom toasts, with the area that lies over the screens. */
export function BottomToast() {
  useToastRenderer();
  return <ToastArea />;
}
