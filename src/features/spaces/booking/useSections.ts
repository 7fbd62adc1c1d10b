import { useRef, useState, type RefObject } from 'react';
import type { LayoutChangeEvent, ScrollViewInstance, ViewInstance } from 'react-native';
import { leadOnFrom } from '@/kit/layout/scrolling';

const ABOVE = 12;

/** Leads down a long form: to the part that has just become the next one, also if it is yet to be drawn. */
export function useSections<Name extends string>() {
  const page = useRef<ScrollViewInstance>(null);
  const [sections] = useState(() => {
    const tops = new Map<Name, number>();
    let wanted: Name | undefined;
    const go = (top: number) => {
      wanted = undefined;
      page.current?.scrollTo({ y: Math.max(0, top - ABOVE), animated: true });
    };
    return {
      place: (name: Name) => (event: LayoutChangeEvent) => {
        const { y } = event.nativeEvent.layout;
        tops.set(name, y);
        if (wanted === name) go(y);
      },
      scrollTo: (name: Name) => {
        const top = tops.get(name);
        if (top === undefined) wanted = name;
        else go(top);
      },
      /** To the end, or only as far as a part that is yet to be drawn stays in sight. */
      leadOn: (from?: RefObject<ViewInstance | null>) =>
        void setTimeout(() => {
          if (!from) page.current?.scrollToEnd({ animated: true });
          else if (from.current) leadOnFrom(from.current);
        }, 250),
    };
  });
  return { page, ...sections };
}
