import { useEffect, useRef } from 'react';

/** A ref that is true until the component has left the screen, for what ends later: a request, an upload. */
export function useIsThere() {
  const isThere = useRef(false);
  useEffect(() => {
    isThere.current = true;
    return () => {
      isThere.current = false;
    };
  }, []);
  return isThere;
}
