import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useLatest } from '@/kit/useLatest';
import { nextDensity } from './density';

/** Heights differ by a fraction between two drawings of the same. */
const SAME = 1;

interface Options {
  /** With another number the text is fitted anew, whether it has changed or not. */
  round?: number;
  /** Told once the text fits, or is as small as it gets: then its end may be missing. */
  onFit?: (isWhole: boolean) => void;
}

interface Fit {
  content: string;
  density: number;
  generation: number;
  /** Unknown while the text is being fitted. */
  isWhole?: boolean;
}

/** Makes a text smaller, step by step, until it fits. `text` tells one from another: each begins at full size. */
export function useFit(text: string, { round = 0, onFit }: Options) {
  const content = `${round} ${text}`;
  const [fit, setFit] = useState<Fit>({ content, density: 1, generation: 0 });
  const heights = useRef<{ available?: number; natural?: number }>({});
  const latest = useLatest(content);
  const isCurrent = fit.content === content;
  const density = isCurrent ? fit.density : 1;
  /** Each step builds it anew: one that came out as high as before would not be measured again. */
  const column = `${round} ${fit.generation} ${density}`;

  useLayoutEffect(() => {
    heights.current.natural = undefined; // that was the former column's
  }, [column]);

  const measure = (element: 'available' | 'natural', { nativeEvent }: LayoutChangeEvent) => {
    const { height } = nativeEvent.layout;
    const hasChanged = Math.abs(height - (heights.current[element] ?? 0)) > SAME;
    heights.current[element] = height;
    const { available, natural } = heights.current;
    // A long letterhead can leave no room at all. Only on a page that isn't shown, the column has no height either.
    if (available === undefined || !natural) return;
    // Several measurements can come before the next drawing: each goes on from what the one before it decided.
    setFit((was) => {
      const isSame = was.content === latest.current;
      const density = isSame ? was.density : 1;
      if (element === 'available' && hasChanged && density < 1) {
        // There may be more room now. Only a column built anew tells how high it is at full size.
        return { content: latest.current, density: 1, generation: was.generation + 1 };
      }
      const next = nextDensity(density, natural, available);
      const isWhole = next === density ? natural <= available + SAME : undefined;
      if (isSame && isWhole !== undefined && isWhole === was.isWhole) return was;
      return { ...was, content: latest.current, density: next, isWhole };
    });
  };

  const isWhole = isCurrent ? fit.isWhole : undefined;
  useEffect(() => {
    if (isWhole !== undefined) onFit?.(isWhole);
  }, [isWhole, onFit]);

  return {
    density,
    /** The column's key. */
    column,
    onAreaLayout: (event: LayoutChangeEvent) => measure('available', event),
    onColumnLayout: (event: LayoutChangeEvent) => measure('natural', event),
  };
}
