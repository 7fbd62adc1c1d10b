import { useContext, useEffect, useState } from 'react';
import { NavigationRouteContext } from '@react-navigation/native';

/** The keys of all routes that have been open. A page gets a new key each time the person opens it. */
const opened = new Set<string>();
export const noteOpened = (routeKey: string) => void opened.add(routeKey);

/**
 * Whether a browser has restored this page, by a reload or "forward", and the person hasn't just opened it. Records
 * among its parameters may be outdated then.
 */
export function useIsBroughtBack(): boolean {
  const key = useContext(NavigationRouteContext)?.key ?? '';
  const [isBack] = useState(() => opened.has(key));
  useEffect(() => noteOpened(key), [key]);
  return isBack;
}

/**
 * The record that the previous page has handed on, for the `known` of `useAsyncData`. Undefined if a browser has
 * restored the page: the record may be outdated, and offer buttons for what is done already.
 */
export const useHandedOn = <T>(record: T): T | undefined => (useIsBroughtBack() ? undefined : record);
