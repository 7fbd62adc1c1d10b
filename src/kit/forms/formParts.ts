import type { ViewInstance } from 'react-native';
import type { FieldProps } from '../fields/FieldFrame';

type EntryOf<List> = List extends readonly (infer E extends object)[] ? E : never;
type ListNames<V> = { [N in keyof V]: [EntryOf<V[N]>] extends [never] ? never : N }[keyof V] & string;

/** The errors of invalid fields. A list has one text for all of it, or the errors of each entry. */
export type FormErrors<V> = {
  [N in keyof V]?: string | false | null | readonly FormErrors<EntryOf<V[N]>>[];
};

/** The props of a field: `<DateField label={…} {...form.field('day')} />`. */
interface Field<T> extends Pick<FieldProps<T>, 'value' | 'onChange' | 'onNext'> {
  error: string | undefined;
  disabled: boolean;
  ref: (element: ViewInstance | null) => void;
}

/** The fields of a form, or those of one entry in it. */
export interface FormPart<V> {
  values: V;
  /** True while the form is being sent, when its fields are disabled. */
  busy: boolean;
  field<N extends keyof V & string>(name: N): Field<V[N]>;
  /** Changes values as if the person had. */
  set(changes: Partial<V>): void;
  /** Changes a value based on the latest one, which may not be rendered yet. */
  edit<N extends keyof V & string>(name: N, edit: (was: V[N]) => V[N]): void;
  /** A list's entries. Each keeps its `key` and its errors, wherever it is moved. */
  entries<N extends ListNames<V>>(name: N): FormEntry<EntryOf<V[N]>>[];
  add<N extends ListNames<V>>(name: N, entry: EntryOf<V[N]>): void;
}

/** Stays the same object while nothing in the entry changes, so that a long list can render its entries with `memo`. */
export interface FormEntry<E> extends FormPart<E> {
  key: string;
  /** Whether one of its fields shows an error. */
  isWrong: boolean;
  remove(): void;
}

/** The errors shown, by the field's path. Null: whatever `check` says of the field, as long as it says something. */
export type Shown = ReadonlyMap<string, string | null>;

type Edit<V> = (was: V) => V;
/** Changes the values, and removes the errors shown at these paths. */
type Change<V> = (paths: readonly string[], edit: Edit<V>) => void;

interface Form {
  shown: Shown;
  busy: boolean;
  /** Creates something once, so that it stays the same object in later renders. */
  once: <T>(what: string, make: () => T) => T;
  /** The entries of the last render. */
  rendered: Map<string, FormEntry<any>>;
  place: (path: string, element: ViewInstance | null) => void;
  goOn: (path: string) => void;
}

const keys = new WeakMap<object, string>();
let made = 0;

/** An entry's key, which stays the same when the entry is moved or changed. */
export function keyOf(entry: object): string {
  const key = keys.get(entry) ?? `${++made}`;
  keys.set(entry, key);
  return key;
}

/** For code that replaces a whole list: the new entry takes over the old one's key, so that its fields stay mounted. */
export function withKeyOf<E extends object>(was: object, entry: E): E {
  keys.set(entry, keyOf(was));
  return entry;
}

/** The part of the form at a path: '' is the form itself, 'stops/3/' the entry with key 3 in its list of stops. */
export function partOf<V extends object>(
  form: Form,
  at: string,
  values: V,
  errors: FormErrors<V>,
  change: Change<V>,
): FormPart<V> {
  const listOf = (from: V, name: string) => from[name as keyof V] as object[];
  const changeList = (name: string, paths: readonly string[], edit: Edit<object[]>) =>
    change(paths, (was) => ({ ...was, [name]: edit(listOf(was, name)) }));

  return {
    values,
    busy: form.busy,
    field(name) {
      const path = at + name;
      const said = form.shown.get(path);
      const found = errors[name];
      return {
        value: values[name],
        error: said ?? (said === null && typeof found === 'string' && found ? found : undefined),
        disabled: form.busy,
        ...form.once(path, () => ({
          onChange: (value: V[typeof name]) => change([path], (was) => ({ ...was, [name]: value })),
          onNext: () => form.goOn(path),
          ref: (element: ViewInstance | null) => form.place(path, element),
        })),
      };
    },
    ...form.once(at, (): Pick<FormPart<V>, 'set' | 'edit' | 'add'> => ({
      set: (changes) =>
        change(
          Object.keys(changes).map((name) => at + name),
          (was) => ({ ...was, ...changes }),
        ),
      edit: (name, edit) => change([at + name], (was) => ({ ...was, [name]: edit(was[name]) })),
      add: (name, entry) => changeList(name, [at + name], (was) => [...was, { ...entry }]),
    })),
    entries(name) {
      const found = errors[name];
      const shown = [...form.shown.keys()];
      return listOf(values, name).map((entry, position) => {
        const key = keyOf(entry);
        const path = `${at + name}/${key}/`;
        const isWrong = shown.some((each) => each.startsWith(path));
        const last = form.rendered.get(path);
        if (last && last.values === entry && last.busy === form.busy && !isWrong && !last.isWrong) return last;
        const changeEntry: Change<object> = (where, edit) =>
          // An error shown at the list as a whole may be about this entry.
          changeList(name, [...where, at + name], (was) =>
            was.map((each) => (keyOf(each) === key ? withKeyOf(each, edit(each)) : each)),
          );
        const now = {
          ...partOf(form, path, entry, (Array.isArray(found) && found[position]) || {}, changeEntry),
          key,
          isWrong,
          remove: () => changeList(name, [at + name], (was) => was.filter((each) => keyOf(each) !== key)),
        } as FormEntry<any>;
        form.rendered.set(path, now);
        return now;
      });
    },
  };
}

/** All errors, each with its field's path. */
export function wrongIn<V extends object>(errors: FormErrors<V>, values: V, at = ''): [path: string, text: string][] {
  return Object.entries(errors).flatMap(([name, wrong]) => {
    if (!Array.isArray(wrong)) return wrong ? [[at + name, wrong as string]] : [];
    const list = values[name as keyof V] as object[];
    return wrong.flatMap((each, position) => wrongIn(each, list[position], `${at + name}/${keyOf(list[position])}/`));
  });
}

/** The values without blanks around their texts, as they are sent. */
export const trimmed = <V extends object>(values: V): V =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [name, typeof value === 'string' ? value.trim() : value]),
  ) as V;

/** Compares values deeply. Blanks around a text make no difference. */
export function isSame(one: unknown, other: unknown): boolean {
  if (typeof one === 'string' && typeof other === 'string') return one.trim() === other.trim();
  if (one === other || !one || !other || typeof one !== 'object' || typeof other !== 'object') return one === other;
  return Object.keys({ ...one, ...other }).every((name) =>
    isSame(one[name as keyof typeof one], other[name as keyof typeof other]),
  );
}
