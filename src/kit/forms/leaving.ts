/** The screen that is closing itself, after a save: `useUnsavedChanges` asks nothing there. */
let leaving: string | undefined;

/** Navigates without the question about the screen's unsaved changes. */
export function leaveUnasked(routeKey: string | undefined, navigate: () => void) {
  leaving = routeKey;
  try {
    navigate(); // the navigator consults its screens before this returns
  } finally {
    leaving = undefined;
  }
}

export const isLeavingUnasked = (routeKey: string) => leaving === routeKey;
