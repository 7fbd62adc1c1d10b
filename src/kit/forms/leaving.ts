/** The screen whose own code is taking it off the stack, after a save: it isn't asked about unsaved changes. */
let leaving: string | undefined;

export function leaveUnasked(routeKey: string | undefined, navigate: () => void) {
  leaving = routeKey;
  try {
    navigate(); // the navigator asks its screens before this returns
  } finally {
    leaving = undefined;
  }
}

export const isLeavingUnasked = (routeKey: string) => leaving === routeKey;
