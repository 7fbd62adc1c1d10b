import { useLayoutEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useLatest } from '../../../../kit/useLatest';
import { nextDensity } from './density';

/** Heights differ by a fraction between two drawings of the same. */
const SAME = 1;

/**
 * Makes a text smaller, step by step, until it fits. `content` tells one text from another: each begins at full size.
 * `onDraw` is told of every step, so that nobody takes a picture in between.
 */
export function useFit(content: string, onDraw?: () => void) {
  const [fit, setFit] = useState({ content, density: 1, generation: 0 });
  const heights = useRef({ available: 0, natural: 0 });
  const latest = useLatest(content);
  useLayoutEffect(() => onDraw?.());

  const measure = (element: 'available' | 'natural', { nativeEvent }: LayoutChangeEvent) => {
    const { height } = nativeEvent.layout;
    const hasChanged = Math.abs(height - heights.current[element]) > SAME;
    heights.current[element] = height;
    const { available, natural } = heights.current;
    if (!available || !natural) return;
    // Several measurements can come before the next drawing: each goes on from what the one before it decided.
    setFit((was) => {
      const density = was.content === latest.current ? was.density : 1;
      if (element === 'available' && hasChanged && density < 1) {
        // There may be more room now. Only a column built anew tells how high it is at full size.
        return { content: latest.current, density: 1, generation: was.generation + 1 };
      }
      const next = nextDensity(density, natural, available);
      if (next === was.density && was.content === latest.current) return was;
      return { ...was, content: latest.current, density: next };
    });
  };

  return {
    density: fit.content === content ? fit.density : 1,
    /** The column's key. */
    generation: fit.generation,
    onAreaLayout: (event: LayoutChangeEvent) => measure('available', event),
    onColumnLayout: (event: LayoutChangeEvent) => measure('natural', event),
  };
}
