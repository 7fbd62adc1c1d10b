import { Platform, type ViewStyle } from 'react-native';

/**
 * For a page with hundreds of parts: browsers lay out only those near the screen, instead of the whole page after each
 * typed letter. `height` is a part's estimated height until it is laid out.
 */
export const laidOutInSight = (height: number) =>
  Platform.OS === 'web' && ({ contentVisibility: 'auto', containIntrinsicSize: `auto ${height}px` } as ViewStyle);

/** For the column that holds these parts: browsers lay out blocks faster than React Native's flexboxes. */
export const blocks = Platform.OS === 'web' && ({ display: 'block' } as unknown as ViewStyle);
