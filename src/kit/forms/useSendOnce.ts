import { useRef } from 'react';
import { watchSession } from '@/api/client';
import { idOf } from '@/api/refs';
import { text } from '@/i18n/text';
import { useAuth } from '@/session/session';
import { confirm, showMessage } from '../feedback';
import { isRefusal, toAsyncDataError } from '../loading/asyncDataError';
import { reloadInSight } from '../loading/useAsyncData';
import { useIsThere } from '../useIsThere';
import { shorten } from '../values/cut';
import { afterLostAnswer, lookBriefly } from './lostAnswer';
import { beginTry, findRecord, isUnchanged, knowRecord, triesOf, type Try } from './tries';
import { ThoughtBetter } from './useAction';

interface Options<Fields, R, Answer> {
  /** A name for what is sent, like 'parcel'. Requests without a response are remembered by it. */
  kind: string;
  send: (fields: Fields) => Promise<Answer>;
  /** Picks the new record out of the response, for callers that need it. If it is missing there, it is looked up. */
  recordIn?: (answer: Answer) => R | undefined;
  /** Loads the records of this kind that the person has created, at least those since then. Called only if needed. */
  list: (since: number, fields: Fields) => Promise<R[] | undefined>;
  /**
   * Whether the record may have been created from these fields, as far as one can tell. Also called with the fields of a
   * request that is still on its way. What a form fills in by itself, like the current time, makes no difference.
   */
  isSame: (made: R | Fields, sent: Fields) => boolean;
  /**
   * When a record was created. If records don't say that, leave it out: the list is then also loaded before the first
   * attempt, to know which ones existed already.
   */
  madeAt?: (record: R) => string | undefined;
  /** Describes a record: "Salón de fiestas, vie 15 ene". If set, people are asked before they send another one. */
  nameOf?: (record: R) => string;
  /**
   * For what isn't typed into a form, or can exist only once: two requests with the same value are the same one,
   * whichever screen sends them. If it returns nothing, the form is what tells requests apart.
   */
  about?: (fields: Fields) => string | undefined;
  /** With `about`: this many ms after the first attempt, the same again counts as a new request. */
  triedFor?: number;
}

/** A `triedFor` for what may soon be done again on purpose, like letting somebody in: nobody retries for longer. */
export const WHILE_TRYING = 10 * 60_000;
/** How long other forms ask about a request without an answer. Next month's payment proof is no second try. */
const A_DAY = 24 * 3_600_000;

/** The requests that are on their way, each with its kind and its end. */
const underWay = new Map<Try<any, any>, { of: string; end: Promise<unknown> }>();

/**
 * Sends what must not arrive twice: a visit, a parcel, a booking, a payment proof, a message. The server takes no key by
 * which it could tell a second try from a new request. So if no answer comes, this looks for the record that the request
 * may have created, at once and before the next request of that kind. If there is none, it never arrived. Otherwise:
 * - If the same form sends the same, that record is the result, and nothing is sent.
 * - Otherwise the person is told what has arrived, and decides whether this one is to be sent as well. If they have left
 *   the form by then, it fails.
 *
 * While a request is on its way, another form that sends the same waits for its end.
 *
 * Returns the record as the server has it, which may differ from the form. It is undefined without a `recordIn`, and if
 * the record can't be found though the server has accepted it.
 *
 *     const register = useSendOnce({
 *       kind: 'parcel',
 *       send: packagesAPI.register,
 *       recordIn: (answer) => answer.package,
 *       list: async () => (await packagesAPI.getAll()).packages?.filter(({ receivedBy }) => idOf(receivedBy) === user._id),
 *       isSame: (parcel, sent) => idOf(parcel.unitId) === sent.unitId && parcel.senderName === sent.senderName,
 *       madeAt: ({ receivedAt }) => receivedAt,
 *       nameOf: ({ senderName, unitId }) => `${senderName}, ${formatUnit(recordOf(unitId))}`,
 *     });
 *     const form = useForm(start, { send: register, … });
 */
