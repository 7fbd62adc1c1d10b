import { SPACING } from '@/config/theme';
import { getContentMaxWidth } from '@/kit/layout/contentWidth';

/** How many cards stand side by side in a window of this width. */
export function getDeviceColumns(width: number): 2 | 3 | 4 {
  const usable = Math.min(width, getContentMaxWidth('list') ?? width) - 2 * SPACING.lg;
  if (usable >= 1000) return 4;
  return usable >= 680 ? 3 : 2;
}
