/*
 * Gives a screen its background, content width and room at the bottom edge. The content style is
 * built once and then goes either to a plain view or to a scroll view. Pulling to refresh exists
 * only in the scroll view, where the same `refreshControl` also drives the `RefreshLine` above the
 * children.
 */
import type { ReactNode, Ref } from 'react';
import {
  ScrollView,
  StyleSheet,
  View,
  type ScrollViewInstance,
  type ScrollViewProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { COLORS, SPACING } from '@/config/theme';
import type { Refresher } from '../loading/refresh';
import { aboveContent, RefreshLine } from '../loading/RefreshLine';
import { useBottomEdge, withRoomBelow } from './bottomEdge';
import { getContentWidthStyle, type ContentWidth } from './contentWidth';

/**
 * These props and `ref` reach the scroll view through the rest spread; with `scroll` false they
 * are dropped.
 */
interface Props extends Pick<
  ScrollViewProps,
  'keyboardShouldPersistTaps' | 'showsVerticalScrollIndicator' | 'onScroll' | 'scrollEventThrottle'
> {
  children?: ReactNode;
  width?: ContentWidth;
  /** False: the content fills the screen, and scrolls by itself or not at all. */
  scroll?: boolean;
  padded?: boolean;
  refreshControl?: Refresher;
  /**
   * Comes after the width and the padding, so it can override both; `style` is for the outer body.
   */
  contentContainerStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  /** The scroll view, for screens that scroll it themselves. */
  ref?: Ref<ScrollViewInstance>;
}

/** The body of a screen without fields; `FormScreen` is for those with fields, `AsyncList` for lists. */
export function ScreenContainer({
  children,
  width = 'list',
  scroll = true,
  padded = false,
  refreshControl,
  contentContainerStyle,
  style,
  ...scrollView
}: Props) {
  const { inset } = useBottomEdge();
  const content = withRoomBelow([getContentWidthStyle(width), padded && styles.padded, contentContainerStyle], inset);
  // Both views have `flex: 1`, so a list inside gets a bounded height and can scroll by itself.
  if (!scroll) {
    return (
      <View style={[styles.body, style]}>
        <View style={[styles.fill, content]}>{children}</View>
      </View>
    );
  }
  // The spread follows the two defaults, so a caller can replace them, but an explicit `undefined`
  // replaces them too.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      {...scrollView}
      refreshControl={refreshControl}
      style={[styles.body, style]}
      contentContainerStyle={[content, refreshControl && aboveContent]}
    >
      <RefreshLine control={refreshControl} />
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  body: { flex: 1, backgroundColor: COLORS.background },
  fill: { flex: 1 },
  padded: { padding: SPACING.lg },
});
