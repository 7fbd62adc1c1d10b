import { useEffect, useState } from 'react';
import type { ViewInstance } from 'react-native';
import { takeBackToast, toast } from '../feedback';
import { PRESS_LANDS } from '../fields/FieldFrame';
import { leadToUnusable } from '../fields/unusable';
import { goOn, goTo, inPageOrder } from '../layout/scrolling';
import { useLatest } from '../useLatest';
import { isSame, partOf, wrongIn, type FormErrors, type Shown } from './formParts';
import { merged, type Apart, type Version } from './merged';
import { ThoughtBetter, useAction, type ActionFailure, type ActionOptions } from './useAction';
import { useUnsent } from './unsent';
import { useUnsavedChanges, type LeaveQuestion } from './useUnsavedChanges';

export { isSame, trimmed, withKeyOf, wrongIn, type FormEntry, type FormErrors, type FormPart } from './formParts';

/** As for `useAction`. The functions also get the record, as it was read right before the form was sent. */
interface Options<V, R, T> extends Omit<ActionOptions<[V, T], R>, 'failure'> {
  /** The stored record that the form changes. */
  record?: T;
  /**
   * Loads that record again before the form is sent. The request holds all fields: those that the person didn't change
   * are sent as others may have changed them since the form was opened. If it returns nothing, the form is sent as it
   * is, and the server says that the record is gone. If no answer comes, both are done once more.
   */
  reread?: (record: NonNullable<T>) => Promise<T | undefined>;
  /**
   * Groups of fields like an amount and its currency: if one was changed, all are sent as the form shows them. Several
   * amounts in one currency each have a group with it.
   */
  together?: readonly (readonly (keyof V)[])[];
  /**
   * Lists in which each entry counts for itself, as `{ stops: '_id' }`: only the entries that the person has added,
   * changed or removed are sent so. Any other list is one value, in which the order or the links between entries count.
   */
  apart?: Apart<V>;
  /** Returns the errors that keep the form from being sent. Each is shown until its field is edited, or valid again. */
  check?: (values: V, record: T) => FormErrors<V>;
  /** A toast for invalid fields, which may be scrolled away. A function gets the first one's path and error. */
  incomplete?: string | ((name: string, said: string) => string);
  send: (values: V, record: T) => Promise<R> | R;
  /** As for `useAction`. It may also return errors of single fields, which are shown there. */
  failure?: string | ((error: ActionFailure, values: V, record: T) => string | null | FormErrors<V>);
  /** The question before the screen is left with unsaved changes; false asks nothing. */
  leave?: LeaveQuestion | false;
  /**
   * Set this for long texts: if the page was left while a new one was being sent, and that has failed, it's there again.
   * Leaving any other form discards it: the next visitor's or parcel's begins empty.
   */
  comesBack?: true;
  /** Whether there are unsaved changes. Unless set: whether a value differs from the start, or from what was saved. */
  changed?: (values: V, saved: V) => boolean;
}

/** Its `first` are the values that count as saved: what the form started with, or what was last sent. */
interface State<V, T> extends Version<V> {
  record: T;
  shown: Shown;
}

/** What `begin` needs of the latest render. */
interface Latest<V, T> {
  check?: (values: V, record: T) => FormErrors<V>;
  incomplete?: string | ((name: string, said: string) => string);
  together?: readonly (readonly (keyof V)[])[];
  apart?: Apart<V>;
  formOf: (record: T) => V;
  reread?: (record: NonNullable<T>) => Promise<T | undefined>;
  busy: boolean;
  read: (values: V, record: T, isRightAnew: () => Promise<boolean>) => Promise<void>;
  run: (values: V, record: T) => Promise<void>;
  clear: () => void;
}

