import type { ViewStyle } from 'react-native';

// Animated by CSS: JavaScript would slow down the loading that the placeholders are shown for.
const pulse = {
  animationKeyframes: { from: { opacity: 0.3 }, to: { opacity: 0.6 } },
  animationDuration: '1s',
  animationTimingFunction: 'ease-in-out',
  animationIterationCount: 'infinite',
  animationDirection: 'alternate',
} as ViewStyle;

export const usePulse = () => pulse;
