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
  /** One word for what is sent. */
  kind: string;
  send: (fields: Fields) => Promise<Answer>;
  /** Picks the new record out of the answer. Only where what follows needs it: lacking there, it is looked up. */
  recordIn?: (answer: Answer) => R | undefined;
  /** The records of this kind that the person has made, at least those since that time. Read only when it matters. */
  list: (since: number, fields: Fields) => Promise<R[] | undefined>;
  /** Whether the record is what the server makes of these fields, as far as it shows. */
  isSame: (record: R, sent: Fields) => boolean;
  /**
   * When a record was made. Left out where records don't say it: then the list is also read before the first try, to
   * know the former ones.
   */
  madeAt?: (record: R) => string | undefined;
  /** Brings a record up to what its form holds now. `former` are the records from before it, where no `madeAt` tells. */
  correct?: (record: R, fields: Fields, former: readonly string[]) => Promise<unknown>;
  /** How the person recognises a record: "Salón de fiestas, vie 15 ene". With it, they are asked before a second one. */
  nameOf?: (record: R) => string;
  /**
   * For what isn't written in a form, or can exist only once: two sendings that agree in this are the same one,
   * wherever they come from. Where it gives nothing, the form tells them apart.
   */
  about?: (fields: Fields) => string | undefined;
  /** With `about`: so many milliseconds after the first try, the same again means the next one. */
  triedFor?: number;
}

/** What got no answer, by kind and person, the oldest first. */
const unanswered = new Map<string, Try<any, any>[]>();

/** So long somebody keeps trying what can be meant anew at any time, like an entry. */
export const WHILE_TRYING = 10 * 60_000;

/**
 * Sends what must not arrive twice: a visit, a parcel, a booking, a payment proof, a message. After a lost answer it
 * looks for the record that was made, at once and before the next sending of that kind:
 * - The same form sends the same: that was it.
 * - The same form sends something else: the record is corrected, where it can be.
 * - Otherwise the person hears what stands, and decides whether this one is to be sent as well.
 *
 * Gives back the record as the server holds it, which may differ from the form. It is missing where no `recordIn` asks
 * for it, and where the server has it and doesn't tell.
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
  /** The tries of this form, until one of them is done. */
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
      ofForm.current = []; // what this form sends from now on is the next one
      return record;
    };

    const make = async (former: readonly string[]) => {
      const isRepeated = own().some((each) => isUnchanged(each, fields));
      const current = beginTry<Fields, R>(fields, former, thing);
      setPending([...pending(), current]);
      if (!thing) ofForm.current.push(current);
      try {
        const answer = await send(fields);
        // Earlier ones were looked for in vain right before this was sent. Its record would be taken for theirs.
        if (!thing) forget((each) => each !== current && !!each.failedAt);
        const record = recordIn && (pick(answer) ?? (await lookBriefly(lookAgain)));
        if (record || !recordIn) return done(record);
      } catch (failure) {
        current.failedAt = Date.now();
        if (!isRefusal(toAsyncDataError(failure))) return done(await afterLostAnswer(lookAgain)(failure));
        forget((each) => each === current);
        // "Already taken", perhaps by the first try, which the server finished only now.
        const late = isRepeated && (await lookBriefly(lookAgain));
        if (late) return done(late);
        throw failure;
      }
      // It is done, though nothing shows where. Should its form need to know, another press looks for it once more.
      current.failedAt = Date.now();
      setPending(pending().filter((each) => each !== current));
      return undefined;
    };

    if (nameOf && !unanswered.has(whose)) {
      const kept = await recallTries<Fields, R>(whose);
      if (!unanswered.has(whose)) unanswered.set(whose, kept); // another form may have been quicker
    }
    forget(({ began }) => Date.now() > began + triedFor);
    // Another thing's try matters no more once its record is known: it won't be taken for this one's.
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
      setPending(pending().filter((each) => !arrived.includes(each))); // said once; their own forms still know them
    }
    return make(former);
  };
}

/** Tells what stands, and asks whether the next one is to be sent as well. */
const isAnother = (names: string[]) =>
  confirm({
    title: text('common:sentBefore.question'),
    message: text('common:sentBefore.stands', {
      what: names.map((name) => shorten(name, 80)).join(' · '),
    }),
    confirmText: text('common:sentBefore.sendToo'),
    cancelText: text('common:sentBefore.dontSend'),
  });
