import { AppState } from 'react-native';

/** `follow` runs an update at once, or while the app is in the background, once when it comes back to the front. */
export function whenOpen(run: () => unknown) {
  let isDue = false;
  const follow = () => {
    isDue = AppState.currentState === 'background';
    if (!isDue) void run();
  };
  const returns = AppState.addEventListener('change', (state) => state === 'active' && isDue && follow());
  return { follow, stop: () => returns.remove() };
}
