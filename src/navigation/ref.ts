import { createNavigationContainerRef } from '@react-navigation/native';

/** For what arrives from outside the screens. Ready once the container shows them, not during the splash. */
export const navigationRef = createNavigationContainerRef<ReactNavigation.RootParamList>();

const CHECK_EVERY = 150;
const CHECKS = 41;

/** Looks now and then until the screens are there; gives up after about six seconds. Returns how to stop. */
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

/** Runs the action now or as soon as the screens are there. */
export function whenNavReady(action: () => void) {
  if (navigationRef.isReady()) action();
  else pollNavReady(action);
}
