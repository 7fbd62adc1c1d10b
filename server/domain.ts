/**
 * How to write a domain
 *
 * One file in `domains/` per service object, named like it: its tables with their demo records, then its routes. One
 * that needs several files gets a folder of that name. Add one line to `domains/index.ts`. What a table holds is the
 * record of `src/api`, so that both sides compile against the same one, and what only the server knows of it.
 *
 * All a domain needs of the machinery comes from this file, and from `passes.ts` for codes that are scanned. What two
 * domains share stands with the one whose records it is about, and the other imports it from there.
 *
 *   type StoredRecipe = Stored<Recipe> & { propertyId: string };
 *   export const recipeTable = table<StoredRecipe>(({ building, people, units, clock }) => [
 *     { name: 'Sopa', createdBy: people.owner._id, unitId: units['A-5B']._id, propertyId: building._id, due: clock.at(1, '18:00') },
 *   ]);
 *
 *   export const recipes = domain(({ store, clock, emit, notify, embed }) => {
 *     const recipes = store.table(recipeTable); // another domain's table: import its declaration, the records are the same
 *     return {
 *       'GET /recipes': ({ user }) => ({ recipes: recipes.of(user.propertyId).map((each) => embed(each, 'createdBy', 'unitId')) }),
 *       'GET /recipes/:id': ({ user, params }) => ({ recipe: embed(recipes.need(params.id, user), 'createdBy') }), // 404, 403
 *       'POST /recipes': only(['OWNER', 'ADMIN'], ({ user, body, file }) => {
 *         const recipe = recipes.add({
 *           name: text(body.name, 'nombre'),
 *           note: optional(body.note, text, 'nota', 500),
 *           photoUrl: file('photo', 'image')?.url,
 *           createdBy: user._id,
 *           propertyId: user.propertyId,
 *         });
 *         emit({ property: user.propertyId, roles: ['ADMIN'] }, 'recipe:new', { recipeId: recipe._id }, { except: user._id });
 *         notify({ unit: recipe.unitId }, { type: 'RECIPE', title: 'Receta nueva', message: recipe.name, data: { … } });
 *         return { recipe };
 *       }),
 *       'PATCH /recipes/:id': ({ user, params, body }) => {
 *         const recipe = recipes.need(params.id, user);
 *         need(recipe.createdBy === user._id); // 403
 *         return { recipe: recipes.change(recipe, changes(body, { name: text, note: anyText, due: instant }, recipe)) };
 *       },
 *       'DELETE /recipes/:id': only(['ADMIN'], ({ user, params }) => void recipes.remove(recipes.need(params.id, user))),
 *       'GET /recipes/shared/:token': open(({ params }) => …), // whatever token comes along; `user` may be missing
 *       'ON recipe:join': ({ user, data, join }) => { recipes.need(data, user); join(`recipe:${data}`); }, // then emit({ room: … })
 *     };
 *   });
 *
 * Rules
 * - Every route but an `open` one needs a sign-in. Rights follow `user.role`, the role held in the current building,
 *   and records that of `user.propertyId`, never what the client claims. An owner's seat on the board counts as "BOARD"
 *   for `only` and `user.is`, and not for `onlyRole` and `isManager`.
 * - `fail(status, message, code)` answers anything but 200. Never 401: the app signs out on it.
 * - Check all input with the functions of `input.ts`. Forms need nothing special: text parts arrive in `body` as text,
 *   files through `file(name, …kinds)` and `files(name)`, which keep them and give `{ url, mimetype, originalName }`.
 *   An address that comes back later must be one of them: `optional(body.coverUrl, uploads.own)`. A spreadsheet is only
 *   read: `rowsUnder(await readSheet(fileToRead('file')), ['Unit', 'Amount'])`.
 *   Other files that are only read go through `readApart`. Whoever deletes a record calls `uploads.remove` for its files.
 * - A GET that changes something, as opening a conversation marks it as read, calls `tellChange`.
 * - The same call again, since its answer got lost, is neither done twice nor refused, where the call itself tells.
 * - Long lists: `paged`; the latest first: `newest`; amounts: `sum` and `money`; days and times: `addDays`, `later` and
 *   the like; pages for people outside the app: `page` and `html`; conversations: `newMessage`, with `personIn` for who
 *   wrote.
 * - What the app hears and says live (`emit`, `ON …`) has its lines in `src/api/liveEvents.ts`: a new event starts there.
 * - What waits for somebody gets a line in `domains/stats/alerts.ts`. The administration's journal reads the records;
 *   what none of them tells goes into `activityTable`.
 * - A literal path wins over one with a parameter, whatever the order. A route that returns nothing answers `{}`.
 * - Time comes from `clock`; `clock.eachMinute(job)` runs reminders and the like, also when a test moves the clock.
 * - In tables, references are ids (`Stored<T>` says so); `embed(record, …fields)` puts people, units and buildings in.
 * - People leave and units are deleted, but what was recorded with them goes on naming them: `store.people.named(id)`
 *   and `store.units.named(id)` give the name of whoever is gone, too. Rights, totals and pickers use `get`.
 * - What comes to a unit is for whoever lives there at that time, not for who moves in later: `user.hadUnit(unitId, time)`.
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
export { scanTypeOf, type FileToRead } from './uploads';

type Uploaded = ReturnType<typeof filesOf>;

export interface Call extends Uploaded {
  user: Me;
  params: Record<string, string>;
  query: Record<string, string | undefined>;
  body: Record<string, unknown>;
  /** Only `auth.ts` needs it. Another one that is put here goes to the app with the answer. */
  token: Token;
}
type OpenCall = Omit<Call, 'user' | 'token'> & { user?: Me };

