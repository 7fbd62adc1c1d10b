import { useWindowDimensions } from 'react-native';

/**
 * Whether half a row is too narrow for long words: on the narrowest phones, and with large letters. `needed` is the
 * screen width that is enough at the usual letter size.
 */
export function useIsTight(needed = 340): boolean {
  const { width, fontScale } = useWindowDimensions();
  return width / fontScale < needed;
}
