import { useState, type ReactNode } from 'react';
import { useIsBroughtBack } from '../layout/broughtBack';
import { AsyncForm } from './AsyncScreen';
import { useAsyncData } from './useAsyncData';

interface Props<T> {
  /** Left out where there is none yet: a form for a new one. */
  record: T | undefined;
  /** The same record as it is now. Where it can't be found any more, the one that was handed on stays. */
  reread: (record: T) => Promise<T | undefined>;
  children: (record: T | undefined) => ReactNode;
}

/**
 * For a screen that begins with a record of the one before. It is shown at once, but read anew where a browser has
 * brought the page back.
 */
export function HandedOn<T extends object>({ record, reread, children }: Props<T>) {
  const isBack = useIsBroughtBack();
  const [isOld] = useState(isBack && record !== undefined); // what a form makes later on is no old record
  const load = useAsyncData(async () => (await reread(record!)) ?? record!, [], {
    enabled: isOld,
    reloadOnFocus: false,
  });
  return isOld ? <AsyncForm load={load}>{children}</AsyncForm> : children(record);
}
