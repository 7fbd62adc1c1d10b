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

/**
 * The record that the page before has handed on, for the `known` of `useAsyncData`. None where a browser has brought the
 * page back: what can be done with the record may be done already.
 */
export const useHandedOn = <T>(record: T): T | undefined => (useIsBroughtBack() ? undefined : record);
