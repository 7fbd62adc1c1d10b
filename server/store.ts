import { randomBytes } from 'node:crypto';
import type { UserRole } from '@/api/enums';
import type { Property, Unit } from '@/api/records';
import type { Clock } from './clock';
import { fail } from './input';
import { demoBuildings, demoPeople, type Demo } from './demo';
import { doorOf, personRef } from './names';
import type { Uploads } from './uploads';

export const newId = () => randomBytes(12).toString('hex');
/** For links and passes: nobody guesses it. */
export const newToken = () => randomBytes(24).toString('base64url');

interface Row {
  _id: string;
  createdAt?: string;
}
/** What `add` takes: the record, with id and time of creation left to the table. */
export type New<T> = { [K in keyof T as K extends '_id' | 'createdAt' ? never : K]: T[K] } & Partial<Row>;
type Asker = { propertyId: string; role: string };

/** Records in memory, in the order they were added. What it returns is the record itself: changes to it stay. */
class Table<T extends Row> {
  private rows = new Map<string, T>();
  constructor(private clock: Clock) {}

  all = (): T[] => [...this.rows.values()];
  /** The records of one building. */
  of = (propertyId: string): T[] => (propertyId ? this.where((row) => buildingOf(row) === propertyId) : []);
  where = (test: (row: T) => unknown): T[] => this.all().filter(test);
  find = (test: (row: T) => unknown): T | undefined => this.all().find(test);
  get = (id: unknown): T | undefined => this.rows.get(id as string);

  /** The record that a call names: 404 when there is none, 403 when it is another building's. */
  need(id: unknown, user: Asker, message = 'No lo encontramos. Puede que ya no exista.'): T {
    const row = this.get(id) ?? fail(404, message, 'NOT_FOUND');
    const building = buildingOf(row);
    if (building && building !== user.propertyId && user.role !== 'SUPER_ADMIN') {
      fail(403, 'Esto es de otro edificio.', 'OTHER_PROPERTY');
    }
    return row;
  }

  add(fields: New<T>): T {
    if (buildingOf(fields) === '') fail(403, 'Primero elige un edificio.', 'NO_PROPERTY');
    const row = { _id: newId(), createdAt: this.clock.iso(), ...fields } as unknown as T;
    this.rows.set(row._id, row);
    return row;
  }

  /** Takes over the fields that are given; one that is undefined changes nothing. */
  change(row: T, fields: Partial<T>): T {
    const given = Object.entries(fields).filter(([, value]) => value !== undefined);
    return Object.assign(row, Object.fromEntries(given));
  }

  remove = ({ _id }: Row) => this.rows.delete(_id);
}

/** People and units: older records still show their names after they are deleted. */
class NamedTable<T extends Row, Name> extends Table<T> {
  private former = new Map<unknown, Name>();
  constructor(
    clock: Clock,
    private nameOf: (row: T) => Name,
  ) {
    super(clock);
  }

  /** The name, also of a deleted one. For rights, totals and pickers use `get`. */
  named = (id: unknown): Name | undefined => {
    const row = this.get(id);
    return row ? this.nameOf(row) : this.former.get(id);
  };
  /** Deletes a record, but keeps its name for `named`. */
  retire(row: T) {
    this.former.set(row._id, this.nameOf(row));
    this.remove(row);
  }
}

const buildingOf = (row: object) => (row as { propertyId?: unknown }).propertyId;

export interface TableOf<T extends Row> {
  seed?: (demo: Demo) => New<T>[];
}

/** Declares a table and its demo records. Every server has its own copy: `store.table(recipeTable)`. */
export const table = <T extends Row>(seed?: (demo: Demo) => New<T>[]): TableOf<T> => ({ seed });

/** Someone with an account. What they may do in a building depends on their `Place` there. */
export interface Person extends Row {
  email: string;
  passwordHash: string;
  firstName: string;
  lastName: string;
  phone: string;
  /** The account's own role; the role held in a building is the membership's. */
  role: UserRole;
  status: 'PENDING' | 'APPROVED' | 'REJECTED';
  isActive: boolean;
  profileImage?: string | null;
  /** The building and unit they used last: the next sign-in opens there. */
  lastProperty?: string;
  lastUnit?: string;
  privacyAcceptedAt?: string;
  notificationPreferences?: Record<string, boolean>;
  /** Mail to the address bounced. */
  emailStatus?: 'BOUNCED';
  emailBounce?: { at: string; reason: string };
}

