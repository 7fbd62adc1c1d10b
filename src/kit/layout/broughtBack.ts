import { useContext, useEffect, useState } from 'react';
import { NavigationRouteContext } from '@react-navigation/native';

/** The pages that have been open, by their routes' keys: each way to a page gives it a new one. */
const opened = new Set<string>();
export const noteOpened = (routeKey: string) => void opened.add(routeKey);

/**
 * Whether a browser has brought this page back, by a reload or by "forward", instead of its being opened anew. The
 * records that it was opened with are old by then.
 */
export function useIsBroughtBack(): boolean {
  const key = useContext(NavigationRouteContext)?.key ?? '';
  const [isBack] = useState(() => opened.has(key));
  useEffect(() => noteOpened(key), [key]);
  return isBack;
}
