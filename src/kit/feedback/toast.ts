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

/** Registers the one renderer, which first gets what was said before it was there. */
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

/** A short note at the bottom of the screen, from anywhere. `takeBackToast` takes what it returns. */
export const toast = {
  show,
  success: (message: unknown, options?: ToastOptions) => show('success', message, options),
  error: (message: unknown, options?: ToastOptions) => show('error', message, options),
  info: (message: unknown, options?: ToastOptions) => show('info', message, options),
};

/** Clear of the tab bar, on every screen alike. */
export const toastBottomOffset = (bottomInset: number) => TAB_BAR_BASE_HEIGHT + Math.max(bottomInset, 8) + 16;
