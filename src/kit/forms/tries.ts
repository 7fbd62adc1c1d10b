import { serverTime } from '@/api/client';
import { fallBackTo, logSlip } from '@/config/log';
import { profileStore } from '@/platform/profileStore';

/** A request without a response, or without one yet. The server may have handled it all the same. */
export interface Try<Fields, R> {
  /** See `about` of `useSendOnce`. */
  about?: string;
  /** What was sent first, and the corrections of its record that were sent since. */
  sent: Fields[];
  began: number;
  failedAt?: number;
  /** When it began, by the server's clock: records from before that are not its own. */
  since: number;
  /** The ids of the records that existed before it. */
  former: readonly string[];
  /** The record that the server created from it, once it was found. */
  record?: R;
}

/** How to recognise the record of a request: see `useSendOnce`. */
interface Traces<Fields, R> {
  isSame: (record: R, sent: Fields) => boolean;
  madeAt?: (record: R) => string | undefined;
}

/** A record that hasn't appeared this long after the failure won't come: the server never got the request. */
const LATE = 3 * 60_000;
/** How far the device's clock, used until the server's time is known, may be ahead of it. */
const CLOCKS_DIFFER_BY = 60_000;

/** The ids of records whose request is known: they can't be another request's. */
const known = new Set<string>();
export const knowRecord = ({ _id }: { _id: string }) => void known.add(_id);

export const beginTry = <Fields, R>(fields: Fields, former: readonly string[], about?: string): Try<Fields, R> => ({
  about,
  sent: [fields],
  began: Date.now(),
  since: serverTime() ?? Date.now() - CLOCKS_DIFFER_BY,
  former,
});

/** Whether these fields are exactly what was sent, down to the files that were picked. */
export const isUnchanged = <Fields>({ sent }: Try<Fields, unknown>, fields: Fields) =>
  sent.length === 1 && JSON.stringify(sent[0]) === JSON.stringify(fields);

/** Finds the record of each request. Where two look alike, the older request gets the older record. */
export function findRecords<Fields, R extends { _id: string }>(
  tries: readonly Try<Fields, R>[],
  records: readonly R[],
  { isSame, madeAt }: Traces<Fields, R>,
) {
  const timeOf = (record: R) => Date.parse(madeAt?.(record) ?? '');
  const byAge = [...records].sort((one, other) => timeOf(one) - timeOf(other) || 0);
  for (const each of tries) {
    const isNew = (record: R) =>
      !known.has(record._id) && !each.former.includes(record._id) && (!madeAt || timeOf(record) >= each.since);
    each.record =
      byAge.find(({ _id }) => _id === each.record?._id) ??
      byAge.find((record) => isNew(record) && each.sent.some((version) => isSame(record, version)));
    if (each.record) knowRecord(each.record);
  }
}

/** Whether its record was found, or may still appear. To be called after `findRecords`. */
export const isOpen = ({ record, failedAt = Infinity }: Try<unknown, unknown>) =>
  !!record || Date.now() < failedAt + LATE;

const keyOf = (whose: string) => `@unanswered ${whose}`;
let writing: Promise<unknown> = Promise.resolve();

/** Stores them on the device: whoever tries again a day later has often restarted the app. */
export function keepTries(whose: string, tries: readonly Try<unknown, unknown>[]) {
  const write = () =>
    tries.length ? profileStore.set(keyOf(whose), JSON.stringify(tries)) : profileStore.remove(keyOf(whose));
  writing = writing.then(write).catch(logSlip); // one after the other, so that the latest remains
}

export async function recallTries<Fields, R>(whose: string): Promise<Try<Fields, R>[]> {
  const kept = await profileStore.get(keyOf(whose)).catch(fallBackTo(null));
  const tries = JSON.parse(kept ?? '[]') as Try<Fields, R>[];
  return tries.map((each) => ({ failedAt: each.began, ...each })); // the app may have been closed during a request
}