/** Created once per form. It works with the latest values, also those that aren't rendered yet. */
function begin<V extends object, T>(
  start: State<V, T>,
  setState: (state: State<V, T>) => void,
  goToFirstOf: (wrong: Wrong) => void,
  latest: { readonly current: Latest<V, T> },
) {
  let now = start;
  const update = (changes: Partial<State<V, T>>) => setState((now = { ...now, ...changes }));
  const wrongNow = () => wrongIn(latest.current.check?.(now.values, now.record) ?? {}, now.values);
  const fields = new Map<string, ViewInstance>();
  const made = new Map<string, unknown>();
  let complaint: ReturnType<typeof toast.error>;
  /** The form as failed attempts have sent it. */
  let tried: readonly Version<V>[] = [];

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
    const { formOf, together, apart } = latest.current;
    const first = formOf(record);
    update({ record, first, values: merged(first, [now, ...tried], together, apart) });
  };
  /** Loads the record again, and returns whether the form can still be sent: others' changes may conflict with it. */
  const catchUp = async () => {
    const { reread } = latest.current;
    takeOver((await reread?.(now.record!)) ?? now.record);
    if (!isRight()) return false;
    tried = [...tried, now];
    return true;
  };
  const send = () => void latest.current.run(now.values, now.record);
  return {
    fields,
    rendered: new Map(),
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
      if (reread && record) void read(values, record, catchUp);
      else send();
    },
    send,
    sentAnew: async (): Promise<[V, T]> => {
      if (!(await catchUp())) throw new ThoughtBetter(); // the errors are shown
      return [now.values, now.record];
    },
    takeOver,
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
 * A field of your own takes `FieldProps<Value>`, a component that renders a part of the form `FormPart<Values>`. A
 * form that starts from a record is rendered once that is loaded: `<AsyncForm load={load}>{(round) => <RoundForm …`.
 *
 * To edit a stored record, pass it with `reread`. Saving then changes only what the person edited, whatever others have
 * done to the record since the form was opened:
 *
 *     const form = useForm(formOf, {
 *       record: round,
 *       reread: async ({ _id }) => (await roundsAPI.getById(_id)).round,
 *       send: (values, { _id }) => roundsAPI.update(_id, trimmed(values)),
 *       …
 *
 * `<FormButtons>` in the footer adds a button that cancels. `<FormDialog>` and `<FormSheet>` show a form with these
 * buttons over the current screen.
 */
export function useForm<V extends object, R, T = undefined>(start: V | ((record: T) => V), options: Options<V, R, T>) {
  const { record, reread, together, apart, check, incomplete, send, failure, done, leave, changed, ...rest } = options;
  const { comesBack = false, ...action } = rest;
  const formOf = (of: T) => (typeof start === 'function' ? start(of) : start);
  const unsent = useUnsent<V>(comesBack && !record);
  const [state, setState] = useState<State<V, T>>(() => {
    const first = formOf(record as T);
    return { record: record as T, first, values: unsent.values ?? first, shown: new Map() };
  });
  /** Invalid fields, the topmost of which gets the focus as soon as the form can be edited again. */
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
  /** A separate action: if it fails, nothing was sent. */
  const reading = useAction((_: V, __: T, isRightAnew: () => Promise<boolean>) => isRightAnew(), {
    show: action.show,
    failureTitle: action.failureTitle,
    about: action.about,
    failure: told,
    done: (isRight): void => {
      if (isRight) lasting.send();
    },
  });
  const sending = useAction((values: V, of: T) => unsent.watch(values, () => send(values, of)), {
    ...action,
    failure: told,
    repeatable: reread && state.record ? (): Promise<[V, T]> => lasting.sentAnew() : action.repeatable,
    done: (result, sent, of) => {
      lasting.saved(sent);
      return done?.(result, sent, of);
    },
  });
  const busy = reading.busy || sending.busy;
  const latest = useLatest<Latest<V, T>>({
    formOf,
    reread,
    together,
    apart,
    check,
    incomplete,
    busy,
    read: reading.run,
    run: sending.run,
    clear: () => {
      reading.clear();
      sending.clear();
    },
  });
  const [lasting] = useState(() => begin(state, setState, goToFirstOf, latest));
  const { submit, refuse, fill, goTo: goToField } = lasting;

  useEffect(() => {
    if (busy || !wanted.length) return;
    const [topmost] = inPageOrder(wanted.flatMap(([path]) => lasting.fields.get(path) ?? []));
    if (topmost) goTo(topmost);
    else toast.error(wanted[0][1]); // none of these fields is on the page right now
    goToFirstOf([]);
  }, [busy, wanted, lasting]);

  const { first, values, shown } = state;
  const dirty = changed ? changed(values, first) : !isSame(values, first);
  const isHeld = dirty && leave !== false;
  // Once they are stored, these values are the first ones, also while `done` is still at work.
  useUnsavedChanges(isHeld && !busy, leave || undefined, isHeld && busy && values !== first);

  const found = (shown.size && check?.(values, state.record)) || {};
  return {
    ...partOf<V>({ ...lasting, shown, busy }, '', values, found, lasting.change),
    /** Checks the form and sends it, or shows the errors and goes to the first. */
    submit,
    /** Whether there are unsaved changes. */
    dirty,
    /** The failure's message, with `show: 'inline'`. An edit removes it. */
    error: reading.error ?? sending.error,
    /** Removes all messages about the form and its fields. */
    clear: lasting.clear,
    /** Shows errors that `check` doesn't find. */
    refuse,
    /** Shows a field's error as soon as the field is left: `onBlur={() => form.touch('name')}`. */
    touch: lasting.touch,
    /** Sets values that don't come from the person: they don't count as unsaved changes. */
    fill,
    /** The record as it was last loaded. */
    record: state.record,
    /** Takes over a newer version of the record from a response. The person's unsaved changes stay. */
    bringUpToDate: lasting.bringUpToDate,
    /** The same for a record that the page has loaded again: a failed attempt may have been stored since. */
    follow: lasting.takeOver,
    goTo: goToField,
  };
}
