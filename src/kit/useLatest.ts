import { useLayoutEffect, useRef } from 'react';

/** The value of the last render, for code that runs later. */
export function useLatest<T>(value: T) {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
