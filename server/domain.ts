/**
 * How to write a domain
 *
 * A domain is one area of the API: a file in `domains/` with its tables, their demo records and its routes. Most answer
 * what one file of `src/api` calls, and have its name. One that needs several files gets a folder of that name. Add one
 * line to `domains/index.ts`. A table's records have the type that `src/api` declares for them, so that the app and the
 * server compile against the same one, and whatever else only the server knows.
 *
 * Import everything from this file, and from `passes.ts` for codes that are scanned. What two domains need belongs to
 * the one whose records it is about, and the other imports it from there.
 *
 *   type StoredRecipe = Stored<Recipe> & { propertyId: string };
 *   export const recipeTable = table<StoredRecipe>(({ building, people, units, clock }) => [
 *     { name: 'Sopa', createdBy: people.owner._id, unitId: units['A-5B']._id, propertyId: building._id, due: clock.at(1, '18:00') },
 *   ]);
 *
 *   export const recipes = domain(({ store, emit, notify, embed, uploads }) => {
 *     const recipes = store.table(recipeTable); // for another domain's records, import its table
 *     return {
 *       'GET /recipes': ({ user }) => ({ recipes: recipes.of(user.propertyId).map((each) => embed(each, 'createdBy', 'unitId')) }),
 *       // `need` answers 404 if there is no such recipe, and 403 if it is another building's.
 *       'GET /recipes/:id': ({ user, params }) => ({ recipe: embed(recipes.need(params.id, user), 'createdBy') }),
 *       'POST /recipes': only(['OWNER', 'ADMIN'], ({ user, body, file }) => {
 *         const recipe = recipes.add({
 *           name: text(body.name, 'nombre'),
 *           note: optional(body.note, text, 'nota', 500),
 *           photoUrl: file('photo', 'image')?.url,
 *           createdBy: user._id,
 *           propertyId: user.propertyId,
 *         });
 *         emit({ property: user.propertyId }, 'recipe:new', { recipeId: recipe._id }, { except: user._id }); // open screens
 *         notify({ property: user.propertyId, roles: ['ADMIN'] }, { type: 'RECIPE', title: 'Receta nueva', message: recipe.name });
 *         return { recipe };
 *       }),
 *       'PATCH /recipes/:id': ({ user, params, body }) => {
 *         const recipe = recipes.need(params.id, user);
 *         need(recipe.createdBy === user._id); // else 403
 *         return { recipe: recipes.change(recipe, changes(body, { name: text, note: anyText, due: instant }, recipe)) };
 *       },
 *       'DELETE /recipes/:id': only(['ADMIN'], ({ user, params }) => {
 *         const recipe = recipes.need(params.id, user);
 *         recipes.remove(recipe);
 *         uploads.remove(recipe.photoUrl);
 *       }),
 *       'GET /recipes/shared/:token': open(({ params }) => …), // answers without a sign-in; `user` may be missing
 *       // Lets a client hear what is sent with `emit({ room: `recipe:${id}` }, …)`.
 *       'ON recipe:join': ({ user, data, join }) => join(`recipe:${recipes.need(data, user)._id}`),
 *     };
 *   });
 *
 * Its tests stand beside it, in `recipes.test.ts`. They start a server and call it as demo people:
 * `await server.as('owner').get('/recipes')`.
 *
 * Rules
 * - Every route but an `open` one needs a sign-in. Rights follow `user.role`, the role held in the current building,
 *   and records belong to `user.propertyId`: never trust a role or building that the client sends. An owner's seat on
 *   the board counts as "BOARD" for `only` and `user.is`, but not for `onlyRole` and `isManager`.
 * - `fail(status, message, code)` answers anything but 200. Never 401: the app signs out on it.
 * - Check all input with the functions of `input.ts`. Forms need nothing special: their text parts arrive in `body`.
 * - Files arrive through `file(name, …kinds)` and `files(name)`, which store them and return their `url`. When a client
 *   sends a `url` back, check it: `optional(body.coverUrl, uploads.own)`. Whoever has deleted a record, or taken files
 *   out of it, then calls `uploads.remove` for them. It leaves those that another record still names.
 * - Files that are only read come from `fileToRead(name)`. Spreadsheets go through `readSheet` and `rowsUnder`, all
 *   others through `readApart`, in a process of their own.
 * - A GET that changes something, as opening a conversation marks it as read, calls `tellChange`.
 * - When a response gets lost, the app or its user repeats the call. Where it can be recognised as the same one, answer
 *   it as before: neither do it twice nor refuse it.
 * - There are helpers for long lists (`paged`, `newest`), amounts (`sum`, `money`), days and times (`addDays`, `later`),
 *   web pages for people without the app (`page`, `html`) and conversations (`newMessage`, `personIn`).
 * - Live events (`emit`, `ON …`) are declared in `src/api/liveEvents.ts`: a new one starts there.
 * - What waits for somebody's attention gets a line in `domains/stats/alerts.ts`. The administration's journal is read
 *   off the records; add to `activityTable` only what no record shows.
 * - A literal path wins over one with a parameter, whatever the order. A route that returns nothing answers `{}`.
 * - Time comes from `clock`; `clock.eachMinute(job)` runs reminders and the like, also when a test moves the clock.
 * - In tables, references are ids (`Stored<T>` says so); `embed(record, …fields)` puts people, units and buildings in.
 * - People leave and units are deleted, but older records still show their names: `store.people.named(id)` and
 *   `store.units.named(id)` return them, too. Rights, totals and pickers use `get`.
 * - What is sent to a unit is for whoever lives there at that time, not for who moves in later: see `user.hadUnit`.
 */
