import type { ViewInstance } from 'react-native';
import type { FieldProps } from '../fields/FieldFrame';

type EntryOf<List> = List extends readonly (infer E extends object)[] ? E : never;
type ListNames<V> = { [N in keyof V]: [EntryOf<V[N]>] extends [never] ? never : N }[keyof V] & string;

/** What is wrong with each field. A list has a text of its own, or what is wrong with each of its entries. */
export type FormErrors<V> = {
  [N in keyof V]?: string | false | null | readonly FormErrors<EntryOf<V[N]>>[];
};

/** What a field is given: `<DateField label={…} {...form.field('day')} />`. */
interface Field<T> extends Pick<FieldProps<T>, 'value' | 'onChange' | 'onNext'> {
  error: string | undefined;
  disabled: boolean;
  ref: (element: ViewInstance | null) => void;
}

/** The fields of a form, or those of one entry in it. */
export interface FormPart<V> {
  values: V;
  /** While the form is being sent, when nothing in it can be changed. */
  busy: boolean;
  field<N extends keyof V & string>(name: N): Field<V[N]>;
  /** Changes values as if the person had. */
  set(changes: Partial<V>): void;
  /** Changes a value from what it is at this very moment, which may not be drawn yet. */
  edit<N extends keyof V & string>(name: N, edit: (was: V[N]) => V[N]): void;
  /** A list's entries. Each has a `key` of its own, and its errors go with it. */
  entries<N extends ListNames<V>>(name: N): FormEntry<EntryOf<V[N]>>[];
  add<N extends ListNames<V>>(name: N, entry: EntryOf<V[N]>): void;
}

/** It stays the same object as long as nothing in it changes: a long list draws its entries with `memo`. */
export interface FormEntry<E> extends FormPart<E> {
  key: string;
  /** Something in it is to be mended. */
  isWrong: boolean;
  remove(): void;
  /** One place up (-1) or down (1). */
  move(by: -1 | 1): void;
}

/** Wrong fields that are to be seen. Null: for as long as the check finds something, in its words. */
export type Shown = ReadonlyMap<string, string | null>;

type Edit<V> = (was: V) => V;
/** Takes the errors of these fields back. */
type Change<V> = (paths: readonly string[], edit: Edit<V>) => void;

interface Form {
  shown: Shown;
  busy: boolean;
  /** Makes something once, so that it is the same from one drawing to the next. */
  once: <T>(what: string, make: () => T) => T;
  /** The entries as they were last drawn. */
  drawn: Map<string, FormEntry<any>>;
  place: (path: string, element: ViewInstance | null) => void;
  goOn: (path: string) => void;
}

const keys = new WeakMap<object, string>();
let made = 0;

/** Of an entry, whatever becomes of it. */
function keyOf(entry: object): string {
  const key = keys.get(entry) ?? `${++made}`;
  keys.set(entry, key);
  return key;
}
/** For an entry that takes another's place in a list which is changed as a whole: its fields stay the same ones. */
export function withKeyOf<E extends object>(was: object, entry: E): E {
  keys.set(entry, keyOf(was));
  return entry;
}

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
        const last = form.drawn.get(path);
        if (last && last.values === entry && last.busy === form.busy && !isWrong && !last.isWrong) return last;
        const changeEntry: Change<object> = (where, edit) =>
          // What was said of the list may have been about this entry.
          changeList(name, [...where, at + name], (was) =>
            was.map((each) => (keyOf(each) === key ? withKeyOf(each, edit(each)) : each)),
          );
        const drawn = {
          ...partOf(form, path, entry, (Array.isArray(found) && found[position]) || {}, changeEntry),
          key,
          isWrong,
          remove: () => changeList(name, [at + name], (was) => was.filter((each) => keyOf(each) !== key)),
          move: (by: -1 | 1) => changeList(name, [at + name], (was) => moved(was, key, by)),
        } as FormEntry<any>;
        form.drawn.set(path, drawn);
        return drawn;
      });
    },
  };
}

function moved(list: object[], key: string, by: number) {
  const from = list.findIndex((each) => keyOf(each) === key);
  const to = Math.min(Math.max(from + by, 0), list.length - 1);
  const others = list.filter((_, at) => at !== from);
  return [...others.slice(0, to), list[from], ...others.slice(to)];
}

/** Where the wrong fields are, and what is said of them. */
export function wrongIn<V extends object>(errors: FormErrors<V>, values: V, at = ''): [path: string, text: string][] {
  return Object.entries(errors).flatMap(([name, wrong]) => {
    if (!Array.isArray(wrong)) return wrong ? [[at + name, wrong as string]] : [];
    const list = values[name as keyof V] as object[];
    return wrong.flatMap((each, position) => wrongIn(each, list[position], `${at + name}/${keyOf(list[position])}/`));
  });
}

/** Values as they are sent: without blanks around their texts. */
export const trimmed = <V extends object>(values: V): V =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [name, typeof value === 'string' ? value.trim() : value]),
  ) as V;

/** Blanks around a text make no difference. */
export function isSame(one: unknown, other: unknown): boolean {
  if (typeof one === 'string' && typeof other === 'string') return one.trim() === other.trim();
  if (one === other || !one || !other || typeof one !== 'object' || typeof other !== 'object') return one === other;
  return Object.keys({ ...one, ...other }).every((name) =>
    isSame(one[name as keyof typeof one], other[name as keyof typeof other]),
  );
}

type Names<V> = readonly (keyof V)[];

/** The fields that were changed, each with those that it makes sense with only together. */
export function changedIn<V extends object>(values: V, first: V, together: readonly Names<V>[] = []): Names<V> {
  const names = (Object.keys(values) as (keyof V)[]).filter((name) => !isSame(values[name], first[name]));
  return [...names, ...together.filter((group) => names.some((name) => group.includes(name))).flat()];
}

/** Other values in place of the shown ones, but for the fields that are named: those stay as they are shown. */
export function withShown<V extends object>(other: V, shown: V, names: Names<V>): V {
  // A list that is as it was stays the same object, or each of its entries would be drawn anew.
  const stays = (name: keyof V) =>
    names.includes(name) || (typeof other[name] === 'object' && isSame(other[name], shown[name]));
  const all = Object.keys(other) as (keyof V)[];
  return Object.fromEntries(all.map((name) => [name, (stays(name) ? shown : other)[name]])) as V;
}
