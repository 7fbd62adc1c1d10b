import {
  Dimensions,
  Platform,
  TextInput,
  type ScrollViewInstance,
  type TextInputInstance,
  type ViewInstance,
} from 'react-native';

/** Of a scroll view, in which React Native's types leave out the way to what it scrolls. */
type Page = ScrollViewInstance & { getInnerViewRef(): ViewInstance | null };
const isPage = (node: object): node is Page => 'getInnerViewRef' in node;
const isTypedIn = (element: ViewInstance): element is TextInputInstance => 'isFocused' in element;

/**
 * Android carries out what a view is told before it draws what has just changed: a field that was only now enabled would
 * not take the keyboard, and a page could not scroll to what is new on it.
 */
const onceDrawn = (act: () => void) => void setTimeout(act, 50);

/** As people read them. Under Jest elements stand nowhere, and keep the order in which they were drawn. */
export const inPageOrder = (elements: ViewInstance[]) =>
  elements.sort((one, other) => {
    const where = one.compareDocumentPosition?.(other) ?? 0;
    return where & 4 ? -1 : where & 2 ? 1 : 0; // the other follows, or precedes
  });

const isTall = (element: ViewInstance) =>
  (element.getBoundingClientRect?.().height ?? 0) > Dimensions.get('window').height / 2; // under Jest, none has a height

/** Scrolls a part of the page into sight, with what stands right above it. */
export function show(element: ViewInstance) {
  if (Platform.OS === 'web') {
    const own = element as unknown as HTMLElement;
    return own.scrollIntoView?.({ behavior: 'smooth', block: isTall(element) ? 'start' : 'center' });
  }
  onceDrawn(() => scroll(element, ({ top }) => ({ y: top - 120, animated: true })));
}

/**
 * Called before a part of the page moves by a press on it. What it gives goes along afterwards: with the keyboard, and
 * to where browsers don't keep the part in sight by themselves.
 */
export function goingAlong() {
  const pressed = Platform.OS === 'web' ? (document.activeElement as HTMLElement | null) : null;
  return (element: ViewInstance) => {
    pressed?.focus({ preventScroll: true });
    onceDrawn(() => {
      const { top } = element.getBoundingClientRect?.() ?? { top: 0 }; // under Jest, elements stand nowhere
      if (top < 0 || top > Dimensions.get('window').height * 0.8) show(element);
    });
  };
}

/** As the `ref` of what comes up beyond the edge of the page, where people would miss it. */
export const bringIntoSight = (element: ViewInstance | null) => void (element && show(element));

/** For a page that opens where a part of it ends: there is what the person comes for. */
export function openAtEndOf(element: ViewInstance) {
  if (Platform.OS === 'web') (element as unknown as HTMLElement).scrollIntoView?.({ block: 'end' });
  else onceDrawn(() => scroll(element, ({ bottom }, height) => ({ y: bottom - height, animated: false })));
}

type Edges = { top: number; bottom: number };

/** Leads on down the page, as far as this part of it stays in sight. */
export const leadOnFrom = (element: ViewInstance) => scroll(element, ({ top }) => ({ y: top - 12, animated: true }));

/** As the `ref` of a field that has opened a list below it. Phones make room for that when their keyboard comes. */
export const makeRoomBelow = (field: ViewInstance | null) => void (Platform.OS === 'web' && field && leadOnFrom(field));

/** To the end of a tall field, below which stands what is wrong with it. */
const showEndOf = (element: ViewInstance) =>
  onceDrawn(() => scroll(element, ({ bottom }, height) => ({ y: bottom - height / 2, animated: true })));

/** Where to is told from where the element lies on the page, and how much of that is in sight at once. */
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

/** In a strip that scrolls sideways: shows all of an element, and a piece of what stands before it. */
export function showInStrip(strip: ScrollViewInstance, element: ViewInstance) {
  const content = isPage(strip) ? strip.getInnerViewRef() : null;
  if (!content?.getBoundingClientRect) return; // under Jest
  const [frame, place] = [strip.getBoundingClientRect(), element.getBoundingClientRect()];
  if (place.left >= frame.left && place.right <= frame.right) return;
  const x = place.left - content.getBoundingClientRect().left - 40;
  // At once: on its way, it would miss what comes and goes in the strip meanwhile.
  strip.scrollTo({ x: Math.max(0, x), animated: false });
}

/** What of a field takes the keyboard in a browser. */
function controlOf(element: ViewInstance) {
  const own = element as unknown as HTMLElement;
  return own.tabIndex < 0 ? own.querySelector<HTMLElement>('[tabindex="0"], input, textarea') : own;
}

/** Whether the keyboard is at something in this part of the page. */
export function hasKeyboard(element: ViewInstance) {
  const own = Platform.OS === 'web' ? document.activeElement : TextInput.State.currentlyFocusedInput();
  return !!own && element.contains(own as ViewInstance);
}

/** Brings a field into sight and, where it is typed in, the keyboard to it. */
export function goTo(element: ViewInstance) {
  const bring = isTall(element) ? showEndOf : show;
  if (Platform.OS === 'web') {
    controlOf(element)?.focus({ preventScroll: true }); // else it jumps there
    bring(element);
  } else if (isTypedIn(element) && !element.isFocused())
    onceDrawn(() => element.focus()); // which scrolls there
  else bring(element);
}

const passedBy = new WeakSet<ViewInstance>();
/** For a field of mere buttons that open something else, as the camera: whoever types is led past it. */
export function passBy(field: ViewInstance) {
  passedBy.add(field);
  return field;
}

/** From a field that is typed in to the one below it. Where there is none to type in, phones close the keyboard. */
export function goOn(from: ViewInstance, fields: ViewInstance[]) {
  const order = inPageOrder(fields.filter((field) => !passedBy.has(field)));
  const below = order.slice(order.indexOf(from) + 1);
  // The heading of a list, as of an agenda, is a field of its form as well: it has nothing that takes the keyboard.
  const control = Platform.OS === 'web' ? below.map(controlOf).find(Boolean) : below.slice(0, 1).find(isTypedIn);
  if (control) control.focus();
  else from.blur();
}
