/*
 * Runs the administration's work on people and units in a browser: approving a registration,
 * creating and disabling an account, correcting an address, generating units and editing a person
 * by keyboard. The server's `faults` switch loses or holds responses so that the pages must find
 * out by themselves what was really done. Results are checked on the administrator's screen, by
 * signing in as the person concerned, or in the store. The tests run against one shared app, so
 * what a test creates remains for those after it.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { startApp } from './app';
import { answer, button, field, fill, signIn } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Compares exactly, so the caller has to pass the address in the form in which it is stored. It
 * returns a list, which lets a test count duplicates.
 */
const find = (email: string) => app.server.store.people.where((each) => each.email === email);

test('an owner signs up by the link that the administration shows, is approved, and gets in at once', async () => {
  const admin = await app.open({ as: 'admin', path: '/usuarios' });
  await button(admin, 'Invitar a registrarse con QR o enlace').click();
  const link = await admin.getByText(/\/registro\//).innerText();

  // Opened without a role, as a visitor would be. Just the path of the shown link is used, since
  // `open` takes a path within the app.
  const owner = await app.open({ path: new URL(link).pathname });
  await fill(owner, { Nombre: 'Ana', Apellido: 'Ríos', Correo: 'ana@casa.com', Teléfono: '6000-0000' });
  await fill(owner, { Contraseña: 'secreto', 'Repetir contraseña': 'secreto' });
  await owner.getByTestId('register-units').click();
  // The pattern can match the same apartment in more than one tower, and a click on several
  // matches would fail, so the first is taken. The approval below expects it to be the one in
  // tower A.
  await owner.getByRole('checkbox', { name: /1B/ }).first().click();
  await button(owner, /^Listo/).click();
  await owner.getByRole('checkbox', { name: /Política/ }).click();
  await owner.getByTestId('register-submit').click();
  await owner.getByText('Registro enviado').waitFor();
  await button(owner, 'Entendido').click();

  await admin.getByRole('dialog').getByText('Cerrar', { exact: true }).click();
  await admin.getByRole('tab', { name: 'Pendientes', exact: true }).click();
  await admin.getByText('Ana Ríos · Propietario').waitFor();
  await admin.getByText('Torre A · Piso 1 · 1B').waitFor();
  await button(admin, 'Aprobar a Ana Ríos').click();
  // The server has done it, but its response gets lost.
  app.server.faults.set({ mode: 'lost', path: '/auth/approve', times: 1 });
  // The success message must appear even though the response to this approval is dropped, and the
  // row must leave the pending list. An error here would invite a second approval of somebody
  // already approved.
  await answer(admin, 'Aprobar');
  await admin.getByText('Usuario aprobado exitosamente').waitFor();
  await button(admin, 'Aprobar a Ana Ríos').waitFor({ state: 'detached' });

  // Uses the page that registered, straight after the approval, with the password chosen there.
  await signIn(owner, 'ana@casa.com', 'secreto');
  await owner.getByRole('tab', { name: /Perfil/ }).waitFor();
  await Promise.all([admin.context().close(), owner.context().close()]);
});

test('a guard gets an account once, and the password reaches the administration whatever becomes of the page', async () => {
  const { server } = app;
  const admin = await app.open({ as: 'admin', path: '/usuarios' });
  await button(admin, 'Crear usuario').click();
  // The address is typed with blanks around it and a capital letter. The message below shows it
  // trimmed but with its capital, while the store is searched in small letters and must hold
  // exactly one such account.
  await fill(admin, { Correo: ' Raul@casa.com ', Nombre: 'Raúl', Apellido: 'Mena', Teléfono: '6000-1111' });
  await admin.getByRole('radio', { name: 'Seguridad' }).click();
  await button(admin, 'Generar contraseña').click();
  // No response arrives, not even to the check whether the account exists; then another password is made.
  server.faults.set({ mode: 'lost' });
  await button(admin, 'Crear usuario').click();
  await admin.getByText('Error al crear usuario').waitFor();
  // Kept because the server may already have created the account with this password although the
  // page reports an error. Generating another one below changes the field but not the account.
  const first = await field(admin, 'Contraseña temporal').inputValue();
  await button(admin, 'Generar contraseña').click();
  server.faults.set({ mode: 'held' });
  await button(admin, 'Crear usuario').click();
  // Leaves the form while the second request is still unanswered. The button's disappearance
  // confirms that the form is gone before responses are let through again, so the outcome has to
  // reach the administrator on another screen.
  await admin.goBack();
  await button(admin, 'Generar contraseña').waitFor({ state: 'detached' });
  server.faults.set({ mode: 'none' });
  const handedOver = admin.getByRole('alertdialog', { name: 'Usuario creado: comparte la contraseña' });
  await answer(admin, 'Entendido'); // the fields changed since the first try
  const message = await handedOver.innerText();
  assert.match(message, /Correo: Raul@casa\.com/);
  // The password handed over must be the first one, with which the account was made, and not the
  // one generated later. Signing in with it below proves that it works.
  assert.ok(message.includes(`Contraseña temporal: ${first}`), message);
  assert.equal(find('raul@casa.com').length, 1);

  const guard = await app.open();
  await signIn(guard, 'raul@casa.com', first);
  await guard.getByRole('tab').first().waitFor();

  // Once his account is switched off, he is signed out, and the list says so.
  await answer(admin, 'Entendido');
  await admin.getByRole('tab', { name: /^Personal/ }).click();
  await button(admin, 'Editar a Raúl Mena').click();
  await admin.getByRole('switch', { name: 'Usuario activo' }).click();
  await button(admin, 'Guardar cambios').click();
  await admin.getByText('Usuario actualizado').waitFor();
  await admin.getByText('Inactivo').waitFor();
  // The reload makes the guard's page ask the server again, and the login form shows that the
  // earlier session no longer counts.
  await guard.reload();
  await guard.getByTestId('login-email').waitFor();
  await Promise.all([admin.context().close(), guard.context().close()]);
});

test('a bounced address leads from the dashboard to its person, and is corrected there', async () => {
  const admin = await app.open({ as: 'admin', path: '/usuarios' });
  await admin.getByRole('tab', { name: 'Aprobados' }).click(); // the list is open already
  await admin.getByRole('tab', { name: /Inicio/ }).click();
  await button(admin, /1 correo rebotado/).click();
  // The list was left on the approved group, and coming from the dashboard must widen it to all
  // groups, or a person in another group would stay hidden.
  await admin.getByText('Se muestran todos los grupos.').waitFor();
  await button(admin, 'Editar a Dalys Espino').click();
  await admin.getByText(/la dirección no existe/).waitFor();
  await field(admin, 'Correo electrónico').fill('dalys@casa.com');
  await button(admin, 'Guardar cambios').click();
  await admin.getByText('Correo actualizado. Se reenvió el correo de cuenta aprobada.').waitFor();
  // Saving the new address clears the bounce, so the filtered list runs empty. The dashboard's
  // notice has to vanish as well, which is checked last.
  await admin.getByText('No hay usuarios con el correo rebotado').waitFor();
  await admin.getByRole('tab', { name: /Inicio/ }).click();
  await button(admin, /correo rebotado/).waitFor({ state: 'detached' });
  await admin.context().close();
});

test("a tower's units are generated, again only what is missing, and an empty one is deleted", async () => {
  const admin = await app.open({ as: 'admin', path: '/unidades' });
  // Fills in the same floors, tower and models except for the last floor. The tower field ends in
  // a comma and a blank on purpose: the empty entry must not count as a tower, as the totals below
  // show.
  const generate = async (to: string) => {
    await fill(admin, {
      'Piso desde': '7',
      'Piso hasta': to,
      'Torres (coma)': 'C, ',
      'Modelos / aptos (coma)': 'A,B',
    });
    await button(admin, 'Generar unidades').click();
  };
  // From floor 7 to floor 6 is a reversed range. It has to be refused, or the counts that follow
  // would not start from zero.
  await generate('6');
  await admin.getByText('Revisa el rango de pisos (desde ≤ hasta).').waitFor();
  // Floors 7 and 8 with models A and B make 2 × 2 = 4 units. Up to floor 9 there are 3 × 2 = 6, of
  // which 4 exist already and 2 are new. Existing units must be skipped, not made twice.
  for (const [to, told] of [
    ['8', 'Creadas: 4\nYa existían (omitidas): 0\nTotal: 4'],
    ['9', 'Creadas: 2\nYa existían (omitidas): 4\nTotal: 6'],
  ]) {
    await generate(to);
    const dialog = admin.getByRole('alertdialog', { name: 'Unidades generadas' });
    assert.ok((await dialog.innerText()).includes(told));
    await answer(admin, 'Entendido');
  }
  await admin.getByText('Torre C · 6 unidad(es)').waitFor();
  // Floor 9 came with the second run, so this also shows that a unit just added can be removed:
  // the tower goes from 6 units to 5.
  await button(admin, 'Eliminar Torre C · Piso 9 · 9B').click();
  await answer(admin, 'Eliminar');
  await admin.getByText('Torre C · 5 unidad(es)').waitFor();
  await admin.context().close();
});

test('by keyboard, a button that works or fails stays at hand, and so does what led to a screen', async () => {
  const admin = await app.open({ as: 'admin', path: '/usuarios' });
  const hasFocus = (name: string) => admin.waitForFunction((name) => document.activeElement?.ariaLabel === name, name);
  let sent = 0;
  // Starts as an empty function so that the variable has a value from the beginning. The promise
  // runs its callback at once, which puts the real resolver in place before the route can need it.
  let refuse = () => {};
  const refused = new Promise<void>((resolve) => (refuse = resolve));
  await admin.route('**/api/users/*', async (route) => {
    // The counter rises for PATCH requests alone, since the left side of `||` settles the others
    // first. The first PATCH waits until `refuse` is called and then fails with status 500, while
    // later ones reach the server.
    if (route.request().method() !== 'PATCH' || ++sent > 1) return route.continue();
    await refused;
    return route.fulfill({ status: 500 });
  });
  await button(admin, 'Editar a Andrés Peñalba').press('Enter');
  await field(admin, 'Teléfono').fill('6000-2222');
  await button(admin, 'Guardar cambios').press('Enter');
  await button(admin, 'Guardar cambios').and(admin.locator('[aria-busy=true]')).waitFor();
  // Both keys are pressed while the button is busy and still has the focus. They must send
  // nothing: the final count of 2 covers the refused request and the successful repeat.
  await admin.keyboard.press('Enter');
  await admin.keyboard.press('Space');
  refuse();
  await answer(admin, 'Entendido');
  // Once the error is dismissed the focus must be back on the save button, because the next Enter
  // goes to whatever has it. After the save succeeds, focus returns to the button that opened the
  // form.
  await hasFocus('Guardar cambios');
  await admin.keyboard.press('Enter');
  await admin.getByText('Usuario actualizado').waitFor();
  await hasFocus('Editar a Andrés Peñalba');
  assert.equal(sent, 2);
  await admin.context().close();
});
