import { serverTime } from '@/api/client';
import { fallBackTo, logSlip } from '@/config/log';
import { profileStore } from '@/platform/profileStore';

/** Something sent that got no answer, or none yet. The server may have it all the same. */
export interface Try<Fields, R> {
  /** What it is about, where that tells it from others and not its form. */
  about?: string;
  /** As it was first sent, and what its record may have been brought up to since. */
  sent: Fields[];
  began: number;
  failedAt?: number;
  /** When it began by the server's clock: whatever was made earlier is something else. */
  since: number;
  /** The records that were there before it. */
  former: readonly string[];
  /** What the server made of it, once that was found. */
  record?: R;
}

/** How a record shows what it was made from. */
export interface Traces<Fields, R> {
  isSame: (record: R, sent: Fields) => boolean;
  madeAt?: (record: R) => string | undefined;
}

/** What the server hasn't made by so long after a failure, it never got. */
const LATE = 3 * 60_000;
/** Where the server's time isn't known, the device's stands for it: the two differ a little. */
const CLOCKS_DIFFER_BY = 60_000;

/** The records of which it is known what made them: no other try has. */
const known = new Set<string>();
export const knowRecord = ({ _id }: { _id: string }) => void known.add(_id);

export const beginTry = <Fields, R>(fields: Fields, former: readonly string[], about?: string): Try<Fields, R> => ({
  about,
  sent: [fields],
  began: Date.now(),
  since: serverTime() ?? Date.now() - CLOCKS_DIFFER_BY,
  former,
});

/** Whether it would send the same again: nothing was changed, and no file picked anew. */
export const isUnchanged = <Fields>({ sent }: Try<Fields, unknown>, fields: Fields) =>
  sent.length === 1 && JSON.stringify(sent[0]) === JSON.stringify(fields);

/** Finds what the server made of each try, the oldest first. Of two that look alike, it has the older record. */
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

/** Whether the server may still have it, or get to it. Asked once its record was looked for. */
export const isOpen = ({ record, failedAt = Infinity }: Try<unknown, unknown>) =>
  !!record || Date.now() < failedAt + LATE;

const keyOf = (whose: string) => `@unanswered ${whose}`;
let writing: Promise<unknown> = Promise.resolve();

/** Writes them down on the device: whoever tries again a day later has often started the app anew. */
export function keepTries(whose: string, tries: readonly Try<unknown, unknown>[]) {
  const write = () =>
    tries.length ? profileStore.set(keyOf(whose), JSON.stringify(tries)) : profileStore.remove(keyOf(whose));
  writing = writing.then(write).catch(logSlip); // one after the other, so that the last one stands
}

export async function recallTries<Fields, R>(whose: string): Promise<Try<Fields, R>[]> {
  const kept = await profileStore.get(keyOf(whose)).catch(fallBackTo(null));
  const tries = JSON.parse(kept ?? '[]') as Try<Fields, R>[];
  return tries.map((each) => ({ failedAt: each.began, ...each })); // the app may have ended while one was on its way
}
