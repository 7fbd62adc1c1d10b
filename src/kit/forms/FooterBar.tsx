import { useState, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, SPACING } from '@/config/theme';
import { useBarBelowToasts } from '../feedback/shown';
import { useBottomEdge } from '../layout/bottomEdge';
import { getContentWidthStyle, getFormBottomOffset, type ContentWidth } from '../layout/contentWidth';
import { KeyboardStickyView } from '../layout/keyboard';

/**
 * For a `KeyboardAwareScrollView` with or without a `FooterBar` below it: neither the keyboard nor the bar covers the
 * field that is typed in. `offset` is the space below that field.
 */
export function useFieldInSight(hasFooter: boolean, offset = 24) {
  const { inset, height } = useBottomEdge();
  const [barHeight, setBarHeight] = useState(0);
  return {
    scrolling: {
      bottomOffset: hasFooter ? getFormBottomOffset(offset, barHeight, inset) : offset,
      extraKeyboardSpace: -height,
    },
    setBarHeight,
  };
}

interface Props {
  children: ReactNode;
  /** The same as the page's, so that the buttons are aligned with it. */
  width: ContentWidth;
  style?: StyleProp<ViewStyle>;
  onHeight: (height: number) => void;
}

/** A bar of buttons below a page. While the keyboard is open, the bar sits on top of it. */
export function FooterBar({ children, width, style, onHeight }: Props) {
  const { inset, height } = useBottomEdge();
  const measure = useBarBelowToasts(onHeight);
  return (
    <KeyboardStickyView offset={{ closed: 0, opened: height }}>
      <View style={styles.bar} onLayout={measure}>
        <View style={[styles.buttons, getContentWidthStyle(width), { paddingBottom: SPACING.md + inset }, style]}>
          {children}
        </View>
      </View>
    </KeyboardStickyView>
  );
}

const styles = StyleSheet.create({
  bar: {
    backgroundColor: COLORS.background,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  buttons: { gap: SPACING.sm, paddingTop: SPACING.md, paddingHorizontal: SPACING.lg },
});
