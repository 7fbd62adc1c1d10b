import { createNavigationContainerRef } from '@react-navigation/native';

/** For links and notifications, which arrive outside any screen. Ready once a navigator is mounted. */
export const navigationRef = createNavigationContainerRef<ReactNavigation.RootParamList>();

const CHECK_EVERY = 150;
const CHECKS = 41;

/**
 * Runs the action once a navigator is ready, or never if that takes more than six seconds. Returns how to cancel. Links
 * use it, not `whenNavReady`: in browsers, the navigator writes its first address shortly after it is ready, and would
 * miss a screen that was opened at once.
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
