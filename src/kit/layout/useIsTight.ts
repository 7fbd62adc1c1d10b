import { useWindowDimensions } from 'react-native';

/**
 * Whether long words lack room in half a row: on the narrowest phones, and with large letters. `needed` is the screen's
 * width that they take at the usual letter size.
 */
export function useIsTight(needed = 340): boolean {
  const { width, fontScale } = useWindowDimensions();
  return width / fontScale < needed;
}
