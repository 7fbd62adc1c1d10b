import { useCallback, useContext, useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { useLatest } from '../useLatest';

/** The screen that the calling component is on. Outside the navigator there is none, and `isInFront` is always true. */
export function useOwnScreen() {
  const navigation = useContext(NavigationContext);
  const routeKey = useContext(NavigationRouteContext)?.key;
  return { routeKey, isInFront: () => !navigation || navigation.isFocused() };
}

/**
 * Runs an effect while the screen is in front; outside the navigator that is always. Wrap the effect in `useCallback`,
 * or it restarts with each render.
 */
export function useInFront(effect: () => void | (() => void)) {
  const navigation = useContext(NavigationContext);
  useEffect(() => {
    let inFront = false;
    let cleanUp: void | (() => void);
    const enter = () => {
      if (inFront) return;
      inFront = true;
      cleanUp = effect();
    };
    const leave = () => {
      inFront = false;
      cleanUp?.();
      cleanUp = undefined;
    };
    // A screen whose code was loaded on opening has missed its first focus event.
    if (!navigation || navigation.isFocused()) enter();
    const stops = [navigation?.addListener('focus', enter), navigation?.addListener('blur', leave)];
    return () => {
      leave();
      stops.forEach((stop) => stop?.());
    };
  }, [effect, navigation]);
}

/** Runs something whenever the person comes back to the app, from another app or tab, with the screen in front. */
export function useAppReturn(run: () => void) {
  const latest = useLatest(run);
  useInFront(
    useCallback(() => {
      const changes = AppState.addEventListener('change', (state) => state === 'active' && latest.current());
      return () => changes.remove();
    }, [latest]),
  );
}

/** Whether the component's screen is in front, for what is only rendered then. */
export function useIsInFront(): boolean {
  const [inFront, setInFront] = useState(useOwnScreen().isInFront);
  useInFront(
    useCallback(() => {
      setInFront(true);
      return () => setInFront(false);
    }, []),
  );
  return inFront;
}