import { ADMINISTRATION, MANAGERS, type UserRole } from '@/api/enums';
import type { ClientEvents } from '@/api/liveEvents';
import type { Property, Unit, UserRef } from '@/api/records';
import type { Clock } from './clock';
import { anyText, fail, need } from './input';
import type { Notices } from './notices';
import type { Emit } from './realtime';
import type { Me, Sessions, Token } from './sessions';
import { newId, type Store } from './store';
import type { Tries } from './tries';
import type { filesOf, Uploads } from './uploads';

export { ADMINISTRATION, MANAGERS, STAFF } from '@/api/enums';
export * from './input';
export { addDays, addMonths, DAY, HOUR, instantAt, later, MINUTE, weekdayOf, type Clock } from './clock';
export { newest, paged, sum } from './lists';
export { capital, doorOf, fullName, money, MONTHS, personRef, plain, unitLabel } from './names';
export { html, page, Raw, Redirect } from './pages';
export { readApart } from './reading';
export { cellText, readSheet, rowsUnder, type Cell } from './sheets';
export { heldSince, newId, newToken, table } from './store';
export type { New, Person, Place, Store, StoredUnit, TableOf } from './store';
export type { Me } from './sessions';
export { scanTypeOf } from './uploads';

type Uploaded = ReturnType<typeof filesOf>;

export interface Call extends Uploaded {
  user: Me;
  params: Record<string, string>;
  query: Record<string, string | undefined>;
  body: Record<string, unknown>;
  /** For `auth.ts` only. When a route puts another token here, the response hands it to the app. */
  token: Token;
}
type OpenCall = Omit<Call, 'user' | 'token'> & { user?: Me };

export type Handler = (call: Call) => unknown;
export interface OpenRoute {
  open: (call: OpenCall) => unknown;
}
/** Answers what a client says over the real-time channel; `join` and `leave` are for rooms that `emit` can send to. */
export type Listener = (call: {
  user: Me;
  data: unknown;
  join(room: string): void;
  leave(room: string): void;
}) => unknown;

type Verb = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
export type Routes = { [route: `${Verb} /${string}`]: Handler | OpenRoute } & {
  [E in keyof ClientEvents as `ON ${E}`]?: Listener;
};

