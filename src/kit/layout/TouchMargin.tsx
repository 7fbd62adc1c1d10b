import { Platform, View } from 'react-native';

/** Browsers know no `hitSlop`: there an unseen child widens the area that reacts. Stands first among the children. */
export const TouchMargin = ({ size }: { size: number }) =>
  Platform.OS === 'web' ? (
    <View style={{ position: 'absolute', top: -size, right: -size, bottom: -size, left: -size }} />
  ) : null;
