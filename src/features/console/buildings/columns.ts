import { Platform } from 'react-native';

/** How many cards stand side by side. Phones show one below the other. */
export function getPropertyColumns(width: number, platform: string = Platform.OS): number {
  if (platform !== 'web' || width < 900) return 1;
  return width < 1400 ? 2 : 3;
}
