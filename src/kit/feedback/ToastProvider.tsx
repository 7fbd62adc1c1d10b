import { createContext, useContext, type ReactNode } from 'react';
import { showBanner, useToastRenderer } from './shown';
import { ToastArea } from './ToastArea';

interface Toasts {
  /** Shows the banner at the top. */
  showToast: (title?: string, message?: string) => void;
}

const ToastContext = createContext<Toasts>({ showToast: () => undefined });
export const useToast = () => useContext(ToastContext);

const toasts: Toasts = { showToast: showBanner };

/** The banner for live notices at the top, and the toasts at the bottom. */
export function ToastProvider({ children }: { children: ReactNode }) {
  useToastRenderer();
  return (
    <ToastContext.Provider value={toasts}>
      {children}
      <ToastArea />
    </ToastContext.Provider>
  );
}
