import { createNavigationContainerRef } from '@react-navigation/native';

/** For what arrives from outside the screens. Ready once the container shows them, not during the splash. */
export const navigationRef = createNavigationContainerRef<ReactNavigation.RootParamList>();

const CHECK_EVERY = 150;
const CHECKS = 41;

/**
 * Looks now and then until the screens are there; gives up after about six seconds. Returns how to stop. For links, which
 * browsers know, too: the screens write their first address only after they are ready, and would miss one that was opened
 * at that very moment.
 */
export function pollNavReady(action: () => void): () => void {
  let checks = 0;
  const timer = setInterval(() => {
    checks += 1;
    if (!navigationRef.isReady() && checks < CHECKS) return;
    clearInterval(timer);
    if (navigationRef.isReady()) action();
  }, CHECK_EVERY);
  return () => clearInterval(timer);
}

const waiting: (() => void)[] = [];

/** Runs the action now, or as soon as somebody is signed in and their screens are there. */
export function whenNavReady(action: () => void) {
  waiting.push(action);
  runWaiting();
}

function runWaiting() {
  // The sign-in screens are a navigator, too.
  const isSignedIn = navigationRef.isReady() && navigationRef.getRootState()?.routeNames.includes('MainTabs');
  if (isSignedIn) waiting.splice(0).forEach((action) => action());
}
navigationRef.addListener('ready', runWaiting);
