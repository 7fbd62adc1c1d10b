/*
 * Renders a range input that the browser moves by itself and reports its value as a number on the
 * DOM's `change` event, not during the drag.
 */
import { useEffect, useRef } from 'react';
import { COLORS } from '@/config/theme';
import { useLatest } from '../useLatest';
import type { SliderProps } from './Slider';

/** The browser's own slider, which also reacts to the arrow keys. */
export function Slider({ value, min, max, step, label, disabled = false, onRelease }: SliderProps) {
  const field = useRef<HTMLInputElement>(null);
  const release = useLatest(onRelease);

  useEffect(() => {
    const input = field.current!;
    // React's own `onChange` is called with every move.
    const tell = () => release.current(Number(input.value));
    input.addEventListener('change', tell);
    return () => input.removeEventListener('change', tell);
  }, [release]);
  // `defaultValue` counts only at the first render, so a later `value` is written into the input
  // by hand. Rendering with the same value doesn't move it back.
  useEffect(() => void (field.current!.value = String(value)), [value]);

  return (
    <input
      ref={field}
      type="range"
      defaultValue={value}
      min={min}
      max={max}
      step={step}
      disabled={disabled}
      aria-label={label}
      style={{ width: '100%', height: 44, margin: 0, accentColor: COLORS.accent, opacity: disabled ? 0.5 : 1 }}
    />
  );
}
