import { Platform, View } from 'react-native';

/** Browsers lack `hitSlop`: this invisible child widens the area that reacts to touches. Make it the first child. */
export const TouchMargin = ({ size }: { size: number }) =>
  Platform.OS === 'web' ? (
    <View style={{ position: 'absolute', top: -size, right: -size, bottom: -size, left: -size }} />
  ) : null;
