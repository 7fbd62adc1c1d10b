import {
  Suspense,
  use,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  type ReactElement,
  type ReactNode,
  type Ref,
} from 'react';
import {
  Platform,
  Pressable,
  StyleSheet,
  Text,
  View,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollViewProps,
} from 'react-native';
import { useIsFocused } from '@react-navigation/native';
import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { RecyclerViewManager } from '@shopify/flash-list/dist/recyclerview/RecyclerViewManager';
import { COLORS, FONTS, RADIUS, SHADOWS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '../Icon';
import { useBottomEdge } from '../layout/bottomEdge';
import { getContentWidthStyle } from '../layout/contentWidth';
import { KeyboardChatScrollView, KeyboardStickyView } from '../layout/keyboard';
import { DateSeparator } from './notes';
import { buildChatRows, type ChatRow, type Dated } from './rows';

interface Props<M> {
  messages?: readonly M[];
  /** How many messages the person has sent here: the list scrolls to its end after each. */
  sent?: number;
  renderMessage: (message: M) => ReactElement | null;
  /** Above the oldest message. */
  header?: ReactElement | null;
  /** Below the newest one. */
  footer?: ReactElement | null;
  /** Shown if there are no messages. */
  empty?: string;
  /** Opens at the top instead of at the newest message: for a thread that begins with something to read. */
  opensAtTop?: boolean;
  /** How many messages are unread. With `opensAtTop`, a button leads to them. */
  news?: number;
}

if (Platform.OS === 'web') {
  // The list only positions its rows: their elements stand in the order in which they were made. Screen readers and the Tab
  // key go by that order, so browsers get the rows as they are seen. Each message keeps a row of its own: moving elements
  // would undo what somebody has selected in them.
  const { getRenderStack } = RecyclerViewManager.prototype;
  RecyclerViewManager.prototype.getRenderStack = function () {
    const rows = [...getRenderStack.call(this).values()].sort((one, other) => one.index - other.index);
    return new Map(rows.map((row) => [row.stableId, row]));
  };
}

/** This close to the end, the list scrolls along with new messages. Further up, the person is reading. */
const NEAR = 80;

/** The messages of a thread, day by day. It opens at the newest and stays there while others write. */
export function ThreadList<M extends Dated>(props: Props<M>) {
  const { messages = [], sent = 0, renderMessage, header, footer, empty, opensAtTop = false, news = 0 } = props;
  const list = useRef<FlashListRef<ChatRow<M>>>(null);
  const rows = useMemo(() => buildChatRows(messages), [messages]);
  const [height, setHeight] = useState(0);
  const [isNear, setNear] = useState(!opensAtTop);
  const [seen, setSeen] = useState({ count: messages.length - news, sent });
  const count = messages.length;
  const isUpToDate = isNear || sent !== seen.sent || count < seen.count;
  if (isUpToDate && (count !== seen.count || sent !== seen.sent)) setSeen({ count, sent });

  const goToEnd = () => void list.current?.scrollToEnd({ animated: true });
  // In browsers, a page beneath another has no size: a list that measures itself there loses its scroll position.
  const isAway = !useIsFocused() && Platform.OS === 'web';
  useLayoutEffect(() => {
    // If the person left while it scrolled, brings the page back to the rows that the list has rendered.
    const offset = list.current?.getAbsoluteLastScrollOffset();
    if (!isAway && offset) list.current?.scrollToOffset({ offset, animated: false });
  }, [isAway]);
  const last = useRef({ count, sent, offset: 0, size: 0 });
  useEffect(() => {
    if (isAway) return; // what comes meanwhile is dealt with on return
    const was = last.current;
    if (sent !== was.sent || (isNear && count > was.count)) goToEnd();
    last.current = { ...was, count, sent };
  }, [count, sent, isNear, isAway]);

  /** The list gets lower when the composer grows with its text: the newest message stays visible. */
  const onLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const next = nativeEvent.layout.height;
    if (!next) return;
    setHeight(next);
    if (height && isNear) void list.current?.scrollToEnd({ animated: false });
  };
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentSize, contentOffset, layoutMeasurement } = nativeEvent;
    const isAtEnd = contentSize.height - contentOffset.y - layoutMeasurement.height < NEAR;
    // The next message may come while the list still scrolls to the last one: the person has only left the end if they
    // scroll up. If the size changes at the same time, rows were lower than estimated, and the list moved by itself.
    const { offset, size } = last.current;
    const goesUp = contentOffset.y < offset && contentSize.height === size;
    Object.assign(last.current, { offset: contentOffset.y, size: contentSize.height });
    setNear((was) => isAtEnd || (was && !goesUp));
  };

  return (
    <View style={styles.frame} onLayout={onLayout}>
      <Suspense fallback={null}>
        <Held held={isAway}>
          <FlashList
            ref={list}
            data={rows}
            keyExtractor={(row) => row.key}
            getItemType={(row) => row.type}
            renderItem={({ item: row }) => (
              // The list reuses its rows for other messages: the key keeps one message's state from becoming another's.
              <View key={row.key} style={styles.column}>
                {row.type === 'day' ? <DateSeparator label={row.label} /> : renderMessage(row.message)}
              </View>
            )}
            maxItemsInRecyclePool={Platform.OS === 'web' ? 0 : undefined} // or rows left far behind would still be read
            renderScrollComponent={ThreadScroller}
            maintainVisibleContentPosition={{
              startRenderingFromBottom: !opensAtTop,
              autoscrollToBottomThreshold: height ? NEAR / height : 0,
            }}
            // Some phones stop short of the end while they measure the rows.
            onLoad={() => void (opensAtTop || list.current?.scrollToEnd({ animated: false }))}
            onScroll={onScroll}
            // A list that fits the screen never scrolls, and so never calls `onScroll`.
            onContentSizeChange={(_width, content) => {
              if (content > 0 && content < height) setNear(true);
            }}
            scrollEventThrottle={100}
            ListHeaderComponent={header ? <View style={styles.column}>{header}</View> : null}
            ListFooterComponent={footer ? <View style={styles.column}>{footer}</View> : null}
            ListEmptyComponent={empty ? <Text style={styles.empty}>{empty}</Text> : null}
            contentContainerStyle={styles.content}
          />
        </Held>
      </Suspense>
      {count > seen.count && !isNear && <NewMessages onPress={goToEnd} />}
    </View>
  );
}

