import { useEffect, useState } from 'react';
import type { ViewInstance } from 'react-native';
import { toast } from './feedback';
import { isSame, partOf, wrongIn, type FormErrors, type Shown } from './formParts';
import { goOn, goTo, inPageOrder } from './places';
import { useAction, type ActionFailure, type ActionOptions } from './useAction';
import { useLatest } from './useLatest';
import { useUnsavedChanges, type LeaveQuestion } from './useUnsavedChanges';

export type { FormEntry, FormErrors, FormPart } from './formParts';

/** Those of `useAction` hold here too. */
interface Options<V, R> extends Omit<ActionOptions<[V], R>, 'failure'> {
  /** What keeps the form from being sent. What it finds is shown from then on, until the field is edited or mended. */
  check?: (values: V) => FormErrors<V>;
  /** Told in a toast when fields are wrong, since those may be out of sight. */
  incomplete?: string;
  send: (values: V) => Promise<R> | R;
  /** What the server said of single fields is shown at them. */
  failure?: string | ((error: ActionFailure, values: V) => string | null | FormErrors<V>);
  /** Asked before the screen is left with changes; false asks nothing. */
  leave?: LeaveQuestion | false;
  /** Whether there is something to lose. Left out, whatever differs from the start counts. */
  changed?: (values: V) => boolean;
}

const NOTHING: Shown = new Map();

/**
 * A form: its values, what is wrong with them, and how they are sent.
 *
 *     const form = useForm({ name: '', day: '' }, {
 *       check: ({ name }) => ({ name: !name.trim() && t('nameRequired') }),
 *       send: (values) => api.create(values),
 *       success: t('created'),
 *       whenInFront: () => navigation.goBack(),
 *     });
 *     …
 *     <Input label={t('name')} required {...form.field('name')} />
 *     <DateField label={t('day')} {...form.field('day')} />
 *     <Button title={t('save')} loading={form.busy} onPress={form.submit} />
 */
export function useForm<V extends object, R>(start: V | (() => V), options: Options<V, R>) {
  const { check, incomplete, send, failure, done, leave, changed, ...action } = options;
  const [{ first, values, shown }, update] = useState(() => {
    const begun = typeof start === 'function' ? start() : start;
    return { first: begun, values: begun, shown: NOTHING };
  });
  /** Fields of which the topmost is to be gone to, as soon as they can be edited. */
  const [wanted, setWanted] = useState<readonly string[]>([]);

  const { run, busy, error, clear } = useAction(send, {
    ...action,
    failure:
      typeof failure === 'function'
        ? (problem, sent) => {
            const told = failure(problem, sent);
            if (told === null || typeof told === 'string') return told;
            refuse(told);
            if (incomplete) toast.error(incomplete);
            return null;
          }
        : failure,
    done: (result, sent) => {
      update((was) => ({ ...was, first: sent }));
      return done?.(result, sent);
    },
  });

  const latest = useLatest({ check, incomplete, values, busy });
  const [lasting] = useState(() => {
    const wrongNow = (values: V) => wrongIn(latest.current.check?.(values) ?? {}, values).map(([path]) => path);
    const fields = new Map<string, ViewInstance>();
    const made = new Map<string, unknown>();
    const place = (path: string, element: ViewInstance | null) => {
      if (element) fields.set(path, element);
      else fields.delete(path);
    };
    return {
      fields,
      place,
      goOn: (path: string) => goOn(fields.get(path)!, [...fields.values()]),
      once: <T>(what: string, make: () => T): T => {
        if (!made.has(what)) made.set(what, make());
        return made.get(what) as T;
      },
      drawn: new Map(),
      change: (paths: readonly string[], edit: (was: V) => V) => {
        clear();
        update((was) => {
          const values = edit(was.values);
          if (!was.shown.size) return { ...was, values };
          const wrong = wrongNow(values);
          const left = [...was.shown].filter(
            ([path, said]) => !paths.includes(path) && (said !== null || wrong.includes(path)),
          );
          return { ...was, values, shown: new Map(left) };
        });
      },
      submit: () => {
        const { values, incomplete, busy } = latest.current;
        if (busy) return;
        clear();
        const wrong = wrongNow(values);
        update((was) => ({ ...was, shown: new Map(wrong.map((path) => [path, null])) }));
        setWanted(wrong);
        if (!wrong.length) void run(values);
        else if (incomplete) toast.error(incomplete);
      },
      refuse: (errors: FormErrors<V>) => {
        const wrong = wrongIn(errors, latest.current.values);
        update((was) => ({ ...was, shown: new Map([...was.shown, ...wrong]) }));
        setWanted(wrong.map(([path]) => path));
      },
      fill: (known: Partial<V> | ((now: V) => Partial<V>)) =>
        update((was) => {
          const changes = typeof known === 'function' ? known(was.values) : known;
          return { ...was, first: { ...was.first, ...changes }, values: { ...was.values, ...changes } };
        }),
      goTo: (name: keyof V & string) => setWanted([name]),
    };
  });
  const { submit, refuse, fill, goTo: goToField } = lasting;

  useEffect(() => {
    if (busy || !wanted.length) return;
    const [topmost] = inPageOrder(wanted.flatMap((path) => lasting.fields.get(path) ?? []));
    if (topmost) goTo(topmost);
    setWanted([]);
  }, [busy, wanted, lasting]);

  const dirty = changed ? changed(values) : !isSame(values, first);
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
    clear,
    /** Shows what is wrong with fields, though the check finds nothing. */
    refuse,
    /** Takes over values that come from elsewhere than the person: no change that could be lost. */
    fill,
    goTo: goToField,
  };
}
