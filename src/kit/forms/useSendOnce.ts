import { useRef } from 'react';
import { idOf } from '@/api/refs';
import { text } from '@/i18n/text';
import { useAuth } from '@/session/session';
import { confirm, showMessage } from '../feedback';
import { isRefusal, toAsyncDataError } from '../loading/asyncDataError';
import { shorten } from '../values/cut';
import { afterLostAnswer, lookBriefly } from './lostAnswer';
import { beginTry, findRecords, isOpen, isUnchanged, keepTries, knowRecord, recallTries, type Try } from './tries';
import { ThoughtBetter } from './useAction';

interface Options<Fields, R, Answer> {
  /** A name for what is sent, like 'parcel'. Requests without a response are remembered by it. */
  kind: string;
  send: (fields: Fields) => Promise<Answer>;
  /** Picks the new record out of the response, for callers that need it. If it is missing there, it is looked up. */
  recordIn?: (answer: Answer) => R | undefined;
  /** Loads the records of this kind that the person has created, at least those since then. Called only if needed. */
  list: (since: number, fields: Fields) => Promise<R[] | undefined>;
  /** Whether the record may have been created from these fields, as far as one can tell. */
  isSame: (record: R, sent: Fields) => boolean;
  /**
   * When a record was created. If records don't say that, leave it out: the list is then also loaded before the first
   * attempt, to know which ones existed already.
   */
  madeAt?: (record: R) => string | undefined;
  /** Changes the record to what its form holds now. Without `madeAt`, `former` has the ids of those from before it. */
  correct?: (record: R, fields: Fields, former: readonly string[]) => Promise<unknown>;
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

/** The requests without a response, by kind and person, the oldest first. */
const unanswered = new Map<string, Try<any, any>[]>();

/** A `triedFor` for what may soon be done again on purpose, like letting somebody in: nobody retries for longer. */
export const WHILE_TRYING = 10 * 60_000;

/**
 * Sends what must not arrive twice: a visit, a parcel, a booking, a payment proof, a message. If the response is lost,
 * it looks for the record that the server may have created, at once and before the next request of that kind:
 * - If the same form sends the same, that record is the result, and nothing is sent.
 * - If the same form sends something else, the record is corrected, where there is a `correct`.
 * - Otherwise the person is told what has arrived, and decides whether this one is to be sent as well.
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
  /** The attempts of this form, until one of them succeeds. */
  const ofForm = useRef<Try<Fields, R>[]>([]);

  return async (fields: Fields): Promise<R | undefined> => {
    const { kind, send, recordIn, list, madeAt, correct, nameOf, about, triedFor = Infinity } = options;
    const whose = [kind, user?._id, idOf(user?.propertyId)].join(' ');
    const thing = about?.(fields) || undefined;

    const pending = (): Try<Fields, R>[] => unanswered.get(whose) ?? [];
    const setPending = (tries: Try<Fields, R>[]) => {
      if (nameOf && (tries.length || pending().length)) keepTries(whose, tries);
      unanswered.set(whose, tries);
    };
    const own = () => (thing ? pending().filter((each) => each.about === thing) : ofForm.current);
    const forget = (isOver: (each: Try<Fields, R>) => boolean | undefined) => {
      setPending(pending().filter((each) => !isOver(each)));
      ofForm.current = ofForm.current.filter((each) => !isOver(each));
    };

    const look = async () => {
      const tries = [...new Set([...pending(), ...ofForm.current])];
      const since = madeAt ? Math.min(...tries.map((each) => each.since)) : 0;
      const records = (await list(since, fields)) ?? [];
      findRecords(tries, records, options);
      forget((each) => !isOpen(each));
      return records.map(({ _id }) => _id);
    };
    const found = () => own().find((each) => each.record && isUnchanged(each, fields))?.record;
    const lookAgain = async () => {
      await look();
      return found();
    };
    const pick = (answer: unknown) => {
      const record = answer ? recordIn?.(answer as Answer) : undefined;
      return record?._id ? record : undefined;
    };
    const done = (record?: R) => {
      if (record) knowRecord(record);
      forget((each) => isUnchanged(each, fields) || (record && each.record?._id === record._id));
      if (thing) forget((each) => each.about === thing);
      ofForm.current = []; // from now on, this form sends a new one
      return record;
    };

    const make = async (former: readonly string[]) => {
      const isRepeated = own().some((each) => isUnchanged(each, fields));
      const current = beginTry<Fields, R>(fields, former, thing);
      setPending([...pending(), current]);
      if (!thing) ofForm.current.push(current);
      try {
        const answer = await send(fields);
        // Earlier attempts had left no record when this was sent. Forget them, or its record would be taken for theirs.
        if (!thing) forget((each) => each !== current && !!each.failedAt);
        const record = recordIn && (pick(answer) ?? (await lookBriefly(lookAgain)));
        if (record || !recordIn) return done(record);
      } catch (failure) {
        current.failedAt = Date.now();
        if (!isRefusal(toAsyncDataError(failure))) return done(await afterLostAnswer(lookAgain)(failure));
        forget((each) => each === current);
        // "Already taken" may mean by the first attempt, which the server has finished only now.
        const late = isRepeated && (await lookBriefly(lookAgain));
        if (late) return done(late);
        throw failure;
      }
      // The server has accepted it, but its record wasn't found. Another press looks for it once more.
      current.failedAt = Date.now();
      setPending(pending().filter((each) => each !== current));
      return undefined;
    };

    if (nameOf && !unanswered.has(whose)) {
      const kept = await recallTries<Fields, R>(whose);
      if (!unanswered.has(whose)) unanswered.set(whose, kept); // another form may have been faster
    }
    forget(({ began }) => Date.now() > began + triedFor);
    // Requests about something else matter until their record is known: it might be taken for this one's.
    const isAnyOpen = thing
      ? own().length > 0 || pending().some(({ record }) => !record)
      : pending().length > 0 || ofForm.current.length > 0;
    const former = isAnyOpen || !madeAt ? await look() : [];
    const asSent = found();
    if (asSent) return done(asSent);

    const last = own()
      .filter(({ record }) => record)
      .at(-1);
    if (last?.record && correct) {
      last.sent.push(fields);
      return done(pick(await correct(last.record, fields, last.former)) ?? last.record);
    }
    if (last?.record && thing) {
      void showMessage(text('common:sentBefore.title'), text('common:sentBefore.message'));
      return done(last.record);
    }
    const arrived = pending().filter(({ record, failedAt }) => record && failedAt);
    if (nameOf && !thing && arrived.length) {
      if (!(await isAnother(arrived.map(({ record }) => nameOf(record!))))) throw new ThoughtBetter();
      setPending(pending().filter((each) => !arrived.includes(each))); // asked once; their own forms still know them
    }
    return make(former);
  };
}

/** Tells what has arrived already, and asks whether this one is to be sent as well. */
const isAnother = (names: string[]) =>
  confirm({
    title: text('common:sentBefore.question'),
    message: text('common:sentBefore.stands', {
      what: names.map((name) => shorten(name, 80)).join(' · '),
    }),
    confirmText: text('common:sentBefore.sendToo'),
    cancelText: text('common:sentBefore.dontSend'),
  });
