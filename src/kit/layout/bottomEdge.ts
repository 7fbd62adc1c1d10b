import { createContext, useContext } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** In a tab: how much room the tab bar takes below. */
export const TabBarHeight = createContext<number | undefined>(undefined);

/**
 * On phones a screen reaches under the system's own bar: `inset` is what that covers, nothing above a tab bar, which
 * keeps clear of it. `height` is how far above the window's edge the rest of the screen ends.
 */
export function useBottomEdge(): { inset: number; height: number } {
  const { bottom } = useSafeAreaInsets();
  const tabBarHeight = useContext(TabBarHeight);
  return tabBarHeight === undefined ? { inset: bottom, height: bottom } : { inset: 0, height: tabBarHeight };
}

/** The style with so much more room below, on top of what it has. */
export function withRoomBelow(style: StyleProp<ViewStyle>, room: number): ViewStyle {
  const flat = StyleSheet.flatten(style) ?? {};
  const { padding = 0, paddingVertical = padding, paddingBottom = paddingVertical } = flat;
  return { ...flat, paddingBottom: (paddingBottom as number) + room };
}