const NEVER = new Promise<never>(() => {});

/** While `held`, the children neither render nor measure themselves. Their effects keep running. */
function Held({ held, children }: { held: boolean; children: ReactNode }) {
  if (held) use(NEVER);
  return children;
}

/** What scrolls a thread clear of the keyboard and of the field above it. */
export function ThreadScroller({ ref, onScroll, ...props }: ScrollViewProps & { ref?: Ref<never> }) {
  const { height, inset } = useBottomEdge();
  return (
    <KeyboardChatScrollView
      ref={ref}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      {...props}
      // Browsers may report the end of a scroll when the page is already beneath another, and has no size.
      onScroll={(event) => void (event.nativeEvent.layoutMeasurement.height && onScroll?.(event))}
      offset={height - inset}
    />
  );
}

/** A button to the messages that have come while the person was reading further up. */
function NewMessages({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation('intercom');
  const { height, inset } = useBottomEdge();
  return (
    <View pointerEvents="box-none" style={styles.floating}>
      <KeyboardStickyView offset={{ closed: 0, opened: height - inset }}>
        <Pressable
          role="button"
          aria-label={t('chat.newMessagesA11y')}
          onPress={onPress}
          style={({ pressed }) => [styles.pill, pressed && styles.pressed]}
        >
          <Text style={styles.pillText}>{t('chat.newMessages')}</Text>
          <Icon name="arrow-down" size={16} color={COLORS.onAccent} />
        </Pressable>
      </KeyboardStickyView>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  column: getContentWidthStyle('form'),
  content: { padding: SPACING.lg, paddingBottom: SPACING.sm },
  empty: { ...TEXTS.quiet, textAlign: 'center', marginVertical: SPACING.xxl },
  floating: { position: 'absolute', left: 0, right: 0, bottom: SPACING.xl, alignItems: 'center' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    minHeight: 44,
    paddingHorizontal: SPACING.lg,
    borderRadius: RADIUS.full,
    backgroundColor: COLORS.accent,
    ...SHADOWS.medium,
  },
  pressed: { backgroundColor: COLORS.accentPressed },
  pillText: { fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.onAccent },
});
