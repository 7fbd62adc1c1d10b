/*
 * Follows one building from its creation to its deletion, in two browser sessions: the operator's
 * and that of its first administrator. Each step builds on the one before, so their order is
 * fixed. What the operator changes is checked by messages on the page, by the rows in the store
 * and by what the administrator can still open.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { startApp } from './app';
import { answer, button, fill, signIn } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * The operator's page gets the size of a computer's screen.
 */
const ON_A_DESK = { viewport: { width: 1440, height: 900 } };

test('the operator opens a building, whose first administrator gets in as long as it is on and hers', async () => {
  const operator = await app.open({ as: 'operator', ...ON_A_DESK });
  await button(operator, 'Crear edificio').click();
  await fill(operator, { 'Nombre del edificio': 'PH Bahía Norte', Dirección: 'Calle 50', Ciudad: 'Panamá' });
  await fill(operator, { País: 'Panamá' });
  // The button that opened the form has the same name, hence the last one. It is pressed twice to
  // prove that one building results.
  await button(operator, 'Crear edificio').last().dblclick();
  await operator.getByText('No hay administradores asignados a este edificio').waitFor();
  await button(operator, 'Crear administrador').click();
  await fill(operator, { Nombre: 'Rita', Apellido: 'Sáenz', 'Correo electrónico': 'rita@casa.com' });
  await fill(operator, { Teléfono: '6000-1234', Contraseña: 'Clave1' });
  await button(operator, 'Crear administrador').last().click();
  await operator.getByText('Rita Sáenz').waitFor();

  // Kept for later: the checks after the settings are saved read this same row again and expect
  // the new values in it.
  const made = app.server.store.properties.where(({ name }) => name === 'PH Bahía Norte');
  assert.equal(made.length, 1); // though the button was pressed twice

  // Opened without a role, so she signs in by the form with the password that the operator has
  // just set.
  const rita = await app.open();
  await signIn(rita, 'rita@casa.com', 'Clave1');
  await button(rita, 'Acepto y continúo').click();
  await rita.getByRole('heading', { name: 'Rita Sáenz' }).waitFor();
  await rita.getByText('PH Bahía Norte').first().waitFor();

  // The building's settings: of a pasted address, only the part before the "@" is kept.
  await operator.goBack();
  await button(operator, 'Editar PH Bahía Norte').click();
  await fill(operator, { 'Dirección de envío': 'PH.Bahia@telqahome.com' });
  await operator.getByText('ph.bahia@telqahome.com', { exact: false }).waitFor();
  await operator.getByRole('checkbox', { name: 'Piscina', exact: true }).click();
  await operator.getByRole('radio', { name: 'Desactivado' }).click();
  await button(operator, 'Guardar').click();
  await operator.getByText('Edificio actualizado').waitFor();
  // The capitals are gone as well: "PH.Bahia" was typed and "ph.bahia" is stored.
  assert.equal(made[0].emailAlias, 'ph.bahia');
  assert.equal(made[0].settings?.brokerAmenities?.length, 1);

  // While the building is switched off, its administrator can't get in; then she goes on where she was.
  const isActive = operator.getByRole('switch', { name: 'Edificio activo: PH Bahía Norte' });
  await isActive.click();
  await answer(operator, 'Desactivar');
  await operator.getByText('Edificio desactivado').waitFor();
  // Looked up anew at each use: first it waits for the notice to appear, later for it to go.
  const isOff = rita.getByText('Tu edificio está desactivado en Telqa Home.').first();
  await rita.reload();
  await isOff.waitFor();
  await isActive.click();
  await answer(operator, 'Activar');
  await operator.getByText('Edificio activado').waitFor();
  await button(rita, 'Recargar').click();
  await isOff.waitFor({ state: 'detached' });

  // It is deleted once nobody is left in it.
  const remove = button(operator, 'Eliminar el edificio PH Bahía Norte');
  // The first attempt is refused, because Rita still belongs to the building.
  await remove.click();
  await answer(operator, 'Eliminar edificio');
  await operator.getByText('El edificio todavía tiene usuarios.').waitFor();
  await answer(operator, 'Entendido');
  await button(operator, 'Administradores de PH Bahía Norte').click();
  // This was her only building, and the message below tells that her account went with it.
  await button(operator, 'Quitar a Rita Sáenz de PH Bahía Norte').click();
  await answer(operator, 'Quitar');
  await operator.getByText('Se eliminó la cuenta de Rita Sáenz').waitFor();
  await operator.goBack();
  await remove.click();
  await answer(operator, 'Eliminar edificio');
  // The button belongs to the building's entry, so its going shows that the building left the
  // list.
  await remove.waitFor({ state: 'detached' });
  await Promise.all([operator.context().close(), rita.context().close()]);
});
