import { useEffect, useState } from 'react';
import type { ViewInstance } from 'react-native';
import { takeBackToast, toast } from '../feedback';
import { PRESS_LANDS } from '../fields/FieldFrame';
import { leadToUnusable } from '../fields/unusable';
import { goOn, goTo, inPageOrder } from '../layout/scrolling';
import { useLatest } from '../useLatest';
import { changedIn, isSame, partOf, withShown, wrongIn, type FormErrors, type Shown } from './formParts';
import { useAction, type ActionFailure, type ActionOptions } from './useAction';
import { useUnsavedChanges, type LeaveQuestion } from './useUnsavedChanges';

export { isSame, trimmed, withKeyOf, wrongIn, type FormEntry, type FormErrors, type FormPart } from './formParts';

/** Those of `useAction` hold here too. They are given the record last, as it was read right before the form was sent. */
interface Options<V, R, T> extends Omit<ActionOptions<[V, T], R>, 'failure'> {
  /** The stored record that the form changes. */
  record?: T;
  /**
   * Reads that record anew before the form is sent. Only what the person changed is laid over it: the request holds all
   * fields, and would undo what others have changed since the form was opened. Where it finds none, the form is sent as
   * it is, for the server to say that the record is gone.
   */
  reread?: (record: NonNullable<T>) => Promise<T | undefined>;
  /** Fields that make sense only together, like an amount and its currency: who changes one of them decides on all. */
  together?: readonly (readonly (keyof V)[])[];
  /** What keeps the form from being sent. What it finds is shown from then on, until the field is edited or mended. */
  check?: (values: V, record: T) => FormErrors<V>;
  /** Told in a toast when fields are wrong, since those may be out of sight. A function is given the first of them. */
  incomplete?: string | ((name: string, said: string) => string);
  send: (values: V, record: T) => Promise<R> | R;
  /** What the server said of single fields is shown at them. */
  failure?: string | ((error: ActionFailure, values: V, record: T) => string | null | FormErrors<V>);
  /** Asked before the screen is left with changes; false asks nothing. */
  leave?: LeaveQuestion | false;
  /** Whether there is something to lose. Left out, whatever differs from the start, or from what was saved, counts. */
  changed?: (values: V, saved: V) => boolean;
}

interface State<V, T> {
  record: T;
  /** What there would be nothing to lose with: what the form started from, or what was sent. */
  first: V;
  values: V;
  shown: Shown;
}

/** What reads and changes a form between two drawings of it. */
interface Latest<V, T> {
  check?: (values: V, record: T) => FormErrors<V>;
  incomplete?: string | ((name: string, said: string) => string);
  together?: readonly (readonly (keyof V)[])[];
  formOf: (record: T) => V;
  reread?: (record: NonNullable<T>) => Promise<T | undefined>;
  busy: boolean;
  read: (values: V, record: T, isRightAnew: () => Promise<boolean>) => Promise<void>;
  run: (values: V, record: T) => Promise<void>;
  clear: () => void;
}

