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
  /** Told in a toast when the check finds something. */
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
  /** Where to go once the fields can be edited: to the topmost of these. */
  const [wanted, goToFirstOf] = useState<readonly string[]>([]);

  const refuse = (errors: FormErrors<V>) => {
    const wrong = wrongIn(errors, values);
    update((was) => ({ ...was, shown: new Map(wrong) }));
    goToFirstOf(wrong.map(([path]) => path));
  };

  const { run, busy, error, clear } = useAction(send, {
    ...action,
    failure:
      typeof failure === 'function'
        ? (problem, sent) => {
            const told = failure(problem, sent);
            if (told === null || typeof told === 'string') return told;
            refuse(told);
            return null;
          }
        : failure,
    done: (result, sent) => {
      update((was) => ({ ...was, first: sent }));
      return done?.(result, sent);
    },
  });

  const latest = useLatest({ check, values, incomplete, busy });
  const [lasting] = useState(() => {
    const fields = new Map<string, ViewInstance>();
    const made = new Map<string, unknown>();
    return {
      fields,
      drawn: new Map(),
      once: <T>(what: string, make: () => T): T => {
        if (!made.has(what)) made.set(what, make());
        return made.get(what) as T;
      },
      place: (path: string, element: ViewInstance | null) =>
        void (element ? fields.set(path, element) : fields.delete(path)),
      goOn: (path: string) => goOn(fields.get(path)!, [...fields.values()]),
      change: (paths: readonly string[], edit: (was: V) => V) => {
        clear();
        update((was) => {
          const values = edit(was.values);
          if (!was.shown.size) return { ...was, values };
          const wrong = wrongIn(latest.current.check?.(values) ?? {}, values).map(([path]) => path);
          const isLeft = ([path, said]: [string, string | null]) =>
            !paths.includes(path) && (said !== null || wrong.includes(path));
          return { ...was, values, shown: new Map([...was.shown].filter(isLeft)) };
        });
      },
    };
  });

  useEffect(() => {
    if (busy || !wanted.length) return;
    const [topmost] = inPageOrder(wanted.flatMap((path) => lasting.fields.get(path) ?? []));
    if (topmost) goTo(topmost);
    goToFirstOf([]);
  }, [busy, wanted, lasting]);

  const dirty = changed ? changed(values) : !isSame(values, first);
  useUnsavedChanges(dirty && !busy && leave !== false, leave || undefined);

  const [submit] = useState(() => () => {
    const { check, values, incomplete, busy } = latest.current;
    if (busy) return;
    clear();
    const wrong = wrongIn(check?.(values) ?? {}, values).map(([path]) => path);
    update((was) => ({ ...was, shown: new Map(wrong.map((path) => [path, null])) }));
    goToFirstOf(wrong);
    if (!wrong.length) void run(values);
    else if (incomplete) toast.error(incomplete);
  });

  const found = (shown.size && check?.(values)) || {};
  return {
    ...partOf<V>({ ...lasting, shown, busy }, '', values, found, lasting.change),
    submit,
    /** The failure's text, with `show: 'inline'`. */
    error,
    /** Whether there is something to lose. */
    dirty,
    refuse,
    goTo: (name: keyof V & string) => goToFirstOf([name]),
    /** Values that came from elsewhere than the person: not a change that could be lost. */
    fill: (known: Partial<V>) =>
      update((was) => ({ ...was, first: { ...was.first, ...known }, values: { ...was.values, ...known } })),
  };
}
