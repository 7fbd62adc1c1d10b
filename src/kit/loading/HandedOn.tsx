import { useState, type ReactNode } from 'react';
import { useIsBroughtBack } from '../layout/broughtBack';
import { AsyncForm } from './AsyncScreen';
import { useAsyncData } from './useAsyncData';

interface Props<T> {
  /** Undefined for a form that creates one. */
  record: T | undefined;
  /** Loads the record as it is now. If it returns nothing, the one that was handed on is shown. */
  reread: (record: T) => Promise<T | undefined>;
  children: (record: T | undefined) => ReactNode;
}

/**
 * For a screen that gets its record from the previous one. The record is shown at once, except when a browser has
 * restored the page, after a reload say: it may be old by then, and is loaded again first.
 */
export function HandedOn<T extends object>({ record, reread, children }: Props<T>) {
  const isBack = useIsBroughtBack();
  const [isOld] = useState(isBack && record !== undefined); // a record that the form creates later isn't old
  const load = useAsyncData(async () => (await reread(record!)) ?? record!, [], {
    enabled: isOld,
    reloadOnFocus: false,
  });
  return isOld ? <AsyncForm load={load}>{children}</AsyncForm> : children(record);
}
