import { useRef, useState, type RefObject } from 'react';
import type { LayoutChangeEvent, ScrollViewInstance, ViewInstance } from 'react-native';
import { leadOnFrom } from '@/kit/layout/scrolling';

const ABOVE = 12;

/** Scrolls a long form to the section that comes next, also where that is yet to be rendered. */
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
      /** As the `onLayout` of a section. */
      measure: (name: Name) => (event: LayoutChangeEvent) => {
        const { y } = event.nativeEvent.layout;
        tops.set(name, y);
        if (wanted === name) go(y);
      },
      scrollTo: (name: Name) => {
        const top = tops.get(name);
        if (top === undefined) wanted = name;
        else go(top);
      },
      /** To the end of the form, or only as far as `visible` stays visible; after new fields have rendered. */
      scrollOn: (visible?: RefObject<ViewInstance | null>) =>
        void setTimeout(() => {
          if (!visible) page.current?.scrollToEnd({ animated: true });
          else if (visible.current) leadOnFrom(visible.current);
        }, 250),
    };
  });
  return { page, ...sections };
}
