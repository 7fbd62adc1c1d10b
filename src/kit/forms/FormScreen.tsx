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

interface Props extends Pick<ScrollViewProps, 'onScroll' | 'scrollEventThrottle' | 'onContentSizeChange'> {
  children: ReactNode;
  /** Buttons in a bar below the page, which stays above the keyboard. */
  footer?: ReactNode;
  /** The space between the field that is typed in and the keyboard. */
  bottomOffset?: number;
  width?: ContentWidth;
  padded?: boolean;
  contentContainerStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  footerStyle?: StyleProp<ViewStyle>;
  refreshControl?: Refresher;
  showsVerticalScrollIndicator?: boolean;
  testID?: string;
/** A scrolling screen with fields: the one that is typed in stays visible above the keyboard. */
  /** The scroll view, to bring the first wrong field into sight. */
  ref?: Ref<ScrollViewInstance>;
}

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
  showsVerticalScrollIndicator = false,
  testID,
  ref,
  ...watched
}: Props) {
  const { inset, height } = useBottomEdge();
  const room = useRoomForToast(footer ? Infinity : height);
  const { scrolling, setBarHeight } = useFieldInSight(!!footer, bottomOffset);

  return (
    <View style={[styles.frame, style]} testID={testID}>
      <KeyboardAwareScrollView
        // The library's type for the ref has one method more than a scroll view.
        ref={ref as Ref<never>}
        {...scrolling}
        {...watched}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={showsVerticalScrollIndicator}
        refreshControl={refreshControl}
        style={styles.scroll}
        contentContainerStyle={withRoomBelow(
          [
            styles.fields,
            getContentWidthStyle(width),
            padded && styles.padded,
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
        <FooterBar width={width} onHeight={setBarHeight} style={footerStyle}>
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
