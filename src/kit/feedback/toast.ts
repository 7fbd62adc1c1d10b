type ToastVariant = 'success' | 'error' | 'info';
export interface ToastRecord {
  variant: ToastVariant;
  message: string;
  /** Milliseconds on screen. */
  duration: number;
}
interface ToastOptions {
  duration?: number;
}
type Handler = (toast: ToastRecord) => void;

export const TOAST_DEFAULT_DURATION = 3000;
export const TAB_BAR_BASE_HEIGHT = 56;
const KEPT = 3;

let handler: Handler | null = null;
let pending: ToastRecord[] = [];

/** Registers the one renderer, which first gets the latest toasts from before it was mounted. */
export function setToastHandler(next: Handler | null): () => void {
  handler = next;
  if (next) {
    const waiting = pending;
    pending = [];
    waiting.forEach((toast) => next(toast));
  }
  return () => {
    if (handler === next) handler = null;
  };
}

function show(variant: ToastVariant, message: unknown, { duration = 0 }: ToastOptions = {}) {
  const text = String(message ?? '').trim();
  if (!text) return;
  const record: ToastRecord = { variant, message: text, duration: duration > 0 ? duration : TOAST_DEFAULT_DURATION };
  if (handler) handler(record);
  else pending = [...pending, record].slice(-KEPT);
  return record;
}

/** Shows a short message at the bottom of the screen, from anywhere. `takeBackToast` hides what it returns. */
export const toast = {
  show,
  success: (message: unknown, options?: ToastOptions) => show('success', message, options),
  error: (message: unknown, options?: ToastOptions) => show('error', message, options),
  info: (message: unknown, options?: ToastOptions) => show('info', message, options),
};

/** How far above the window's edge toasts appear: above the tab bar, also on screens without one. */
export const toastBottomOffset = (bottomInset: number) => TAB_BAR_BASE_HEIGHT + Math.max(bottomInset, 8) + 16;
