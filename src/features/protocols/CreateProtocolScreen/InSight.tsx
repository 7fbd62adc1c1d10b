import { startTransition, useEffect, useRef, useState, type ReactNode } from 'react';
import { Dimensions, View, type ViewInstance } from 'react-native';
import { hasKeyboard } from '@/kit/layout/scrolling';

/** The parts of a page that are told when it scrolls. */
export type Sight = Set<() => void>;

/** `<FormScreen {...sight.scrolling}><InSight of={sight.parts} …`. */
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
  /** About how high it is. */
  height: number;
  /** Wherever it stands. */
  atOnce?: boolean;
  /** How far it is seen below where it is laid out. */
  shift?: number;
  children: ReactNode;
}

/** Drawn from so many screens away, and until so many: what people were at on an ordinary page is always there. */
const [NEAR, FAR] = [3, 8];

/** For a page that may hold hundreds of parts: only those around what is in sight are drawn, and what is typed in. */
export function InSight({ of, height, atOnce = false, shift, children }: Props) {
  const [{ drawn, left }, set] = useState({ drawn: atOnce, left: height });
  const room = useRef<ViewInstance>(null);
  useEffect(() => {
    const look = () => {
      // Under Jest, elements stand nowhere.
      const place = room.current?.getBoundingClientRect?.() ?? { top: 0, bottom: 1, height: 1 };
      if (!place.height) return; // another screen covers this one
      const screen = Dimensions.get('window').height;
      const away = Math.max(-place.bottom, place.top - screen) / screen;
      const turn = () => set({ drawn: !drawn, left: place.height });
      if (!drawn && away < 1) turn();
      else if (drawn ? away > FAR && !hasKeyboard(room.current!) : away < NEAR) startTransition(turn);
    };
    look();
    of.add(look);
    return () => void of.delete(look);
  }, [drawn, of]);
  const isDrawn = drawn || atOnce;
  return (
    <View ref={room} style={[!isDrawn && { height: left }, !!shift && { transform: [{ translateY: shift }] }]}>
      {isDrawn && children}
    </View>
  );
}
