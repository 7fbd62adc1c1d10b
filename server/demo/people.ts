/*
 * Describes the demo's named people and adds them to the store, followed by twelve neighbors and
 * one invited tenant. A person is the account that signs in; a place ties that account to a
 * property, a role and perhaps a unit, so one person may have several or none. `settle` writes
 * both for named people and neighbors alike. It needs the buildings and units to exist already,
 * and only the named people are returned.
 */
import type { UserRole } from '@/api/enums';
import { DAY } from '../clock';
import { hashPassword } from '../passwords';
import type { Person, Place } from '../store';
import type { Demo } from './index';

export const DEMO_PASSWORD = 'demo1234';

interface Someone {
  name: string;
  role: UserRole;
  /**
   * A key of the demo building's units, such as "A-5B"; an unknown one makes `settle` throw.
   */
  unit?: string;
  /** What differs from one approved place in the demo building, with this role and unit; a person may have several. */
  places?: (demo: Omit<Demo, 'people'>) => Partial<Place>[];
  about: string;
  hasNotAccepted?: boolean;
}

/** They sign in as `<short name>@demo.pa`. */
export const DEMO_PEOPLE = {
  resident: {
    name: 'Camila Ríos',
    role: 'RESIDENT',
    unit: 'A-5B',
    about: 'resident, tenant of A-5B',
    places: () => [{ isTenant: true }],
  },
  owner: {
    name: 'Andrés Peñalba',
    role: 'OWNER',
    unit: 'A-5B',
    about: 'owner of A-5B and B-2C',
    // The empty object is the default place, A-5B. Without it the owner would have only B-2C.
    places: ({ units }) => [{}, { unitId: units['B-2C']._id }],
  },
  director: {
    name: 'Yadira Núñez',
    role: 'OWNER',
    unit: 'A-3A',
    about: 'owner who sits on the board',
    places: () => [{ isBoardMember: true }],
  },
  guard: { name: 'Efraín Batista', role: 'SECURITY', about: 'guard' },
  admin: { name: 'Marisol Quintero', role: 'ADMIN', about: 'administration' },
  board: { name: 'Rogelio Icaza', role: 'BOARD', unit: 'B-5A', about: 'board' },
  operator: { name: 'Inés Domínguez', role: 'SUPER_ADMIN', about: 'operator of the whole service', places: () => [] },
  treasurer: {
    name: 'Hernán Bósquez',
    role: 'OWNER',
    unit: 'B-4D',
    about: 'an owner whose role in the building is the board',
    // Only the place gets this role; the account itself stays an OWNER.
    places: () => [{ role: 'BOARD' }],
  },
  twohomes: {
    name: 'Lourdes Ábrego',
    role: 'OWNER',
    unit: 'A-2D',
    about: 'owner here, administration of a second building',
    // The explicit undefined matters: it overwrites the default unit, or the place in the second
    // building would point to A-2D.
    places: ({ second }) => [{}, { propertyId: second._id, unitId: undefined, role: 'ADMIN', isSupervisor: true }],
  },
  newcomer: { name: 'Iván Sánchez', role: 'OWNER', about: 'has no building yet', places: () => [] },
  privacy: {
    name: 'Nicolás Atencio',
    role: 'RESIDENT',
    unit: 'B-1B',
    about: 'has yet to accept the privacy policy',
    hasNotAccepted: true,
  },
  neighbor: { name: 'Zuleika Córdoba', role: 'OWNER', unit: 'A-5A', about: 'owner next door, at A-5A' },
  guard2: { name: 'Osvaldo Pérez', role: 'SECURITY', about: 'guard of the night shift' },
} satisfies Record<string, Someone>;
/**
 * `satisfies` checks the entries yet keeps their keys, so this is a union of the short names and
 * not plain string.
 */
export type DemoPerson = keyof typeof DEMO_PEOPLE;

