export { clearBanners, hideToast, takeBackToast } from './shown';
export { toast } from './toast';
export { choose, confirm, dialog, showMessage, type Confirmation } from './dialog';
export { ToastProvider, useToast } from './ToastProvider';
export { DialogHost } from './DialogHost';
