import { createContext, useContext } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** The height of the tab bar, for the screens in a tab. */
export const TabBarHeight = createContext<number | undefined>(undefined);

/**
 * On phones a screen extends behind the system's navigation bar: `inset` is the height that this bar covers, which is 0
 * in a tab, since the tab bar is in between. `height` is the distance between the window's edge and what is visible.
 */
export function useBottomEdge(): { inset: number; height: number } {
  const { bottom } = useSafeAreaInsets();
  const tabBarHeight = useContext(TabBarHeight);
  return tabBarHeight === undefined ? { inset: bottom, height: bottom } : { inset: 0, height: tabBarHeight };
}

/** The style with this much more bottom padding. */
export function withRoomBelow(style: StyleProp<ViewStyle>, room: number): ViewStyle {
  const flat = StyleSheet.flatten(style) ?? {};
  const { padding = 0, paddingVertical = padding, paddingBottom = paddingVertical } = flat;
  return { ...flat, paddingBottom: (paddingBottom as number) + room };
}
