import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useLatest } from '@/kit/useLatest';
import { nextDensity } from './density';

/** The same text can differ by a fraction in height each time it is laid out. */
const TOLERANCE = 1;

interface Options {
  /** Change it to have the text fitted again though it is the same. */
  round?: number;
  /** Called once the text fits, or is at its smallest size. `isWhole` is false if it is still too long then. */
  onFit?: (isWhole: boolean) => void;
}

interface Fit {
  content: string;
  density: number;
  /** Raised to start again at full size. */
  generation: number;
  /** Unknown while the text is being fitted. */
  isWhole?: boolean;
}

/** Makes a sheet's texts smaller, step by step, until they fit. A change of `text` starts again at full size. */
export function useFit(text: string, { round = 0, onFit }: Options) {
  const content = `${round} ${text}`;
  const [fit, setFit] = useState<Fit>({ content, density: 1, generation: 0 });
  const heights = useRef<{ available?: number; natural?: number }>({});
  const latest = useLatest(content);
  const isCurrent = fit.content === content;
  const density = isCurrent ? fit.density : 1;
  /** The column's key. Each step mounts it anew: with an unchanged height, `onLayout` wouldn't be called again. */
  const column = `${round} ${fit.generation} ${density}`;

  useLayoutEffect(() => {
    heights.current.natural = undefined; // it was measured on the former column
  }, [column]);

  const measure = (element: 'available' | 'natural', { nativeEvent }: LayoutChangeEvent) => {
    const { height } = nativeEvent.layout;
    const hasChanged = Math.abs(height - (heights.current[element] ?? 0)) > TOLERANCE;
    heights.current[element] = height;
    const { available, natural } = heights.current;
    // `available` can be 0, where a long letterhead leaves no room. `natural` is 0 only on a screen that isn't shown.
    if (available === undefined || !natural) return;
    // Several measurements can come before the next render: each continues from the result of the one before.
    setFit((was) => {
      const isSame = was.content === latest.current;
      const density = isSame ? was.density : 1;
      if (element === 'available' && hasChanged && density < 1) {
        // There may be more room now: start again at full size.
        return { content: latest.current, density: 1, generation: was.generation + 1 };
      }
      const next = nextDensity(density, natural, available);
      const isWhole = next === density ? natural <= available + TOLERANCE : undefined;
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
    /** To be set as the column's `key`. */
    column,
    onAreaLayout: (event: LayoutChangeEvent) => measure('available', event),
    onColumnLayout: (event: LayoutChangeEvent) => measure('natural', event),
  };
}
