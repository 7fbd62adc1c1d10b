/*
 * Lays out a form that scrolls clear of the keyboard, with an optional bar of buttons that rides
 * on it. The bar reports its height after layout, and that height goes into the distance the
 * scroll view keeps below the focused field. The room at the screen's bottom edge is given once:
 * to the bar if there is a footer, otherwise to the end of the scrolled content.
 */
import { useState, type ReactNode, type Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle, type ScrollViewInstance } from 'react-native';
import { COLORS, SPACING } from '../config/theme';
import { useBottomEdge, withRoomBelow } from './bottomEdge';
import { getContentWidthStyle, getFormBottomOffset, type ContentWidth } from './contentWidth';
import { KeyboardAwareScrollView, KeyboardStickyView } from './keyboard';
import type { Refresher } from './refresh';
import { aboveContent, RefreshLine } from './RefreshLine';

interface Props {
  children: ReactNode;
  /** The buttons of the bar that rides on the keyboard. */
  footer?: ReactNode;
  /**
   * Passed on as it is without a footer; with one, the bar's height and the bottom inset are
   * worked into it.
   */
  bottomOffset?: number;
  width?: ContentWidth;
  padded?: boolean;
  contentContainerStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  /**
   * Comes last on the buttons, so a `paddingBottom` here replaces the 12 plus inset.
   */
  footerStyle?: StyleProp<ViewStyle>;
  refreshControl?: Refresher;
  showsVerticalScrollIndicator?: boolean;
  testID?: string;
  /** The scroll view, to bring the first wrong field into sight. */
  ref?: Ref<ScrollViewInstance>;
}

export function FormScreen({
  children,
  footer,
  bottomOffset = 24,
  width = 'form',
  padded = true,
  contentContainerStyle,
  style,
  footerStyle,
  refreshControl,
  showsVerticalScrollIndicator = false,
  testID,
  ref,
}: Props) {
  // `height` is used twice with opposite signs, for the scroll view's keyboard space and the
  // opened bar's offset. Change both together, or fields and bar get out of step.
  const { inset, height } = useBottomEdge();
  // 0 until the first layout. Rounded when set, so that fractions of a pixel don't cause another
  // render.
  const [barHeight, setBarHeight] = useState(0);
  // Shared by fields and buttons, which keeps their edges in line on wide windows.
  const widthStyle = getContentWidthStyle(width);

  return (
    <View style={[styles.frame, style]} testID={testID}>
      <KeyboardAwareScrollView
        // The library's own handle on the scroll view adds one method to it.
        ref={ref as Ref<never>}
        bottomOffset={footer ? getFormBottomOffset(bottomOffset, barHeight, inset) : bottomOffset}
        extraKeyboardSpace={-height}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={showsVerticalScrollIndicator}
        refreshControl={refreshControl}
        style={styles.scroll}
        contentContainerStyle={withRoomBelow(
          [
            styles.fields,
            widthStyle,
            padded && styles.padded,
            refreshControl && aboveContent,
            padded && !footer && styles.end,
            contentContainerStyle,
          ],
          footer ? 0 : inset,
        )}
      >
        <RefreshLine control={refreshControl} />
        {children}
      </KeyboardAwareScrollView>
      {!!footer && (
        <KeyboardStickyView offset={{ closed: 0, opened: height }}>
          <View style={styles.bar} onLayout={({ nativeEvent }) => setBarHeight(Math.round(nativeEvent.layout.height))}>
            <View style={[styles.buttons, widthStyle, { paddingBottom: 12 + inset }, footerStyle]}>{footer}</View>
          </View>
        </KeyboardStickyView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, backgroundColor: COLORS.background },
  scroll: { flex: 1 },
  fields: { gap: SPACING.lg },
  padded: { padding: SPACING.lg },
  end: { paddingBottom: SPACING.xl },
  bar: {
    backgroundColor: COLORS.background,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  buttons: { gap: SPACING.sm, paddingTop: 12, paddingHorizontal: SPACING.lg },
});
