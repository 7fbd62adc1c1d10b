/*
 * Queues dialog requests and shows the first, answering each through its `resolve`. On mounting,
 * the host registers itself with `setDialogHandler`; from then on each request joins the end of
 * the list, and answering or aborting one removes it, which brings up the next. Layout depends on
 * the buttons: up to two stand in a row below the scrolling text, and more are stacked inside it.
 */
import { useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { Heading } from '../Heading';
import { Backdrop, Layer } from '../layout/Layer';
import { lineLimit } from '../layout/letters';
import { setDialogHandler, type DialogButton, type DialogRequest } from './dialog';

/**
 * Compares by identity, so removing a request that is already gone changes nothing, as when a
 * signal aborts after the answer.
 */
const without = (gone: DialogRequest) => (waiting: DialogRequest[]) => waiting.filter((request) => request !== gone);

/** The app's own dialog: for more buttons than the system's has, and for browsers. One at a time, in order. */
export function DialogHost() {
  // The first entry is the one on the screen; the rest wait.
  const [requests, setRequests] = useState<DialogRequest[]>([]);
  /** The dialog whose two buttons are too long to stand side by side. */
  const [wrappedId, setWrappedId] = useState<number>();
  // Registers once, on mounting, and hands back what `setDialogHandler` returns as the effect's
  // cleanup.
  useEffect(() => {
    return setDialogHandler((request) => {
      setRequests((waiting) => [...waiting, request]);
      // An abort takes out the request whether it is shown or still waiting, without calling
      // `resolve` here.
      request.signal?.addEventListener('abort', () => setRequests(without(request)));
    });
  }, []);

  const request = requests[0];
  // Hooks have to stay above this return, or their number would change between renders.
  if (!request) return null;
  // Resolves with the position of the pressed button, or -1 when the dialog is closed or the
  // backdrop pressed. Callers therefore depend on the order of `buttons`.
  const answer = (index: number) => {
    request.resolve(index);
    setRequests(without(request));
  };
  const stacked = request.buttons.length > 2;
  // Comparing ids resets this by itself: the next dialog has another id and starts with a row
  // again. A button laid out with `y` above 0 has slipped to a second line, which sets the id and
  // turns the row into a column. There the second button is again below 0, but sets the same id,
  // so no loop arises.
  const wrapped = wrappedId === request.id;
  const messageId = `dialog-${request.id}`;
  // When a pair wraps and cancel comes first, the column is reversed to show it at the bottom.
  // Only the look changes: the indexes passed to `answer` stay the same.
  const buttons = (
    <View
      style={[
        stacked || wrapped ? styles.column : styles.row,
        wrapped && request.buttons[0].style === 'cancel' && styles.cancelLast,
      ]}
    >
      {request.buttons.map((button, index) => (
        <Pressable
          key={index}
          onLayout={({ nativeEvent }) => !stacked && nativeEvent.layout.y > 0 && setWrappedId(request.id)}
          onPress={() => answer(index)}
          role="button"
          aria-label={button.text}
          style={({ pressed }) => [styles.button, lookOf(button, index, request).box, pressed && styles.pressed]}
        >
          <Text style={[styles.label, lookOf(button, index, request).label]} numberOfLines={lineLimit(2)}>
            {button.text}
          </Text>
        </Pressable>
      ))}
    </View>
  );

  // The key gives each request a fresh layer, so nothing such as a scroll position carries over
  // from the dialog before.
  return (
    <Layer key={request.id} visible onClose={() => answer(-1)}>
      <View style={styles.frame}>
        <Backdrop onPress={() => answer(-1)} style={styles.backdrop} />
        <View
          style={styles.card}
          role="alertdialog"
          aria-modal
          aria-label={request.title}
          // Browsers would read out the title and the first button only.
          {...(request.message && { 'aria-describedby': messageId })}
        >
          <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
            <View style={styles.texts}>
              <Heading>{request.title}</Heading>
              {request.message ? (
                <Text id={messageId} style={styles.message}>
                  {request.message}
                </Text>
              ) : null}
            </View>
            {/* Many buttons scroll with the text. */}
            {stacked && buttons}
          </ScrollView>
          {!stacked && buttons}
        </View>
      </View>
    </Layer>
  );
}

/**
 * Destructive is tested first, so such a button is filled red as the primary one and merely has
 * red text elsewhere. Cancel keeps its look even at `primaryIndex`. With `primaryIndex` 1, a plain
 * button at 0 is secondary and one at 1 primary.
 */
function lookOf({ style }: DialogButton, index: number, { primaryIndex }: DialogRequest) {
  if (style === 'destructive') return index === primaryIndex ? looks.destructive : looks.danger;
  if (style === 'cancel') return looks.cancel;
  return index === primaryIndex ? looks.primary : looks.secondary;
}

/**
 * `box` styles the pressable and `label` the text in it, so each look needs both.
 */
const looks = {
  destructive: { box: { backgroundColor: COLORS.danger }, label: { color: COLORS.textInverse } },
  /** In a menu: it only leads to the question that confirms. */
  danger: { box: { borderWidth: 1, borderColor: COLORS.border }, label: { color: COLORS.danger } },
  cancel: { box: { borderWidth: 1, borderColor: COLORS.border }, label: { color: COLORS.text } },
  primary: { box: { backgroundColor: COLORS.accent }, label: { color: COLORS.textInverse } },
  secondary: {
    box: { backgroundColor: COLORS.surfaceLight, borderWidth: 1, borderColor: COLORS.border },
    label: { color: COLORS.text },
  },
};

/**
 * The card stops at 90% of the height, and long text scrolls within it. `cancelLast` works only
 * because it comes after `row` or `column` in the style list and overrides the direction.
 */
const styles = StyleSheet.create({
  frame: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: SPACING.xl },
  backdrop: { backgroundColor: 'rgba(5, 8, 15, 0.72)' },
  card: {
    width: '100%',
    maxWidth: 420,
    maxHeight: '90%',
    padding: SPACING.xl,
    gap: SPACING.xl,
    borderRadius: RADIUS.xl,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  scroll: { flexGrow: 0 },
  content: { gap: SPACING.xl },
  texts: { gap: SPACING.sm },
  message: TEXTS.quiet,
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: SPACING.sm },
  column: { gap: SPACING.sm },
  cancelLast: { flexDirection: 'column-reverse' },
  button: {
    minHeight: 44,
    minWidth: 96,
    maxWidth: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: SPACING.lg,
    paddingVertical: SPACING.sm,
    borderRadius: RADIUS.md,
  },
  pressed: { opacity: 0.85 },
  label: { fontFamily: FONTS.semiBold, fontSize: 15, lineHeight: 20, textAlign: 'center' },
});
