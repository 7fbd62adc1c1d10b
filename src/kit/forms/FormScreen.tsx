import type { ReactNode, Ref } from 'react';
import {
  StyleSheet,
  View,
  type ScrollViewInstance,
  type ScrollViewProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { COLORS, SPACING } from '@/config/theme';
import { useRoomForToast } from '../feedback/shown';
import { useBottomEdge, withRoomBelow } from '../layout/bottomEdge';
import { getContentWidthStyle, type ContentWidth } from '../layout/contentWidth';
import { KeyboardAwareScrollView } from '../layout/keyboard';
import type { Refresher } from '../loading/refresh';
import { aboveContent, RefreshLine } from '../loading/RefreshLine';
import { FooterBar, useFieldInSight } from './FooterBar';

interface Props extends Pick<
  ScrollViewProps,
  'onScroll' | 'scrollEventThrottle' | 'onContentSizeChange' | 'showsVerticalScrollIndicator'
> {
  children: ReactNode;
  /** Buttons in a bar below the page, which stays above the keyboard. */
  footer?: ReactNode;
  /** The space between the field that is typed in and the keyboard. */
  bottomOffset?: number;
  width?: ContentWidth;
  /** Whether there is space around the fields. */
  padded?: boolean;
  contentContainerStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  footerStyle?: StyleProp<ViewStyle>;
  refreshControl?: Refresher;
  /** The scroll view, for screens that scroll it themselves. */
  ref?: Ref<ScrollViewInstance>;
  testID?: string;
}

/** A scrolling screen with fields: the one that is typed in stays visible above the keyboard. */
export function FormScreen({
  children,
  footer,
  bottomOffset,
  width = 'form',
  padded = true,
  contentContainerStyle,
  style,
  footerStyle,
  refreshControl,
  ref,
  testID,
  ...scrollView
}: Props) {
  const { inset, height } = useBottomEdge();
  const room = useRoomForToast(footer ? Infinity : height);
  const { scrolling, setBarHeight } = useFieldInSight(!!footer, bottomOffset);

  return (
    <View testID={testID} style={[styles.frame, style]}>
      <KeyboardAwareScrollView
        // The library's type for the ref has one method more than a scroll view.
        ref={ref as Ref<never>}
        showsVerticalScrollIndicator={false}
        {...scrolling}
        {...scrollView}
        keyboardShouldPersistTaps="handled"
        refreshControl={refreshControl}
        style={styles.scroll}
        contentContainerStyle={withRoomBelow(
          [
            styles.fields,
            padded && styles.padded,
            getContentWidthStyle(width),
            refreshControl && aboveContent,
            padded && !footer && styles.end,
            contentContainerStyle,
          ],
          room + (footer ? 0 : inset),
        )}
      >
        <RefreshLine control={refreshControl} />
        {children}
      </KeyboardAwareScrollView>
      {!!footer && (
        <FooterBar width={width} style={footerStyle} onHeight={setBarHeight}>
          {footer}
        </FooterBar>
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
});
