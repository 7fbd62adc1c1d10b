import { useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View, type StyleProp, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COLORS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { TOAST_HEIGHT, useRoomForToast } from '../feedback/shown';
import { toastBottomOffset } from '../feedback/toast';
import { Heading } from '../Heading';
import type { IconName } from '../Icon';
import { IconButton } from '../IconButton';
import { IconTile } from '../IconTile';
import { KeyboardAvoidingView } from './keyboard';
import { Backdrop, Layer } from './Layer';

/** From this width on, a window is a computer's or a tablet's. */
const WIDE = 768;
const WIDE_PANEL = 640;

interface SheetProps {
  visible: boolean;
  onClose: () => void;
  title?: string;
  /** Shown before the title, which gets the same colour. */
  icon?: { name: IconName; color: string };
  /** The close button's label for screen readers, if "close" says too little. */
  closeLabel?: string;
  /** While something is being sent, nothing closes it: neither "back", nor the close button, nor a tap beside it. */
  busy?: boolean;
  /** True once something was typed: a tap beside it, perhaps by mistake, then doesn't close it. */
  dirty?: boolean;
  /** Buttons below the content that don't scroll with it. */
  footer?: ReactNode;
  children?: ReactNode;
  /** False for content that scrolls by itself, like a list. */
  scroll?: boolean;
  /** Always covers most of the screen, so that its height doesn't change while a list in it is searched. */
  tall?: boolean;
  contentContainerStyle?: StyleProp<ViewStyle>;
}

/** A panel that slides in from below. In wide windows, it appears in the middle, like a `CardDialog`. */
export const Sheet = (props: SheetProps) =>
  useWindowDimensions().width >= WIDE ? (
    <Panel {...props} frame={styles.centred} shape={[styles.card, styles.wide]} isCard />
  ) : (
    <Panel {...props} frame={styles.below} shape={styles.sheet} />
  );

/** A card in the middle of the screen. */
export const CardDialog = (props: SheetProps) => <Panel {...props} frame={styles.centred} shape={styles.card} isCard />;

interface PanelProps extends SheetProps {
  frame: ViewStyle;
  shape: StyleProp<ViewStyle>;
  isCard?: boolean;
}

function Panel({
  visible,
  onClose,
  title,
  icon,
  busy = false,
  dirty,
  footer,
  children,
  scroll = true,
  tall,
  ...rest
}: PanelProps) {
  const { t } = useTranslation();
  const insets = useSafeAreaInsets();
  const [footerHeight, setFooterHeight] = useState(0);
  /** The distance between a card and the window's lower edge; it is the same above the card. */
  const [margin, setMargin] = useState(0);
  const close = () => {
    if (!busy) onClose();
  };
  const room = useRoomForToast(footer ? Infinity : insets.bottom, visible);
  const below = rest.isCard ? SPACING.lg : Math.max(insets.bottom, 12);
  const content = [
    styles.content,
    { paddingBottom: (footer ? (scroll ? SPACING.sm : 0) : below) + (scroll && !rest.isCard ? room : 0) },
    rest.contentContainerStyle,
  ];

  return (
    <Layer
      visible={visible}
      onClose={close}
      animation={rest.isCard ? 'fade' : 'slide'}
      toastFloor={footer && margin < toastBottomOffset(insets.bottom) + TOAST_HEIGHT ? margin + footerHeight : 0}
    >
      <KeyboardAvoidingView behavior="padding" style={[styles.frame, rest.frame, { paddingTop: insets.top }]}>
        <Backdrop onPress={() => dirty || close()} style={styles.backdrop} />
        <View
          role="dialog"
          aria-modal
          aria-label={title}
          onLayout={({ nativeEvent }) => setMargin(rest.isCard ? nativeEvent.layout.y - insets.top : 0)}
          style={[styles.panel, rest.shape, tall && styles.tall]}
        >
          <View style={styles.header}>
            {icon && <IconTile icon={icon.name} color={icon.color} />}
            <Heading style={[styles.title, icon && { color: icon.color }]}>{title}</Heading>
            <IconButton
              icon="x"
              variant="ghost"
              color={COLORS.textSecondary}
              accessibilityLabel={rest.closeLabel ?? t('close')}
              disabled={busy}
              onPress={close}
            />
          </View>
          {scroll ? (
            <ScrollView
              style={styles.shrink}
              keyboardShouldPersistTaps="handled"
              showsVerticalScrollIndicator={false}
              contentContainerStyle={content}
            >
              {children}
            </ScrollView>
          ) : (
            <View style={[styles.shrink, tall && styles.fill, content]}>{children}</View>
          )}
          {!!footer && (
            <View
              onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}
              style={[styles.footer, { paddingBottom: below }]}
            >
              {footer}
            </View>
          )}
        </View>
      </KeyboardAvoidingView>
    </Layer>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, alignItems: 'center' },
  below: { justifyContent: 'flex-end' },
  centred: { justifyContent: 'center', paddingHorizontal: SPACING.lg },
  backdrop: { backgroundColor: COLORS.overlayHeavy },
  panel: { width: '100%', maxHeight: '88%', backgroundColor: COLORS.surface, borderColor: COLORS.border },
  wide: { maxWidth: WIDE_PANEL },
  sheet: { maxWidth: WIDE_PANEL, borderTopLeftRadius: RADIUS.xxl, borderTopRightRadius: RADIUS.xxl, borderTopWidth: 1 },
  card: { maxWidth: 480, borderRadius: RADIUS.xl, borderWidth: 1 },
  tall: { height: '88%' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    paddingLeft: SPACING.lg,
    paddingRight: SPACING.xs,
    paddingVertical: SPACING.sm,
  },
  title: { flex: 1, paddingVertical: SPACING.sm }, // with two lines, as far from the edge as with one
  shrink: { flexShrink: 1, minHeight: 0 },
  fill: { flexGrow: 1 },
  content: { gap: SPACING.lg, paddingHorizontal: SPACING.lg },
  footer: { gap: SPACING.sm, paddingTop: SPACING.md, paddingHorizontal: SPACING.lg },
});