export type Handler = (call: Call) => unknown;
export interface OpenRoute {
  open: (call: OpenCall) => unknown;
}
/** A room of the real-time channel that a client would like to join or leave, or something it says there. */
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
  /** Runs a job after every call that may have changed something: all but GET, and those that say so. */
  afterChanges(job: () => void): void;
  /** For a GET that changes something: whoever opens a conversation has read it. */
  tellChange(): void;
  /**
   * Makes another call for whoever made this one, with their rights and every check that it meets:
   * `callFor<{ recipes: Recipe[] }>(call, 'GET /recipes?limit=5')`.
   */
  callFor<R>(call: Call, request: `${Verb} /${string}`, body?: Record<string, unknown>): Promise<R>;
  /** An address of this server's web app: `link('/activar/' + token)`. */
  link(path: string): string;
}

/** `never` makes a misspelled route an error: TypeScript alone lets a function return members that its type lacks. */
export const domain = <R extends Routes>(
  build: (tools: Tools) => R & Record<Exclude<keyof R, keyof Routes>, never>,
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
/** The same where a seat on the board isn't enough: what counts is the role itself. */
export const onlyRole =
  (roles: readonly UserRole[], handler: Handler): Handler =>
  (call) => {
    need(roles.includes(call.user.role));
    return handler(call);
  };

export const isAdministration = ({ role }: Pick<Me, 'role'>) => ADMINISTRATION.includes(role);
export const isManager = ({ role }: Pick<Me, 'role'>) => MANAGERS.includes(role);

/** A record of the wire as tables hold it: references are ids. */
export type Stored<T> = { [K in keyof T]: IdOf<T[K]> };
type IdOf<V> = string extends V ? Exclude<V, object> : V extends (infer Item)[] ? IdOf<Item>[] : V;

const MAX_FILES = 5;

/** What is attached to a report, a topic or a message: its parts "media". */
export function mediaIn({ files }: Pick<Call, 'files'>, kinds?: Parameters<Call['files']>[1]) {
  const media = files('media', kinds);
  if (media.length > MAX_FILES) fail(400, `Puedes adjuntar hasta ${MAX_FILES} archivos.`, 'TOO_MANY_FILES');
  return media;
}

/** What somebody writes into a chat, report or topic: a text, files, or both. */
export function newMessage(call: Call, clock: Clock) {
  const { user, body } = call;
  const content = anyText(body.content, 'mensaje');
  const media = mediaIn(call);
  if (!content && !media.length) fail(400, 'Escribe un mensaje o adjunta un archivo.', 'INVALID');
  return { _id: newId(), senderId: user._id, content, media, sentAt: clock.iso() };
}

/** A person as the people of a building see them: with the role that is held there. An id that is nobody's stays one. */
export function personIn(store: Store, propertyId: string, id?: string | null) {
  const person = store.people.named(id);
  return person ? { ...person, role: store.placeIn(propertyId, person._id)?.role ?? person.role } : id;
}

/** What is put in an id's place, as the name of its field tells. */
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