/** All that lasts as long as the form. It knows the values of this very moment, also those that aren't drawn yet. */
function begin<V extends object, T>(
  start: State<V, T>,
  draw: (state: State<V, T>) => void,
  goToFirstOf: (wrong: Wrong) => void,
  latest: { readonly current: Latest<V, T> },
) {
  let now = start;
  const update = (changes: Partial<State<V, T>>) => draw((now = { ...now, ...changes }));
  const wrongNow = () => wrongIn(latest.current.check?.(now.values, now.record) ?? {}, now.values);
  const fields = new Map<string, ViewInstance>();
  const made = new Map<string, unknown>();
  let complaint: ReturnType<typeof toast.error>;
  /** Fields that a failed try has changed. The server may hold them all the same: setting one back is a change, too. */
  let tried: readonly (keyof V)[] = [];

  const isRight = () => {
    takeBackToast(complaint);
    const wrong = wrongNow();
    update({ shown: new Map(wrong.map(([path]) => [path, null])) });
    if (!wrong.length) return true;
    const { incomplete } = latest.current;
    goToFirstOf(wrong);
    complaint = toast.error(typeof incomplete === 'function' ? incomplete(...wrong[0]) : incomplete);
    return false;
  };
  const takeOver = (record: T) => {
    const { formOf, together } = latest.current;
    const first = formOf(record);
    const changed = [...tried, ...changedIn(now.values, now.first, together)];
    update({ record, first, values: withShown(first, now.values, changed) });
    return changed;
  };
  const send = () => void latest.current.run(now.values, now.record);
  return {
    fields,
    drawn: new Map(),
    place: (path: string, element: ViewInstance | null) => {
      if (element) fields.set(path, element);
      else fields.delete(path);
    },
    goOn: (path: string) => {
      const field = fields.get(path);
      if (field) goOn(field, [...fields.values()]);
    },
    once: <T>(what: string, make: () => T): T => {
      if (!made.has(what)) made.set(what, make());
      return made.get(what) as T;
    },
    change: (paths: readonly string[], edit: (was: V) => V) => {
      latest.current.clear();
      update({ values: edit(now.values) });
      if (!now.shown.size) return;
      const wrong = new Map(wrongNow());
      const isLeft = ([path, said]: [string, string | null]) =>
        !paths.includes(path) && (said !== null || wrong.has(path));
      update({ shown: new Map([...now.shown].filter(isLeft)) });
    },
    submit: () => {
      const { busy, read, reread, clear } = latest.current;
      if (busy || leadToUnusable()) return;
      clear();
      if (!isRight()) return;
      const { values, record } = now;
      if (!reread || !record) return send();
      void read(values, record, async () => {
        const changed = takeOver((await reread(record)) ?? record);
        // What others have changed may not go with what the person did.
        if (!isRight()) return false;
        tried = changed;
        return true;
      });
    },
    send,
    bringUpToDate: (record: T) => {
      takeOver(record);
      tried = [];
    },
    refuse: (errors: FormErrors<V>) => {
      const wrong = wrongIn(errors, now.values);
      update({ shown: new Map([...now.shown, ...wrong]) });
      goToFirstOf(wrong);
    },
    touch: (name: keyof V & string) =>
      void setTimeout(() => update({ shown: new Map([[name, null], ...now.shown]) }), PRESS_LANDS),
    fill: (known: Partial<V>) => update({ first: { ...now.first, ...known }, values: { ...now.values, ...known } }),
    saved: (sent: V) => {
      tried = [];
      update({ first: sent });
    },
    clear: () => {
      latest.current.clear();
      if (now.shown.size) update({ shown: new Map() });
    },
    goTo: (name: keyof V & string) => goToFirstOf([[name, '']]),
  };
}

type Wrong = ReturnType<typeof wrongIn>;

/**
 * A form: its values, what is wrong with them, and how they are sent.
 *
 *     const form = useForm(
 *       { name: '', day: '', stops: [emptyStop] },
 *       {
 *         check: ({ name, stops }) => ({
 *           name: !name.trim() && t('nameRequired'),
 *           stops: stops.map(({ place }) => ({ place: !place.trim() && t('placeRequired') })),
 *         }),
 *         send: (values) => roundsAPI.create(trimmed(values)),
 *         success: t('created'),
 *         whenInFront: () => navigation.goBack(),
 *       },
 *     );
 *     return (
 *       <FormScreen footer={<Button title={t('save')} fullWidth loading={form.busy} onPress={form.submit} />}>
 *         <Input {...form.field('name')} label={t('name')} required />
 *         <DateField {...form.field('day')} label={t('day')} />
 *         {form.entries('stops').map((stop, at) => (
 *           <EntryCard key={stop.key} entry={stop} title={t('stop', { number: at + 1 })} removeLabel={t('removeStop')}>
 *             <Input {...stop.field('place')} label={t('place')} required />
 *           </EntryCard>
 *         ))}
 *         <Button
 *           title={t('addStop')}
 *           variant="outline"
 *           disabled={form.busy}
 *           onPress={() => form.add('stops', emptyStop)}
 *         />
 *       </FormScreen>
 *     );
 *
 * A field of your own takes `FieldProps<Value>`, a component that draws a part of the form `FormPart<Values>`. A form
 * that starts from a record is drawn once that is there: `<AsyncForm load={load}>{(round) => <RoundForm …`.
 *
 * A form of a stored record names it. Saving then changes nothing but what the person edited, whatever others have done to
 * the record since it was opened:
 *
 *     const form = useForm(formOf, {
 *       record: round,
 *       reread: async ({ _id }) => (await roundsAPI.getById(_id)).round,
 *       send: (values, { _id }) => roundsAPI.update(_id, trimmed(values)),
 *       …
 *
 * Where people may also think better of it, `<FormButtons>` in the footer offers both. Over the screen, `<FormDialog>` and
 * `<FormSheet>` hold a form with these buttons.
 */
