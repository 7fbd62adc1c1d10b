/*
 * Takes one listing through its life in two browser pages: published, seen from outside,
 * corrected, paused, resumed, withdrawn and published again. The owner's page makes the changes,
 * the second page is reloaded after a change to show what its address now gives, and `listing()`
 * reads the stored record directly. Faults set on the server are lifted again between steps, and
 * later checks count on the photos and prices entered earlier, so the steps need this order.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { Page } from 'playwright-core';
import { picture } from '../../server/demo';
import { listingTable } from '../../server/domains/broker/records';
import { startApp } from './app';
import { answer, button, chooseFiles } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/** By keyboard: a click would wait until no toast covers the button. */
const press = (page: Page, name: string | RegExp) => button(page, name).press('Enter');
/**
 * `at` goes into the name and the colour: photo(3) is foto-3.png with 60 as its first component.
 * Up to 12 that component stays within a byte.
 */
const photo = (at: number) => ({
  name: `foto-${at}.png`,
  mimeType: 'image/png',
  buffer: picture(8, 8, () => [at * 20, 120, 160]),
});

test('an owner lists the flat for sale and rent, and whoever has its address sees it as long as it is offered', async () => {
  const { server } = app;
  const unitId = server.units['B-2C']._id;
  // Looks the record up anew at each call, so a check after a correction reads the current one. It
  // gives undefined while the unit has no listing.
  const listing = () => server.store.table(listingTable).find((each) => each.unitId === unitId);

  const owner = await app.open({ as: 'owner' });
  await button(owner, 'Vender o alquilar').click();
  await button(owner, /^Publicar$/).click();
  await owner.getByText(/Precargamos los datos del edificio a partir de otra unidad/).waitFor();
  // A locator is resolved at each use, so this one also serves the form when it is opened again
  // for the correction and for the second publication.
  const publish = button(owner, 'Publicar en Telqa Broker');

  await button(owner, 'Operación').click();
  await owner.getByRole('radio', { name: 'Venta y alquiler' }).click();
  // A comma parts thousands here but decimals in the bathrooms: 2,400 has to be stored as 2400 and
  // 2,5 as 2.5, as checked below.
  await owner.getByLabel(/^Precio de alquiler/).fill('2,400');
  await owner.getByLabel('Baños', { exact: true }).fill('2,5');
  await publish.click();
  await owner.getByText('Ingresa el precio de venta.').waitFor();
  await owner.getByLabel(/^Precio de venta/).fill('385,000');
  // `count` doesn't wait: the message must have gone as soon as the price is filled in.
  assert.equal(await owner.getByText('Ingresa el precio de venta.').count(), 0);

  await owner.getByRole('checkbox', { name: 'Piso alto' }).click();
  // Both coordinates go into the field for the latitude; the stored location shows that they were
  // taken apart.
  await owner.getByLabel('Latitud').fill('8.979012, -79.519');
  await button(owner, 'Generar descripción con IA').click();
  await button(owner, 'Regenerar con IA').waitFor();
  await owner.getByLabel(/^¿Quién muestra/).fill('Andrés');
  await owner.getByLabel(/^Teléfono de contacto/).fill('6000-1111');
  await owner.getByRole('switch', { name: /^Autorizo/ }).click();

  // One that could not be stored stays, and holds up the listing.
  const photos = `/broker/listings/${unitId}/photos`;
  server.faults.set({ mode: 'error', path: photos });
  await chooseFiles(button(owner, 'Agregar fotos'), photo(0));
  await owner.getByText('1 archivo no se subió').waitFor();
  await publish.click();
  await owner.getByText('Sube de nuevo o quita las fotos que no se subieron.').waitFor();
  server.faults.set({ mode: 'none' });
  // The fault has to be lifted before this. The second click must not store the photo twice, which
  // the count of ten below would reveal.
  await button(owner, 'Subir de nuevo').dblclick();
  await button(owner, 'Foto 1, portada').waitFor();

  // The photos are still on their way when everything else is done.
  server.faults.set({ mode: 'held', path: photos });
  // `at` runs from 0 to 8, which gives photo(1) to photo(9); with photo(0) from before, that makes
  // ten.
  await chooseFiles(button(owner, 'Agregar fotos'), ...Array.from({ length: 9 }, (_, at) => photo(at + 1)));
  await owner.getByText('Subiendo fotos…').waitFor();
  await publish.click();
  // Released only after the click on publish, so that the listing has to wait for its photos
  // instead of going out with one.
  server.faults.set({ mode: 'none' });
  await owner.getByText('Tu unidad se publicó en Telqa Broker.').waitFor();
  await owner.getByText('Estadísticas').waitFor();

  const { pricing, unit, building, content, media } = listing()!.fields;
  assert.deepEqual([pricing.salePrice, pricing.rentPrice, unit.bathrooms], [385000, 2400, 2.5]);
  assert.deepEqual(building.location, { latitude: 8.979012, longitude: -79.519 });
  assert.match(content.description, /^Apartamento en venta y alquiler en PH Vista del Mar.*Piso alto/);
  assert.deepEqual([media.photos.length, media.photos.findIndex(({ isPrimary }) => isPrimary)], [10, 0]);

  // Listening starts before the click, since a popup that opens earlier would be missed. The
  // promise can be awaited twice and gives the same page.
  const opened = owner.waitForEvent('popup');
  await button(owner, 'Ver publicación').click();
  const { pathname } = new URL(await (await opened).evaluate(() => location.href));
  await (await opened).close(); // a page in the background is slow
  const page = await app.open({ path: pathname });
  await page.getByText('Venta: USD 385,000').waitFor();
  // The phone number was entered in the form but must not be in the public text. The price is
  // awaited first, as a page still loading would pass this too.
  assert.equal(await page.getByText('6000-1111').count(), 0);

  // A correction: another cover, a photo taken out by mistake, another price.
  await press(owner, 'Editar');
  await owner.getByLabel(/^Precio de venta/).fill('379000');
  // Removing the cover passes that role to photo 1; undoing it must bring back both the photo and
  // its role.
  await button(owner, 'Usar la foto 3 como portada').click();
  await button(owner, 'Quitar foto 3').click();
  await button(owner, 'Foto 1, portada').waitFor();
  await button(owner, 'Deshacer').click();
  await button(owner, 'Foto 3, portada').waitFor();
  await publish.click();
  await owner.getByText('Tienes que aceptar el consentimiento para publicar.').waitFor(); // given anew each time
  await owner.getByRole('switch', { name: /^Autorizo/ }).click();
  await publish.dblclick();
  await press(owner, 'Pausar');
  await owner.getByText('Publicación pausada').waitFor();
  await page.reload();
  await page.getByText('Esta publicación no está disponible').waitFor();

  await press(owner, 'Reanudar');
  await owner.getByText('Publicación reanudada').waitFor();
  await page.reload();
  await page.getByText('Venta: USD 379,000').waitFor();
  // Index 2 is the third photo: the cover chosen in the correction was stored, and the undone
  // removal left the order as it was.
  assert.equal(
    listing()!.fields.media.photos.findIndex(({ isPrimary }) => isPrimary),
    2,
  );

  await press(owner, 'Retirar');
  // The confirming button has the same name as the one just pressed; `answer` looks for it inside
  // the dialog.
  await answer(owner, 'Retirar');
  await owner.getByText('Publicación retirada').waitFor();
  await press(owner, 'Volver a publicar');
  // Space is the key that toggles a switch, where `press` above uses Enter for buttons.
  await owner.getByRole('switch', { name: /^Autorizo/ }).press('Space');
  await publish.click();
  await button(owner, 'Pausar').waitFor();
  await button(owner, 'Volver').click();
  await button(owner, /^Torre B .* Activa/i).waitFor(); // back from its listing, the form is gone
  await Promise.all([owner, page].map((each) => each.context().close()));
});
