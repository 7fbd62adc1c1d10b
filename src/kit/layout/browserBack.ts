/** Phones send their back to what stands over the screen. Browsers have a twin of this. */
export function useBackToClose(_isOpen: boolean, _close: () => void) {}

/** Phones leave a form only once it says so. */
export function stayOnPage() {}