/** Neighbors who fill the lists; two of them wait for the administration's approval, and mail to one bounced. */
const NEIGHBORS =
  'Álvaro Göttsche,Beatriz Muñoz,César Domínguez,Dalys Espino,Eduardo Him,Fátima Barría,Gilberto Chong,Itzel Vergara,Joaquín De León,Karina Añino,Luis Arosemena,Mireya Castillero';

export function demoPeople(demo: Omit<Demo, 'people'>): Demo['people'] {
  const { store, building, units, clock } = demo;
  // Hashed once and shared by everyone whom `settle` adds.
  const passwordHash = hashPassword(DEMO_PASSWORD);
  const joined = clock.iso(-90 * DAY);

  // `at` only serves to vary the phone number: 3 gives 6311-4259. The status goes to both the
  // account and its places.
  const settle = (shortName: string, one: Someone, at: number, status: 'APPROVED' | 'PENDING'): Person => {
    // Only the first word is the first name, so a surname like "De León" stays whole.
    const [firstName, ...rest] = one.name.split(' ');
    const person = store.people.add({
      email: `${shortName}@demo.pa`,
      passwordHash,
      firstName,
      lastName: rest.join(' '),
      phone: `+507 6${String((200 + at * 37) % 1000).padStart(3, '0')}-${String(4100 + at * 53)}`,
      role: one.role,
      status,
      isActive: true,
      createdAt: joined,
      privacyAcceptedAt: one.hasNotAccepted ? undefined : joined,
    });
    // Leaving `places` out gives one default place, while an empty list gives none, as for the
    // operator and the newcomer. What a place states itself is spread last and so wins over the
    // defaults.
    for (const place of one.places?.(demo) ?? [{}]) {
      store.places.add({
        userId: person._id,
        propertyId: building._id,
        unitId: one.unit && units[one.unit]._id,
        role: one.role,
        status,
        createdAt: joined,
        ...place,
      });
    }
    return person;
  };

  const people = Object.entries<Someone>(DEMO_PEOPLE).map(([name, one], at) => [
    name,
    settle(name, one, at, 'APPROVED'),
  ]);
  // Leaves out the home units of the named people, so that no neighbor moves in with them. Units
  // given only through `places` are not left out: B-2C stays in, at index 21.
  const doors = Object.keys(units).filter(
    (name) => !Object.values<Someone>(DEMO_PEOPLE).some((one) => one.unit === name),
  );
  // Neighbors take every second door, 0 to 22, which leaves empty units between them and passes
  // over B-2C. Their phone numbers count from 20, beyond those of the named people.
  NEIGHBORS.split(',').forEach((name, at) => {
    const role = at % 3 ? 'OWNER' : 'RESIDENT';
    const neighbor = { name, role, unit: doors[at * 2], about: '' } as const;
    const person = settle(`vecino${at + 1}`, neighbor, 20 + at, at < 10 ? 'APPROVED' : 'PENDING');
    if (at === 3) {
      const emailBounce = { at: clock.iso(-2 * DAY), reason: 'la dirección no existe' };
      store.people.change(person, { emailStatus: 'BOUNCED', emailBounce });
    }
  });

  // A tenant whom the owner has invited and who has yet to choose a password.
  const tenant = store.people.add({
    firstName: 'Mateo',
    lastName: 'Arjona',
    phone: '+507 6418-2207',
    email: 'mateo@demo.pa',
    passwordHash: '',
    role: 'RESIDENT',
    status: 'PENDING',
    isActive: true,
    createdAt: clock.iso(-DAY),
  });
  // The invitation copies property and unit from the owner's first place, so the owner must have
  // been settled before.
  const [{ propertyId, unitId, userId: invitedBy }] = store.placesOf(Object.fromEntries(people).owner._id);
  store.places.add({
    userId: tenant._id,
    propertyId,
    unitId,
    invitedBy,
    role: 'RESIDENT',
    status: 'PENDING',
    isTenant: true,
  });
  // The pairs were made from the keys of `DEMO_PEOPLE`, which makes the cast hold. Neighbors and
  // the tenant can be reached only through the store.
  return Object.fromEntries(people) as Demo['people'];
}
