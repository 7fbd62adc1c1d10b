import { useWindowDimensions } from 'react-native';

/** Whether long words lack room in half a row: on the narrowest phones, and with large letters. */
export function useIsTight(): boolean {
  const { width, fontScale } = useWindowDimensions();
  return width / fontScale < 340;
}
