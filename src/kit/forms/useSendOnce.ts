import { useRef } from 'react';
import { serverTime } from '@/api/client';
import { idOf } from '@/api/refs';
import { text } from '@/i18n/text';
import { useAuth } from '@/session/session';
import { showMessage } from '../feedback';
import { isRefusal, toAsyncDataError } from '../loading/asyncDataError';
import { afterLostAnswer } from './lostAnswer';

interface Options<Fields, R, Answer> {
  /** One word for what is sent. */
  kind: string;
  send: (fields: Fields) => Promise<Answer>;
  /** The records of this kind that the person has made, at least those since that time. Read only when it matters. */
  list: (since: number, fields: Fields) => Promise<R[] | undefined>;
  /** Whether both are about the same thing. Whatever else differs was corrected between two tries. */
  isSame: (one: Fields | R, other: Fields | R) => boolean;
  /**
   * When a record was made. Left out where records don't say it, or where `send` doesn't bring the new one back: then
   * the list is also read before the first try, to know the former ones.
   */
  madeAt?: (record: R) => string | undefined;
  /**
   * Brings a record up to what was corrected. Left out, the person is told that it stands as first sent. `former` are
   * the records that were there before the first try, where no `madeAt` tells.
   */
  correct?: (record: R, fields: Fields, former: readonly string[]) => Promise<Answer>;
}

interface Try {
  fields: unknown;
  /** What its record may have been brought up to since, where no answer told. */
  corrections: unknown[];
  began: number;
  /** The server made what it made of it after this, by its own clock. */
  since: number;
  /** The records that were there before it. */
  former: string[];
}

/** What got no answer, by kind and person. The server may have it all the same. */
const unanswered = new Map<string, Try[]>();
/** The records whose making was answered: no later try has made them. */
const answered = new Set<string>();

/** So long somebody keeps trying; afterwards the same words mean the next one. */
const TRIED_FOR = 10 * 60_000;
/** Where the server's time isn't known, the device's stands for it: the two differ a little. */
const CLOCKS_DIFFER_BY = 60_000;

/** What is sent, to compare. The same file has another address each time it is picked. */
const contentOf = (fields: unknown) =>
  JSON.stringify(fields, (_, value) => (value?.lastModified ? { ...value, uri: undefined } : value));

/**
 * Sends what must not arrive twice: a visit, a parcel, a booking, a payment proof, a message. After a lost answer it
 * looks for the record that was made, at once and before the next try, also from a screen that was opened anew.
 *
 *     const register = useSendOnce({
 *       kind: 'parcel',
 *       send: async (fields: PackageFields) => (await packagesAPI.register(fields)).package,
 *       list: async () => (await packagesAPI.getAll()).packages.filter(({ receivedBy }) => idOf(receivedBy) === user._id),
 *       isSame: (one, other) => idOf(one.unitId) === idOf(other.unitId) && one.senderName === other.senderName,
 *       madeAt: ({ createdAt }) => createdAt,
 *     });
 *     const form = useForm(start, { send: register, … });
 */
export function useSendOnce<Fields, R extends { _id: string }, Answer extends R | void = R>(
  options: Options<Fields, R, Answer>,
) {
  const { user } = useAuth();
  const lastHere = useRef<Try>(undefined);

  return async (fields: Fields): Promise<Answer | R> => {
    const { kind, send, list, isSame, madeAt, correct } = options;
    const whose = [kind, user?._id, idOf(user?.propertyId)].join(' ');
    const tries = (unanswered.get(whose) ?? []).filter(({ began }) => Date.now() - began < TRIED_FOR);
    const isAbout = (one: Fields | R, { fields, corrections }: Try) =>
      [fields, ...corrections].some((sent) => isSame(one, sent as Fields));
    const before = tries.find(
      // What can be corrected is the same thing for as long as its form is open, whatever was changed in it.
      (each) => isAbout(fields, each) || (correct && each === lastHere.current),
    );
    const since = serverTime() ?? Date.now() - CLOCKS_DIFFER_BY;
    const current = before ?? { fields, corrections: [], began: Date.now(), since, former: [] };
    const others = tries.filter((each) => each !== before);

    const listed = async (since: number) => (await list(since, fields)) ?? [];
    const find = async () => {
      const isNew = (record: R) =>
        !answered.has(record._id) &&
        !current.former.includes(record._id) &&
        (!madeAt || Date.parse(madeAt(record) ?? '') >= current.since);
      return (await listed(current.since)).find((record) => isNew(record) && isAbout(record, current));
    };
    const make = async () => {
      if (!before && !madeAt) current.former = (await listed(0)).map(({ _id }) => _id);
      try {
        return await send(fields);
      } catch (failure) {
        if (!isRefusal(toAsyncDataError(failure))) {
          current.fields = fields;
          unanswered.set(whose, [...others, current]);
          lastHere.current = current;
        }
        return afterLostAnswer(find)(failure);
      }
    };
    const bringUpToDate = (record: R) => {
      if (!current.corrections.length && contentOf(fields) === contentOf(current.fields)) return record;
      if (correct) {
        current.corrections.push(fields);
        return correct(record, fields, current.former);
      }
      void showMessage(text('common:sentBefore.title'), text('common:sentBefore.message'));
      return record;
    };

    const found = before && (await find());
    const result = found ? await bringUpToDate(found) : await make();
    unanswered.set(whose, others);
    if (result) answered.add(result._id);
    return result;
  };
}