export function useForm<V extends object, R, T = undefined>(start: V | ((record: T) => V), options: Options<V, R, T>) {
  const { record, reread, together, check, incomplete, send, failure, done, leave, changed, ...action } = options;
  const formOf = (of: T) => (typeof start === 'function' ? start(of) : start);
  const [state, draw] = useState(() => {
    const values = formOf(record as T);
    return { record: record as T, first: values, values, shown: new Map() as Shown };
  });
  /** Fields of which the topmost is to be gone to, as soon as they can be edited. */
  const [wanted, goToFirstOf] = useState<Wrong>([]);

  const told =
    typeof failure === 'function'
      ? (problem: ActionFailure, sent: V) => {
          const said = failure(problem, sent, state.record);
          if (said === null || typeof said === 'string') return said;
          refuse(said);
          if (typeof incomplete === 'string') toast.error(incomplete);
          return null;
        }
      : failure;
  /** An action of its own: where it fails, nothing was sent. */
  const reading = useAction((_: V, __: T, isRightAnew: () => Promise<boolean>) => isRightAnew(), {
    ...{ show: action.show, failureTitle: action.failureTitle, about: action.about, failure: told },
    done: (isRight): void => {
      if (isRight) lasting.send();
    },
  });
  const sending = useAction(send, {
    ...action,
    failure: told,
    done: (result, sent, of) => {
      lasting.saved(sent);
      return done?.(result, sent, of);
    },
  });
  const busy = reading.busy || sending.busy;
  const latest = useLatest<Latest<V, T>>({
    ...{ formOf, reread, together, check, incomplete, busy },
    read: reading.run,
    run: sending.run,
    clear: () => {
      reading.clear();
      sending.clear();
    },
  });
  const [lasting] = useState(() => begin(state, draw, goToFirstOf, latest));
  const { submit, refuse, fill, goTo: goToField } = lasting;

  useEffect(() => {
    if (busy || !wanted.length) return;
    const [topmost] = inPageOrder(wanted.flatMap(([path]) => lasting.fields.get(path) ?? []));
    if (topmost) goTo(topmost);
    else toast.error(wanted[0][1]); // it has no place on the page, or none right now
    goToFirstOf([]);
  }, [busy, wanted, lasting]);

  const { first, values, shown } = state;
  const dirty = changed ? changed(values, first) : !isSame(values, first);
  useUnsavedChanges(dirty && !busy && leave !== false, leave || undefined);

  const found = (shown.size && check?.(values, state.record)) || {};
  return {
    ...partOf<V>({ ...lasting, shown, busy }, '', values, found, lasting.change),
    /** Checks the form and sends it, or shows what is wrong and goes there. */
    submit,
    /** Whether there is something to lose. */
    dirty,
    /** The failure's text, with `show: 'inline'`. An edit takes it back. */
    error: reading.error ?? sending.error,
    /** Takes back all that was said of the form and its fields. */
    clear: lasting.clear,
    /** Shows what is wrong with fields, though the check finds nothing. */
    refuse,
    /** Shows what is wrong with a field once it was left: `onBlur={() => form.touch('name')}`. */
    touch: lasting.touch,
    /** Takes over values that come from elsewhere than the person: no change that could be lost. */
    fill,
    /** The record as it was last read. */
    record: state.record,
    /** Takes over the record that an answer brought. What the person has changed, and not saved yet, stays. */
    bringUpToDate: lasting.bringUpToDate,
    goTo: goToField,
  };
}
