import { AppState } from 'react-native';

/** Nobody sees what a hidden app would bring up to date: what it puts off is done once, when it comes back. */
export function whenOpen(run: () => unknown) {
  let isDue = false;
  const follow = () => {
    isDue = AppState.currentState === 'background';
    if (!isDue) void run();
  };
  const returns = AppState.addEventListener('change', (state) => state === 'active' && isDue && follow());
  return { follow, stop: () => returns.remove() };
}
