/*
 * Tests the administration of users at two levels. The filters, counts and passwords are checked
 * directly on a small fixed list of people, and the screens are driven through `openScreen` with a
 * store that the tests both prepare and inspect. Since the screens are found by their Spanish
 * labels, a change of those texts breaks the tests too. `sayYes` has to run before a press that
 * asks for confirmation.
 */
import { act, fireEvent, renderHook, screen, waitFor } from '@testing-library/react-native';
import { begin, dialogs, gone, openScreen, press, sayYes, type } from '../../../../tests/openScreen';
import type { User } from '@/api/records';
import { usersAPI } from '@/api/users';
import { navigationRef } from '@/navigation/ref';
import { countPeople, unitLineOf, useFoundPeople, visiblePeople, type Filters } from './ManageUsersScreen/people';
import { generatePassword } from './password';

const unit = (tower: string, floor: string, number: string) => ({ _id: tower + number, tower, floor, number });
/**
 * An approved owner without units unless `fields` says otherwise, so each entry below spells out
 * just what sets that person apart.
 */
const person = (firstName: string, fields: Partial<User>): User => ({
  _id: firstName,
  firstName,
  lastName: '',
  email: `${firstName}@casa.com`,
  role: 'OWNER',
  status: 'APPROVED',
  ...fields,
});
/**
 * Each person covers a case: two units, a board member whose unit is a bare id, a tenant, an
 * applicant, and somebody pending who has yet to accept for themselves. Ana and Caro share unit B
 * 2-5.
 */
const people = [
  person('Ana', { lastName: 'López', unitIds: [unit('T1', '12', '3'), unit('B', '2', '5')] }),
  person('Beto', { role: 'BOARD', emailStatus: 'BOUNCED', unitIds: ['just-an-id'] }),
  person('Caro', { role: 'RESIDENT', isTenant: true, unitId: unit('B', '2', '5') }),
  person('Dora', { role: 'RESIDENT', status: 'PENDING' }),
  person('Efra', { role: 'SECURITY', status: 'PENDING', needsAcceptance: true }),
];

// Filters left out take the defaults, so a row with just a search looks among owners. That is why
// 'b5' shows Ana alone, although Caro lives in the same unit. PENDING and BOUNCED show people of
// all groups.
test.each<[Partial<Filters>, string]>([
  [{}, 'Ana Beto'],
  [{ group: 'STAFF' }, 'Efra'],
  [{ group: 'RESIDENT' }, 'Caro Dora'],
  [{ group: 'RESIDENT', kind: 'RESIDENT' }, 'Dora'],
  [{ group: 'RESIDENT', kind: 'TENANT' }, 'Caro'],
  [{ status: 'PENDING' }, 'Dora Efra'],
  // The list may still be that of the last filter.
  [{ status: 'APPROVED', group: 'RESIDENT' }, 'Caro'],
  [{ status: 'BOUNCED' }, 'Beto'],
  [{ search: ' T1 ' }, 'Ana'],
  [{ search: 'b5' }, 'Ana'],
  [{ search: 't1 12-3' }, 'Ana'], // as her row writes it
  [{ search: 'T1-3' }, 'Ana'],
  [{ search: 'Torre B · Piso 2 · 5' }, 'Ana'],
  [{ search: 'BETO@' }, 'Beto'],
  [{ search: 'LOPEZ ana' }, 'Ana'],
])('%j shows %s', async (filters, names) => {
  // The same two steps as on the screen: the search first, then status, group and kind on its
  // results.
  const { search, ...chosen }: Filters = { status: 'ALL', group: 'OWNER', kind: 'ALL', search: '', ...filters };
  const { result } = await renderHook(() => useFoundPeople(people, search));
  const visible = visiblePeople(result.current, chosen);
  expect(visible.map(({ firstName }) => firstName).join(' ')).toBe(names);
});

test('people are counted by group, and only those who wait for the administration as requests', () => {
  // Beto counts as an owner through his BOARD role, but his bare id adds no unit, so the two owned
  // units are both Ana's. Efra is pending yet needs to accept for himself, which leaves Dora as
  // the one applicant.
  const counts = { OWNER: 2, RESIDENT: 2, STAFF: 1, ownedUnits: 2, bounced: 1, applicants: 1 };
  expect(countPeople(people)).toMatchObject(counts);
  // Ana's second unit becomes '+1', and Beto's bare id gives an empty line.
  expect(people.slice(0, 3).map(unitLineOf)).toEqual(['T1 12-3  +1', '', 'B 2-5']);
});

test('while somebody searches, the groups tell where the people are who are found', async () => {
  await openScreen('Users', { as: 'admin' });
  // Kept as it reads before the search, to compare with afterwards.
  const applicants = (await screen.findByText(/por aprobar · Ver$/)).props.children;
  await type('Buscar usuarios', 'Camila');
  await screen.findByText('Residentes · 1');
  screen.getByText('Propietarios · 0');
  // The group is still that of the owners, so Camila, a resident, is counted but not listed. The
  // empty text therefore speaks of owners and not of a failed search.
  screen.getByText('No hay propietarios con este filtro');
  screen.getByText(applicants); // the search doesn't change how many wait for approval
  await fireEvent.press(screen.getByText('Residentes · 1'));
  await screen.findByText('Camila Ríos');
});