/** A person's membership in a building; whoever has several units there has one record for each. */
export interface Place extends Row {
  userId: string;
  propertyId: string;
  unitId?: string;
  role: UserRole;
  status: 'PENDING' | 'APPROVED' | 'REJECTED' | 'INACTIVE';
  /** When they were let in, if the record was made before that. */
  since?: string;
  isTenant?: boolean;
  isBoardMember?: boolean;
  /** Of an administrator: may read the conversations of all of them. */
  isSupervisor?: boolean;
  /** Of an administrator: false keeps residents' messages away from them. */
  acceptsResidentMessages?: boolean;
  /** Missing means yes. */
  canMakeReservations?: boolean;
  /** Switched off by the administration, not by the unit's owner. */
  isBlocked?: boolean;
  /** What an owner typed when inviting somebody with an account: the owner sees no more until that person accepts. */
  invitedAs?: { firstName: string; lastName: string; phone: string; email?: string };
  /** Who invited this person, who has to accept. A pending place without it waits for the administration's approval. */
  invitedBy?: string;
}

export type StoredUnit = Unit & { propertyId: string };

export const heldSince = ({ since, createdAt }: Place) => since ?? createdAt ?? '';

export function createStore(clock: Clock, uploads: Uploads) {
  const tables = new Map<unknown, unknown>();
  const properties = new Table<Property>(clock);
  const units = new NamedTable(clock, (unit: StoredUnit) => doorOf(unit));
  const people = new NamedTable(clock, (person: Person) => personRef(person));
  const places = new Table<Place>(clock);

  /** All whose records can be a building's own. */
  const buildingTables = () => [units, places, ...tables.values()] as Table<Row>[];

  const store = {
    properties,
    units,
    people,
    places,
    /** This server's copy of a declared table, filled with its demo records on first use. */
    table<T extends Row>(declared: TableOf<T>): Table<T> {
      if (!tables.has(declared)) {
        const made = new Table<T>(clock);
        tables.set(declared, made);
        declared.seed?.(demo).forEach((row) => made.add(row));
      }
      return tables.get(declared) as Table<T>;
    },
    /** The records of all tables. */
    records: (): object[] => [properties, people, ...buildingTables()].flatMap<object>((each) => each.all()),
    /** Takes a building away, with all records that are its own. */
    removeBuilding(propertyId: string) {
      for (const own of buildingTables()) own.of(propertyId).forEach(own.remove);
      properties.remove({ _id: propertyId });
    },
    /** A person's approved places, in all buildings. */
    placesOf: (userId?: string): Place[] => places.where((place) => place.userId === userId && isOpen(place)),
    /** A person's place in a building; the first if they have several. */
    placeIn: (propertyId: string, userId?: string): Place | undefined =>
      store.placesOf(userId).find((place) => place.propertyId === propertyId),
    /** The people who hold these places, each once. */
    holdersOf: (held: Place[]): Person[] =>
      [...new Set(held.map((place) => place.userId))].flatMap((id) => people.get(id) ?? []),
    /** The people who live in a unit or own it; with a moment, only who did so by then. */
    membersOf: (unitId: string, moment?: string): Person[] =>
      peopleIn((place) => place.unitId === unitId && (!moment || heldSince(place) <= moment)),
    /**
     * A building's people who can sign in, so that messages reach them; with `roles`, only those who hold one of them.
     * Whoever sits on the board counts as "BOARD" too.
     */
    peopleOf: (propertyId: string, roles?: readonly UserRole[]): Person[] =>
      peopleIn(
        (place) =>
          place.propertyId === propertyId &&
          (!roles || roles.includes(place.role) || (place.isBoardMember && roles.includes('BOARD'))),
      ).filter(({ passwordHash }) => passwordHash),
  };
  /** Not while the operator has switched off the whole building. */
  const isOpen = ({ status, propertyId }: Place) =>
    status === 'APPROVED' && properties.get(propertyId)?.isActive !== false;
  const peopleIn = (test: (place: Place) => unknown) =>
    store.holdersOf(places.where((place) => isOpen(place) && test(place))).filter((each) => each.isActive);

  const buildings = { clock, store, uploads, ...demoBuildings(store) };
  const demo: Demo = { ...buildings, people: demoPeople(buildings) };
  return { store, demo };
}

export type Store = ReturnType<typeof createStore>['store'];
