import { startTransition, useEffect, useRef, useState, type ReactNode } from 'react';
import { Dimensions, View, type ViewInstance } from 'react-native';
import { hasKeyboard } from '@/kit/layout/scrolling';

/** The callbacks of a page's parts, for when it scrolls. */
export type Sight = Set<() => void>;

/** Tells a page's `InSight` parts when it scrolls: `<FormScreen {...sight.scrolling}><InSight of={sight.parts} …`. */
export function useSight() {
  const [parts] = useState((): Sight => new Set());
  const due = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(
    () => () => {
      clearTimeout(due.current);
      due.current = undefined;
    },
    [],
  );
  const lookSoon = () => {
    due.current ??= setTimeout(() => {
      due.current = undefined;
      parts.forEach((look) => look());
    }, 100);
  };
  return { parts, scrolling: { scrollEventThrottle: 100, onScroll: lookSoon, onContentSizeChange: lookSoon } };
}

interface Props {
  of: Sight;
  /** The estimated height of the children, until they were rendered once. */
  height: number;
  /** Renders the children wherever they are on the page. */
  atOnce?: boolean;
  /** How far below its place on the page it is shown. */
  shift?: number;
  children: ReactNode;
}

/** How many screens away children are rendered, and removed again. Pages of an ordinary length keep them all. */
const [NEAR, FAR] = [3, 8];

/** For pages with hundreds of parts: renders its children only near the screen, and while the keyboard is at them. */
export function InSight({ of, height, atOnce = false, shift = 0, children }: Props) {
  const [{ isNear, lastHeight }, set] = useState({ isNear: atOnce, lastHeight: height });
  // Once rendered, they stay as long as the keyboard is at them: it may get there before the page has scrolled.
  if (atOnce && !isNear) set({ isNear: true, lastHeight });
  const room = useRef<ViewInstance>(null);
  useEffect(() => {
    const look = () => {
      // Under Jest, elements have no position.
      const place = room.current?.getBoundingClientRect?.() ?? { top: 0, bottom: 1, height: 1 };
      if (!place.height) return; // another screen covers this one
      const screen = Dimensions.get('window').height;
      const away = Math.max(-place.bottom, place.top - screen) / screen;
      const turn = () => set({ isNear: !isNear, lastHeight: place.height });
      if (!isNear && away < 1) turn();
      else if (isNear ? away > FAR && !atOnce && !hasKeyboard(room.current!) : away < NEAR) startTransition(turn);
    };
    look();
    of.add(look);
    return () => void of.delete(look);
  }, [isNear, atOnce, of]);
  return (
    // Always with a transform: browsers then move the part without painting the page again.
    <View ref={room} style={[!isNear && { height: lastHeight }, { transform: [{ translateY: shift }] }]}>
      {isNear && children}
    </View>
  );
}
