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
  /** How often the person has sent something here: each time the list goes to its end. */
  sent?: number;
  renderMessage: (message: M) => ReactElement | null;
  /** Above the oldest message. */
  header?: ReactElement | null;
  /** Below the newest one. */
  footer?: ReactElement | null;
  /** In place of messages. */
  empty?: string;
  /** For a thread that begins with something to read: it opens there, and not at the newest message. */
  opensAtTop?: boolean;
  /** How many of the newest the person has yet to read. Where the thread opens at its top, a button leads to them. */
  news?: number;
}

/** So near to the end somebody follows the conversation; further up they read, and nothing moves. */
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
  // In browsers, a page beneath another has no size: a list that measures itself there loses its place.
  const isAway = !useIsFocused() && Platform.OS === 'web';
  useLayoutEffect(() => {
    // Whoever left while it scrolled comes back to where the list has drawn its rows.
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

  /** The composer grows with its text: what somebody follows isn't covered by it. */
  const onLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const next = nativeEvent.layout.height;
    if (!next) return;
    setHeight(next);
    if (height && isNear) void list.current?.scrollToEnd({ animated: false });
  };
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentSize, contentOffset, layoutMeasurement } = nativeEvent;
    const isAtEnd = contentSize.height - contentOffset.y - layoutMeasurement.height < NEAR;
    // While the list is still on its way to one message, the next may come: only who scrolls up has left the end. When
    // rows turn out lower than they were thought to be, the list moves by itself.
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
              // The list hands its rows on to other messages: what one has found out about itself must not go along.
              <View key={row.key} style={styles.column}>
                {row.type === 'day' ? <DateSeparator label={row.label} /> : renderMessage(row.message)}
              </View>
            )}
            renderScrollComponent={Scroller}
            maintainVisibleContentPosition={{
              startRenderingFromBottom: !opensAtTop,
              autoscrollToBottomThreshold: height ? NEAR / height : 0,
            }}
            // Some phones stop short of the end while they measure the rows.
            onLoad={() => void (opensAtTop || list.current?.scrollToEnd({ animated: false }))}
            onScroll={onScroll}
            // What fits the screen is never scrolled.
            onContentSizeChange={(_width, content) => {
              if (content > 0 && content < height) setNear(true);
            }}
            scrollEventThrottle={100}
            keyboardShouldPersistTaps="handled"
            showsVerticalScrollIndicator={false}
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

/** While it is held, nothing in it renders or measures itself. Effects go on: a form still asks before it is left. */
function Held({ held, children }: { held: boolean; children: ReactNode }) {
  if (held) use(NEVER);
  return children;
}

function Scroller({ ref, onScroll, ...props }: ScrollViewProps & { ref?: Ref<never> }) {
  const { height, inset } = useBottomEdge();
  return (
    <KeyboardChatScrollView
      ref={ref}
      {...props}
      // Browsers tell of a scroll's end also once the page is beneath another, and then without a place.
      onScroll={(event) => void (event.nativeEvent.layoutMeasurement.height && onScroll?.(event))}
      offset={height - inset}
    />
  );
}

/** Leads whoever reads further up to what has come meanwhile. */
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
