import type { ViewStyle } from 'react-native';

// Left to the browser: a page of placeholders animated by script would slow the very load it stands for.
const pulse = {
  animationKeyframes: { from: { opacity: 0.3 }, to: { opacity: 0.6 } },
  animationDuration: '1s',
  animationTimingFunction: 'ease-in-out',
  animationIterationCount: 'infinite',
  animationDirection: 'alternate',
} as ViewStyle;

export const usePulse = () => pulse;
