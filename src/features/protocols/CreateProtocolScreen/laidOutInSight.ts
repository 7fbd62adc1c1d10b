import { Platform, type ViewStyle } from 'react-native';

/**
 * For the parts of a page that may hold hundreds of them: browsers lay out only those near the screen, else each letter
 * typed would take as long as the page is. `height` is about how high one is, until it was seen.
 */
export const laidOutInSight = (height: number) =>
  Platform.OS === 'web' && ({ contentVisibility: 'auto', containIntrinsicSize: `auto ${height}px` } as ViewStyle);

/** For the column that holds them: browsers place blocks more quickly than the boxes that React Native draws with. */
export const blocks = Platform.OS === 'web' && ({ display: 'block' } as unknown as ViewStyle);
