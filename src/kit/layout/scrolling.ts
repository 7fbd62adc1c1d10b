import {
  Dimensions,
  Platform,
  TextInput,
  type ScrollViewInstance,
  type TextInputInstance,
  type ViewInstance,
} from 'react-native';

/** A scroll view. React Native's types lack the method that gives its content. */
type Page = ScrollViewInstance & { getInnerViewRef(): ViewInstance | null };
const isPage = (node: object): node is Page => 'getInnerViewRef' in node;
const isTypedIn = (element: ViewInstance): element is TextInputInstance => 'isFocused' in element;

/**
 * Android executes commands like `focus` before it renders the latest changes: a field that was enabled only now
 * wouldn't take the focus, and a page couldn't scroll to new content.
 */
const onceRendered = (act: () => void) => void setTimeout(act, 50);

/** Sorts elements by their place on the page. Under Jest they have none, and keep their order. */
export const inPageOrder = (elements: ViewInstance[]) =>
  elements.sort((one, other) => {
    const where = one.compareDocumentPosition?.(other) ?? 0;
    return where & 4 ? -1 : where & 2 ? 1 : 0; // the other follows, or precedes
  });

const isTall = (element: ViewInstance) =>
  (element.getBoundingClientRect?.().height ?? 0) > Dimensions.get('window').height / 2; // under Jest, none has a height

/** Scrolls an element into view, with what is right above it. */
export function show(element: ViewInstance) {
  if (Platform.OS === 'web') {
    const own = element as unknown as HTMLElement;
    return own.scrollIntoView?.({ behavior: 'smooth', block: isTall(element) ? 'start' : 'center' });
  }
  onceRendered(() => scroll(element, ({ top }) => ({ y: top - 120, animated: true })));
}

/**
 * For a button that moves its own part of the page, like "one up". Call this before the move, and then the function
 * that it returns with the moved element: the focus stays on the button, and the element in view.
 */
export function goingAlong() {
  const pressed = Platform.OS === 'web' ? (document.activeElement as HTMLElement | null) : null;
  return (element: ViewInstance) => {
    if (pressed && document.activeElement?.matches('input, textarea')) return; // the person is already typing elsewhere
    pressed?.focus({ preventScroll: true });
    onceRendered(() => {
      const { top } = element.getBoundingClientRect?.() ?? { top: 0 }; // under Jest, elements have no place
      if (top < 0 || top > Dimensions.get('window').height * 0.8) show(element);
    });
  };
}

/** A `ref` for what appears outside the visible part of the page, where people would miss it. */
export const bringIntoSight = (element: ViewInstance | null) => void (element && show(element));

/** Scrolls a page that has just opened to the end of this element, where the person has something to do. */
export function openAtEndOf(element: ViewInstance) {
  if (Platform.OS === 'web') (element as unknown as HTMLElement).scrollIntoView?.({ block: 'end' });
  else onceRendered(() => scroll(element, ({ bottom }, height) => ({ y: bottom - height, animated: false })));
}

type Edges = { top: number; bottom: number };

/** Scrolls down as far as this element stays in view, to show what is below it. */
export const leadOnFrom = (element: ViewInstance) => scroll(element, ({ top }) => ({ y: top - 12, animated: true }));

/** A `ref` for a field that has opened a list below it. Phones make room for the list when the keyboard opens. */
export const makeRoomBelow = (field: ViewInstance | null) => void (Platform.OS === 'web' && field && leadOnFrom(field));

/** Scrolls to the end of a tall field, which has its error below. */
const showEndOf = (element: ViewInstance) =>
  onceRendered(() => scroll(element, ({ bottom }, height) => ({ y: bottom - height / 2, animated: true })));

/** Scrolls the page that holds an element. `to` gets the element's place on it, and the height of its visible part. */
function scroll(element: ViewInstance, to: (place: Edges, height: number) => { y: number; animated: boolean }) {
  let node = element.parentNode;
  while (node && !isPage(node)) node = node.parentNode;
  const content = node?.getInnerViewRef();
  if (!node || !content) return;
  const { top, bottom } = element.getBoundingClientRect();
  const start = content.getBoundingClientRect().top;
  const { y, animated } = to({ top: top - start, bottom: bottom - start }, node.getBoundingClientRect().height);
  node.scrollTo({ y: Math.max(0, y), animated });
}

/** Scrolls a horizontal strip until all of an element is visible, and a piece of the one before it. */
export function showInStrip(strip: ScrollViewInstance, element: ViewInstance) {
  const content = isPage(strip) ? strip.getInnerViewRef() : null;
  if (!content?.getBoundingClientRect) return; // under Jest
  const [frame, place] = [strip.getBoundingClientRect(), element.getBoundingClientRect()];
  if (place.left >= frame.left && place.right <= frame.right) return;
  const x = place.left - content.getBoundingClientRect().left - 40;
  // Without an animation, which would miss its goal if the strip's content changes meanwhile.
  strip.scrollTo({ x: Math.max(0, x), animated: false });
}

/** The element of a field that takes the focus in browsers. */
function controlOf(element: ViewInstance) {
  const own = element as unknown as HTMLElement;
  return own.tabIndex < 0 ? own.querySelector<HTMLElement>('[tabindex="0"], input, textarea') : own;
}

/** In browsers, focuses this element's first control, unless something else has the focus. */
export function takeFreeFocus(element: ViewInstance | null) {
  if (Platform.OS !== 'web' || document.activeElement !== document.body) return;
  if (element) controlOf(element)?.focus({ preventScroll: true });
}

/** Whether something in this element has the focus. */
export function hasKeyboard(element: ViewInstance) {
  const own = Platform.OS === 'web' ? document.activeElement : TextInput.State.currentlyFocusedInput();
  return !!own && element.contains(own as ViewInstance);
}

/** Scrolls to a field and, if it is typed in, focuses it. */
export function goTo(element: ViewInstance) {
  const bring = isTall(element) ? showEndOf : show;
  if (Platform.OS === 'web') {
    controlOf(element)?.focus({ preventScroll: true }); // otherwise the page jumps there
    bring(element);
  } else if (isTypedIn(element) && !element.isFocused())
    onceRendered(() => element.focus()); // which scrolls there
  else bring(element);
}

const passedBy = new WeakSet<ViewInstance>();
/** For a field of buttons that open something else, like the camera: the keyboard's "next" skips it. */
export function passBy(field: ViewInstance) {
  passedBy.add(field);
  return field;
}

/** The keyboard's "next": moves the focus to the next field. If that isn't a text field, phones close the keyboard. */
export function goOn(from: ViewInstance, fields: ViewInstance[]) {
  const order = inPageOrder(fields.filter((field) => !passedBy.has(field)));
  const below = order.slice(order.indexOf(from) + 1);
  // The heading of a list, as of an agenda, is a field of its form as well, but has nothing to focus.
  const control = Platform.OS === 'web' ? below.map(controlOf).find(Boolean) : below.slice(0, 1).find(isTypedIn);
  if (control) control.focus();
  else from.blur();
}
