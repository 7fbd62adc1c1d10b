import { useEffect, useState } from 'react';
import type { ViewInstance } from 'react-native';
import { takeBackToast, toast } from '../feedback';
import { goOn, goTo, inPageOrder } from '../layout/scrolling';
import { useLatest } from '../useLatest';
import { isSame, partOf, wrongIn, type FormErrors, type Shown } from './formParts';
import { useAction, type ActionFailure, type ActionOptions } from './useAction';
import { useUnsavedChanges, type LeaveQuestion } from './useUnsavedChanges';

export { isSame, trimmed, withKeyOf, wrongIn, type FormEntry, type FormErrors, type FormPart } from './formParts';

/** Those of `useAction` hold here too. */
interface Options<V, R> extends Omit<ActionOptions<[V], R>, 'failure'> {
  /** What keeps the form from being sent. What it finds is shown from then on, until the field is edited or mended. */
  check?: (values: V) => FormErrors<V>;
  /** Told in a toast when fields are wrong, since those may be out of sight. A function is given the first of them. */
  incomplete?: string | ((name: string, said: string) => string);
  send: (values: V) => Promise<R> | R;
  /** What the server said of single fields is shown at them. */
  failure?: string | ((error: ActionFailure, values: V) => string | null | FormErrors<V>);
  /** Asked before the screen is left with changes; false asks nothing. */
  leave?: LeaveQuestion | false;
  /** Whether there is something to lose. Left out, whatever differs from the start, or from what was saved, counts. */
  changed?: (values: V, saved: V) => boolean;
}

interface State<V> {
  /** What there would be nothing to lose with: what the form started from, or what was sent. */
  first: V;
  values: V;
  shown: Shown;
}

/** What reads and changes a form between two drawings of it. */
interface Latest<V> {
  check?: (values: V) => FormErrors<V>;
  incomplete?: string | ((name: string, said: string) => string);
  busy: boolean;
  run: (values: V) => Promise<void>;
  clear: () => void;
}

/** What is said of a field moves all below it: the press that took the focus away has landed by then. */
const PRESS_LANDS = 200;

/** All that lasts as long as the form. It knows the values of this very moment, also those that aren't drawn yet. */
function begin<V extends object>(
  start: State<V>,
  draw: (state: State<V>) => void,
  goToFirstOf: (wrong: Wrong) => void,
  latest: { readonly current: Latest<V> },
) {
  let now = start;
  const update = (changes: Partial<State<V>>) => draw((now = { ...now, ...changes }));
  const wrongNow = () => wrongIn(latest.current.check?.(now.values) ?? {}, now.values);
  const fields = new Map<string, ViewInstance>();
  const made = new Map<string, unknown>();
  let complaint: ReturnType<typeof toast.error>;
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
      const { busy, incomplete, run, clear } = latest.current;
      if (busy) return;
      clear();
      takeBackToast(complaint);
      const wrong = wrongNow();
      update({ shown: new Map(wrong.map(([path]) => [path, null])) });
      if (!wrong.length) return void run(now.values);
      goToFirstOf(wrong);
      complaint = toast.error(typeof incomplete === 'function' ? incomplete(...wrong[0]) : incomplete);
    },
    refuse: (errors: FormErrors<V>) => {
      const wrong = wrongIn(errors, now.values);
      update({ shown: new Map([...now.shown, ...wrong]) });
      goToFirstOf(wrong);
    },
    touch: (name: keyof V & string) =>
      void setTimeout(() => update({ shown: new Map([[name, null], ...now.shown]) }), PRESS_LANDS),
    fill: (known: Partial<V>) => update({ first: { ...now.first, ...known }, values: { ...now.values, ...known } }),
    saved: (sent: V) => update({ first: sent }),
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
 * Where people may also think better of it, `<FormButtons>` in the footer offers both. Over the screen, `<FormDialog>` and
 * `<FormSheet>` hold a form with these buttons.
 */
export function useForm<V extends object, R>(start: V | (() => V), options: Options<V, R>) {
  const { check, incomplete, send, failure, done, leave, changed, ...action } = options;
  const [state, draw] = useState(() => {
    const values = typeof start === 'function' ? start() : start;
    return { first: values, values, shown: new Map() as Shown };
  });
  /** Fields of which the topmost is to be gone to, as soon as they can be edited. */
  const [wanted, goToFirstOf] = useState<Wrong>([]);

  const { run, busy, error, clear } = useAction(send, {
    ...action,
    failure:
      typeof failure === 'function'
        ? (problem, sent) => {
            const told = failure(problem, sent);
            if (told === null || typeof told === 'string') return told;
            refuse(told);
            if (typeof incomplete === 'string') toast.error(incomplete);
            return null;
          }
        : failure,
    done: (result, sent) => {
      lasting.saved(sent);
      return done?.(result, sent);
    },
  });
  const latest = useLatest<Latest<V>>({ check, incomplete, busy, run, clear });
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

  const found = (shown.size && check?.(values)) || {};
  return {
    ...partOf<V>({ ...lasting, shown, busy }, '', values, found, lasting.change),
    /** Checks the form and sends it, or shows what is wrong and goes there. */
    submit,
    /** Whether there is something to lose. */
    dirty,
    /** The failure's text, with `show: 'inline'`. An edit takes it back. */
    error,
    /** Takes back all that was said of the form and its fields. */
    clear: lasting.clear,
    /** Shows what is wrong with fields, though the check finds nothing. */
    refuse,
    /** Shows what is wrong with a field once it was left: `onBlur={() => form.touch('name')}`. */
    touch: lasting.touch,
    /** Takes over values that come from elsewhere than the person: no change that could be lost. */
    fill,
    goTo: goToField,
  };
}
