import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import { startApp } from './app';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => (app = await startApp()));
after(() => app.close());

test('signs in, survives a reload, and signs out', async () => {
  const page = await app.open();
  const signIn = async (email: string, password: string) => {
    await page.getByLabel(/^Correo/).fill(email);
    await page.getByLabel(/^Contraseña/).fill(password);
    await page.getByRole('button', { name: 'Iniciar sesión' }).click();
  };
  await signIn(' Guard@Demo.PA ', 'wrong');
  await page.getByRole('alert').waitFor();
  await signIn('guard@demo.pa', 'demo1234');
  await page.getByRole('tab', { name: /Bitácora/ }).waitFor();

  await page.goto(`${app.server.url}/cuenta`);
  await page.getByRole('heading', { name: 'Efraín Batista' }).waitFor();
  await page.getByRole('button', { name: 'Cerrar sesión' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cerrar sesión' }).click();

  await signIn('admin@demo.pa', 'demo1234'); // the next person starts on their own first tab
  await page.getByRole('tab', { name: /Usuarios/ }).waitFor();
  assert.equal(new URL(page.url()).pathname, '/panel');
});

test('an address opens its screen, with the tabs to go back to and nothing secret in it', async () => {
  const page = await app.open({ as: 'owner', path: '/visitas?visit=x#y' });
  await page.getByRole('button', { name: 'Volver' }).click();
  await page.getByRole('tab', { name: /Avisos/ }).waitFor();
  assert.equal(new URL(page.url()).pathname, '/inicio');
  assert.equal(new URL(page.url()).search, '');
});

test('who has yet to accept the privacy policy sees nothing else until then', async () => {
  const page = await app.open({ as: 'privacy', language: 'en' });
  const accept = page.getByRole('button', { name: 'I accept and continue' });
  app.server.faults.set({ mode: 'error', path: '/auth/accept-privacy', times: 1 });
  await accept.click();
  await page.getByRole('button', { name: 'Got it' }).click();
  await accept.click();
  await accept.waitFor({ state: 'detached' });
  await page.reload();
  await page.getByRole('tab', { name: /Home/ }).waitFor();
  assert.equal(await accept.count(), 0);
});

test('live notices show at once, and again after the line was cut', async () => {
  const page = await app.open({ as: 'resident' });
  const tell = (title: string) =>
    app.server.notify({ user: app.server.people.resident._id }, { type: 'PACKAGE', title, message: 'En la garita' });
  await page.getByRole('tab', { name: /Avisos/ }).waitFor();
  await page.waitForLoadState('networkidle');
  tell('Llegó un paquete');
  await page.getByText('Llegó un paquete').first().waitFor();

  app.server.faults.set({ mode: 'down' });
  await page.waitForTimeout(500);
  app.server.faults.set({ mode: 'none' });
  await page.waitForTimeout(3000); // the channel waits a little before it tries again
  tell('Llegó otro paquete');
  await page.getByText('Llegó otro paquete').first().waitFor();
  assert.equal(await page.getByRole('tab', { name: /Avisos/ }).count(), 1);
});
