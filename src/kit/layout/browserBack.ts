/** Phones send "back" to the open layer by themselves. For browsers, see browserBack.web.ts. */
export function useBackToClose(_isOpen: boolean, _close: () => void) {}

/** Phones ask before they leave a screen; browsers have already left it. */
export function stayOnPage() {}
