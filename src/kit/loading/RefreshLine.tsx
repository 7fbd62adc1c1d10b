import type { StyleProp, ViewStyle } from 'react-native';
import type { Refresher } from './refresh';

/** Phones have pull to refresh: only browsers need a button for it, and space for that. */
export const RefreshLine = (_props: { control?: Refresher; style?: StyleProp<ViewStyle> }): null => null;
export const aboveContent = undefined;