export interface Tools extends Pick<Notices, 'notify' | 'push' | 'mail'> {
  store: Store;
  clock: Clock;
  emit: Emit;
  embed: ReturnType<typeof embedder>;
  uploads: Uploads;
  sessions: Sessions;
  tries: Tries;
  /** Runs a job after every request that may have changed something: all but GET, and those that call `tellChange`. */
  afterChanges(job: () => void): void;
  /** For a GET that changes something: runs the same jobs after it. */
  tellChange(): void;
  /**
   * Calls another route on behalf of whoever made this call, with their rights and all of its checks:
   * `callFor<{ recipes: Recipe[] }>(call, 'GET /recipes?limit=5')`.
   */
  callFor<R>(call: Call, request: `${Verb} /${string}`, body?: Record<string, unknown>): Promise<R>;
  /** An address of this server's web app: `link('/activar/' + token)`. */
  link(path: string): string;
}

/** Makes a misspelled route an error: TypeScript alone lets a function return members that its type lacks. */
export const domain = <R extends Routes>(
  build: (
    tools: Tools,
  ) => R & Record<Exclude<keyof R, keyof Routes>, 'neither a route nor an event of src/api/liveEvents.ts'>,
): ((tools: Tools) => Routes) => build;

/** A route that answers without a sign-in. */
export const open = (handler: (call: OpenCall) => unknown): OpenRoute => ({ open: handler });

/** A route for some roles only; "BOARD" lets in whoever sits on the board. */
export const only =
  (roles: readonly UserRole[], handler: Handler): Handler =>
  (call) => {
    need(call.user.is(...roles));
    return handler(call);
  };
/** Like `only`, but an owner's seat on the board doesn't count as "BOARD". */
export const onlyRole =
  (roles: readonly UserRole[], handler: Handler): Handler =>
  (call) => {
    need(roles.includes(call.user.role));
    return handler(call);
  };

export const isAdministration = ({ role }: Pick<Me, 'role'>) => ADMINISTRATION.includes(role);
export const isManager = ({ role }: Pick<Me, 'role'>) => MANAGERS.includes(role);

/** An API record as tables hold it: its references are ids, never the embedded records. */
export type Stored<T> = { [K in keyof T]: IdOf<T[K]> };
type IdOf<V> = string extends V ? Exclude<V, object> : V extends (infer Item)[] ? IdOf<Item>[] : V;

const MAX_FILES = 5;

/** The files attached to a report, a topic or a message: the form's parts named "media". */
export function mediaIn({ files }: Pick<Call, 'files'>, kinds?: Parameters<Call['files']>[1]) {
  const media = files('media', kinds);
  if (media.length > MAX_FILES) fail(400, `Puedes adjuntar hasta ${MAX_FILES} archivos.`, 'TOO_MANY_FILES');
  return media;
}

/** A message for a chat, report or topic, read from the call: a text, files, or both. */
export function newMessage(call: Call, clock: Clock) {
  const { user, body } = call;
  const content = anyText(body.content, 'mensaje');
  const media = mediaIn(call);
  if (!content && !media.length) fail(400, 'Escribe un mensaje o adjunta un archivo.', 'INVALID');
  return { _id: newId(), senderId: user._id, content, media, sentAt: clock.iso() };
}

/** A person with the role that they hold in this building. An unknown id is returned as it is. */
export function personIn(store: Store, propertyId: string, id?: string | null) {
  const person = store.people.named(id);
  return person ? { ...person, role: store.placeIn(propertyId, person._id)?.role ?? person.role } : id;
}

/** The type of an embedded record, by the name of its field. */
type Embedded<Field> = Field extends `${string}${'unit' | 'Unit'}${string}`
  ? Unit
  : Field extends `property${string}`
    ? Property
    : UserRef;

export function embedder(store: Store) {
  const show = (id: unknown): unknown => {
    if (Array.isArray(id)) return id.map(show);
    const person = store.people.named(id);
    if (person) return person;
    const building = store.properties.get(id);
    if (building) return { _id: building._id, name: building.name, address: building.address, city: building.city };
    return store.units.named(id) ?? id;
  };
  /** A copy of the record, with the people, units and buildings that these fields name put in their place. */
  return <T extends object, K extends keyof T>(
    record: T,
    ...fields: K[]
  ): Omit<T, K> & { [Key in K]: T[Key] | Embedded<Key> } => {
    const copy = { ...record } as Record<PropertyKey, unknown>;
    for (const field of fields) copy[field] = show(record[field]);
    return copy as Omit<T, K> & { [Key in K]: T[Key] | Embedded<Key> };
  };
}
