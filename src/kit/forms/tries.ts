import { serverTime } from '@/api/client';
import type { FilePart } from '@/api/multipart';
import { STORAGE_KEYS } from '@/config';
import { logSlip } from '@/config/log';
import { profileStore } from '@/platform/profileStore';

/** A request that the server may have handled, whatever became of its answer. */
export interface Try<Fields, R> {
  sent: Fields;
  began: number;
  /** When it began, by the server's clock: records from before that are not its own. */
  since: number;
  /** The ids of the records that existed before it, as far as they were loaded. */
  former: readonly string[];
  /** The record that the server created from it, once that is known. */
  record?: R;
}

/** How to recognise the record of a request: see `useSendOnce`. */
interface Traces<Fields, R> {
  isSame: (record: R, sent: Fields) => boolean;
  madeAt?: (record: R) => string | undefined;
}

/** How far the device's clock, used until the server's time is known, may be ahead of it. */
const CLOCKS_DIFFER_BY = 60_000;

/** The ids of records whose request is known: they can't be another request's. */
const known = new Set<string>();
export const knowRecord = ({ _id }: { _id: string }) => void known.add(_id);

export const beginTry = <Fields, R>(sent: Fields): Try<Fields, R> => ({
  sent,
  began: Date.now(),
  since: serverTime() ?? Date.now() - CLOCKS_DIFFER_BY,
  former: [],
});

/** A file that is picked again has another address: its name and time tell that it's the same. */
const exceptAddress = (_: string, value: unknown) =>
  (value as FilePart | null)?.lastModified ? { ...(value as FilePart), uri: undefined } : value;

/** Whether these fields are exactly what was sent, down to the files that were picked. */
export const isUnchanged = <Fields>({ sent }: Try<Fields, unknown>, fields: Fields) =>
  JSON.stringify(sent, exceptAddress) === JSON.stringify(fields, exceptAddress);

/** Finds a request's record: the newest that is alike, wasn't there before, and is no other request's. */
export function findRecord<Fields, R extends { _id: string }>(
  each: Try<Fields, R>,
  records: readonly R[],
  { isSame, madeAt }: Traces<Fields, R>,
) {
  const timeOf = (record: R) => Date.parse(madeAt?.(record) ?? '');
  const isItsOwn = (record: R) =>
    !known.has(record._id) &&
    !each.former.includes(record._id) &&
    (!madeAt || timeOf(record) >= each.since) &&
    isSame(record, each.sent);
  each.record =
    records.find(({ _id }) => _id === each.record?._id) ??
    records.filter(isItsOwn).sort((one, other) => timeOf(other) - timeOf(one) || 0)[0];
  if (each.record) knowRecord(each.record);
}

/** The latest request of each kind that has no answer. */
const latest = new Map<string, Try<any, any> | undefined>();
/** The kind of the one that the device keeps, too. */
let onDevice: string | undefined;
/** When the app has been started anew, only that one is known. */
let restored: Promise<void> | undefined;
async function restore() {
  const stored = await profileStore.get(STORAGE_KEYS.UNANSWERED);
  if (!stored) return;
  const [kind, each] = JSON.parse(stored);
  latest.set((onDevice = kind), each);
}
let writing: Promise<unknown> = Promise.resolve();

/**
 * Remembers requests without an answer, the last one of those that are `isStored` on the device, too, since the app may
 * be closed meanwhile. There, it is forgotten at the sign-out.
 */
export function triesOf<Fields, R>(kind: string, isStored: boolean) {
  type One = Try<Fields, R> | undefined;
  const keep = (each: One) => {
    latest.set(kind, each);
    if (!isStored || (!each && onDevice !== kind)) return;
    onDevice = each && kind;
    const { UNANSWERED } = STORAGE_KEYS;
    const write = () =>
      each ? profileStore.set(UNANSWERED, JSON.stringify([kind, each])) : profileStore.remove(UNANSWERED);
    writing = writing.then(write).catch(logSlip); // one after the other, so that the latest remains
  };
  return {
    async latest(): Promise<One> {
      await (restored ??= restore().catch(logSlip));
      return latest.get(kind);
    },
    keep,
    /** Keeps another one instead of these, or none, unless a later one has taken their place already. */
    replace: (these: readonly One[], other?: One) => these.includes(latest.get(kind)) && keep(other),
  };
}