test('whoever is rejected stays outside, and whoever is taken out of a unit keeps their others', async () => {
  sayYes();
  const { store, people, units } = await openScreen('Users', {
    as: 'admin',
    // Adds a pending membership for an existing person before the screen opens, so that it holds a
    // request to join besides the sign-ups.
    before: ({ store, people, units, building }) => {
      const where = { propertyId: building._id, unitId: units['A-1A']._id };
      store.places.add({ ...where, userId: people.newcomer._id, role: 'OWNER', status: 'PENDING' });
    },
  });
  await fireEvent.press(await screen.findByRole('button', { name: 'Rechazar la solicitud de Iván Sánchez' }));
  await screen.findByText('Solicitud rechazada');
  // Rejecting a request removes the membership, while rejecting Mireya further down keeps her
  // record with the status REJECTED.
  expect(store.placesOf(people.newcomer._id)).toEqual([]);
  await type('Buscar usuarios', 'Mireya');
  await fireEvent.press(await screen.findByRole('button', { name: 'Rechazar a Mireya Castillero' }));
  await gone(() => screen.queryByRole('button', { name: 'Rechazar a Mireya Castillero' }));
  expect(store.people.find(({ firstName }) => firstName === 'Mireya')).toMatchObject({ status: 'REJECTED' });

  await act(() => navigationRef.navigate('UnitManagement'));
  await type(/^Busca/, 'b 2c');
  await fireEvent.press(await screen.findByRole('button', { name: /^Torre B · Piso 2 · 2C/ }));
  await fireEvent.press(await screen.findByRole('button', { name: 'Quitar a Andrés Peñalba de esta unidad' }));
  await screen.findByText('Andrés Peñalba ya no está en esta unidad');
  // Andrés loses the place in 2C alone; the one in A-5B must survive.
  expect(store.placesOf(people.owner._id).map(({ unitId }) => unitId)).toEqual([units['A-5B']._id]);
});

test('before somebody is taken out of a unit, the question says which others they have left by now', async () => {
  sayYes();
  const { store, people, units } = await openScreen('UnitManagement', { as: 'admin' });
  await type(/^Busca/, 'b 2c');
  await fireEvent.press(await screen.findByRole('button', { name: /^Torre B · Piso 2 · 2C/ }));
  await screen.findByRole('button', { name: 'Quitar a Andrés Peñalba de esta unidad' });
  // Removed from the store behind the open screen, after the unit's people were shown. The
  // question can be right only if it relies on fresher data than the screen had.
  const other = store.placesOf(people.owner._id).find(({ unitId }) => unitId === units['A-5B']._id)!;
  store.places.remove(other); // by a colleague
  await press('Quitar a Andrés Peñalba de esta unidad');
  await screen.findByText('Andrés Peñalba ya no está en esta unidad');
  // Exactly one dialog, whose message already calls this his only unit in the building.
  expect(dialogs()).toEqual([[expect.any(String), expect.stringMatching(/Es su única unidad en el edificio/)]]);
});

test('a made-up password is long enough, and holds no signs that are mistaken for others', () => {
  const passwords = Array.from({ length: 200 }, () => generatePassword());
  // 200 different values out of 200 show that the passwords aren't constant or drawn from a small
  // set.
  expect(new Set(passwords).size).toBe(200);
  // The ranges leave out I, L, O, their small letters, 0 and 1, and the anchors hold the length to
  // the default of 10.
  expect(passwords.every((each) => /^[A-HJKMNP-Za-hjkmnp-z2-9]{10}$/.test(each))).toBe(true);
});

test('saving a name sends no switch that the record lacks, and no address that differs in its capitals only', async () => {
  // The address has a capital on purpose: the text typed below differs from it in case and outer
  // spaces, so no `email` may be sent.
  const record = person('Ana', { lastName: 'Ríos', phone: '6000-0000', email: 'Ana@casa.com', unitIds: ['a'] });
  jest.spyOn(usersAPI, 'getById').mockResolvedValue({ user: record });
  const update = jest.spyOn(usersAPI, 'update').mockResolvedValue({});
  await openScreen('EditUser', { as: 'admin', params: { userId: 'Ana' } });
  await fireEvent.changeText(await screen.findByLabelText(/^Correo electrónico/), ' ana@CASA.com ');
  await type(/^Nombre/, 'Anita ');
  await press('Guardar cambios');
  await waitFor(() => expect(update).toHaveBeenCalled());
  const [id, fields] = update.mock.calls[0];
  // The round trip through JSON drops undefined fields as a request body would, so the comparison
  // is with what reaches the server. The space typed after 'Anita' is gone as well.
  expect(JSON.parse(JSON.stringify([id, fields]))).toEqual([
    'Ana',
    { firstName: 'Anita', lastName: 'Ríos', phone: '6000-0000', isBoardMember: false, unitIds: ['a'] },
  ]);
});

test('a made-up password is told, also if the page was left before the account was created', async () => {
  const server = await openScreen('ManageUsers', { as: 'admin' });
  await act(() => navigationRef.navigate('CreateUser'));
  await press('Generar contraseña');
  // Read while the form is still mounted, since the page is left before the password is told.
  const { value } = screen.getByLabelText(/^Contraseña temporal/).props;
  for (const [label, text] of [
    [/^Correo/, 'eva@casa.com'],
    [/^Nombre/, 'Eva'],
    [/^Apellido/, 'Luna'],
    [/^Teléfono/, '6111-2222'],
  ] as const) {
    await type(label, text);
  }
  await fireEvent.press(screen.getByRole('radio', { name: 'Seguridad' }));
  // The order matters: the fault is set before the form is sent, the page is left while the
  // request is held, and lifting the fault then lets it finish.
  server.faults.set({ mode: 'held', path: '/auth' });
  await begin('Crear usuario');
  await act(() => navigationRef.goBack());
  sayYes();
  server.faults.set({ mode: 'none' });
  await waitFor(() => expect(dialogs().join()).toContain(`Contraseña temporal: ${value}`));
});