export function useSendOnce<Fields, R extends { _id: string }, Answer>(options: Options<Fields, R, Answer>) {
  const { user } = useAuth();
  /** The last request of this form that got no answer. */
  const ownRef = useRef<Try<Fields, R>>(undefined);
  /** What this form was told has arrived: after a no, the next press asks again. */
  const toldRef = useRef<Try<Fields, R>>(undefined);
  const isThere = useIsThere();

  return (fields: Fields): Promise<R | undefined> => {
    const { send, recordIn, list, isSame, madeAt, nameOf, about } = options;
    const thing = about?.(fields) || undefined;
    const { triedFor = thing ? Infinity : A_DAY } = options;
    const kind = [options.kind, user?._id, idOf(user?.propertyId), thing].join(' ');
    const tries = triesOf<Fields, R>(kind, !!nameOf);
    const current = beginTry<Fields, R>(fields);
    const twin = [...underWay].filter(([{ sent }, { of }]) => of === kind && (thing || isSame(sent, fields))).at(-1);

    const look = async (sought: readonly Try<Fields, R>[]) => {
      const since = madeAt ? Math.min(...sought.map((each) => each.since)) : 0;
      const records = (await list(since, fields)) ?? [];
      for (const each of sought) findRecord(each, records, options);
      return records.map(({ _id }) => _id);
    };
    const lookFor = async (each: Try<Fields, R>) => {
      await look([each]);
      return each.record;
    };
    const pick = (answer: unknown) => {
      const record = answer ? recordIn?.(answer as Answer) : undefined;
      return record?._id ? record : undefined;
    };

    const work = async () => {
      const session = watchSession();
      await twin?.[1].end;
      const latest = await tries.latest();
      const isOpen = latest && !underWay.has(latest) && Date.now() < latest.began + triedFor;
      const last = isOpen ? latest : (twin?.[0] ?? toldRef.current);
      const own = thing ? last : ownRef.current;
      const done = (record?: R) => {
        if (record) knowRecord((current.record = record));
        tries.replace([own, current]);
        ownRef.current = toldRef.current = undefined; // from now on, this form sends a new one
        return record;
      };

      const sought = [own, last].filter((each) => !!each);
      if (sought.length || !madeAt) current.former = await look(sought);
      if (!session.isSame()) throw new Error('It would be sent in the name of another person or building');
      if (own?.record) {
        if (isUnchanged(own, fields)) return done(own.record);
        if (thing) {
          void showMessage(text('common:sentBefore.title'), text('common:sentBefore.message'));
          return done(own.record);
        }
      }
      const arrived = sought.find(({ record }) => record);
      if (arrived && nameOf) {
        if (!isThere.current) throw new Error('Without its form, nobody could tell what the question is about');
        toldRef.current = arrived;
        reloadInSight(); // the list beside the form may not show it yet
        // Somebody who was signed out behind the question sends nothing, and nothing of theirs is stored.
        if (!(await isAnother(nameOf(arrived.record!))) || !session.isSame()) throw new ThoughtBetter();
        ownRef.current = toldRef.current = undefined;
      }

      tries.keep(current);
      try {
        const answer = await send(fields);
        return done(recordIn && (pick(answer) ?? (await lookBriefly(() => lookFor(current)))));
      } catch (failure) {
        if (!isRefusal(toAsyncDataError(failure))) {
          if (!thing) ownRef.current = current;
          const found = afterLostAnswer(() => lookFor(current))(failure);
          // Another form's success may have emptied its place: only the latest request without an answer is remembered.
          found.catch(() => session.isSame() && tries.replace([undefined], current));
          return done(await found);
        }
        // Nothing is remembered for somebody whom this very answer has signed out.
        tries.replace([current], arrived || !session.isSame() ? undefined : own);
        // "Already taken" may mean by the try before, which the server has finished only now.
        const late = own && isUnchanged(own, fields) && (await lookBriefly(() => lookFor(own)));
        if (late) return done(late);
        throw failure;
      }
    };
    const result = work().finally(() => underWay.delete(current));
    underWay.set(current, { of: kind, end: result.catch(() => undefined) });
    return result;
  };
}

/** Tells what has arrived already, and asks whether this one is to be sent as well. */
const isAnother = (name: string) =>
  confirm({
    title: text('common:sentBefore.question'),
    message: text('common:sentBefore.stands', { what: shorten(name, 80) }),
    confirmText: text('common:sentBefore.sendToo'),
    cancelText: text('common:sentBefore.dontSend'),
  });
