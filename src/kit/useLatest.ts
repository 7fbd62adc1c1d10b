import { useLayoutEffect, useRef } from 'react';

/** A ref with the value of the latest render, for callbacks that run later and must not change with each render. */
export function useLatest<T>(value: T) {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
