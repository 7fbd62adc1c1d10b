import type { StyleProp, ViewStyle } from 'react-native';
import type { Refresher } from './refresh';

/** Phones pull to refresh: only browsers need a line for it, and room for that. */
export const RefreshLine = (_props: { control?: Refresher; style?: StyleProp<ViewStyle> }): null => null;
export const aboveContent = undefined;
