/*
 * Books spaces through the wizard and checks both what the page tells and how many reservations
 * the store has. Tests that count bookings add a space of their own to the shared store, so that
 * they start from none. `choose` brings a page up to the point of confirming; from there the tests
 * let neighbours compete or make the server lose its answers. The last two check that the page
 * scrolls to what is needed next.
 */
import assert from 'node:assert/strict';
import test, { after, before } from 'node:test';
import type { ElementHandle, Locator } from 'playwright-core';
import { reservationTable } from '../../server/domains/reservations';
import { spaceTable } from '../../server/domains/spaces';
import { startApp } from './app';
import { answer, button } from './page';

let app: Awaited<ReturnType<typeof startApp>>;
before(async () => void (app = await startApp()));
after(() => app.close());

/**
 * Open from 10:00 to 12:00 on each day of the week, which gives the tests the slots at 10 and at
 * 11. The name has to be one of its own, as `choose` finds the space by it.
 */
const newSpace = (name: string) => {
  const hours = { isOpen: true, openTime: '10:00', closeTime: '12:00' };
  const days = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];
  return app.server.store.table(spaceTable).add({
    name,
    propertyId: app.server.building._id,
    isActive: true,
    schedule: Object.fromEntries(days.map((day) => [day, hours])),
  });
};
/**
 * Counts reservations of any status and of any resident.
 */
const bookingsOf = ({ _id }: { _id: string }) =>
  app.server.store.table(reservationTable).where(({ spaceId }) => spaceId === _id);

/** Waits until an element has scrolled to between these heights of the screen. */
async function comesBetween(top: number, element: Locator, bottom: number) {
  // Runs in the page, where the variables of this file don't exist: the element and both limits
  // have to come in as its argument.
  const isThere = ({ drawn, top, bottom }: { drawn: Element; top: number; bottom: number }) => {
    const place = drawn.getBoundingClientRect();
    return place.top > top && place.bottom < bottom;
  };
  const drawn = (await element.elementHandle()) as ElementHandle<Element>;
  // Asks again until it holds, since scrolling may take a while; an element that never gets there
  // fails by the timeout.
  await element.page().waitForFunction(isThere, { drawn, top, bottom });
}

/** Opens the wizard and chooses the space and, where one is named, the slot of that hour, tomorrow. */
async function choose(as: 'resident' | 'neighbor', space: string, hour?: string) {
  const page = await app.open({ as, path: '/reservas/nueva' });
  await page.getByRole('radio', { name: space }).click();
  await page.getByLabel(/^Fecha de la reserva/).fill(app.server.clock.day(1));
  // The pattern asks for "Libre" at the end, so the click waits for a slot that is free. Without
  // an hour, the caller picks the slot.
  if (hour) await button(page, new RegExp(`^${hour}.*Libre$`)).click();
  return page;
}

test('two neighbours want the last slot: one gets it, the other is told and sees what is left', async () => {
  const space = newSpace('Taller');
  // Both have chosen the slot at 10 before either confirms, so the second page still believes that
  // it is free.
  const [one, other] = await Promise.all([choose('resident', 'Taller', '10'), choose('neighbor', 'Taller', '10')]);
  await button(one, 'Confirmar reserva').dblclick();
  await one.getByText('¡Reserva confirmada!').waitFor();

  await button(other, 'Confirmar reserva').click();
  await other.getByText('Alguien reservó ese horario antes. Elige otro.').waitFor();
  await button(other, 'Entendido').click();
  await button(other, /^10.*Ocupado$/).waitFor();
  // The refused slot is no longer chosen: the button that confirmed now asks for a time and can't
  // be pressed.
  assert.ok(await button(other, 'Elige un horario').isDisabled());
  await button(other, /^11.*Libre$/).click();
  await button(other, 'Confirmar reserva').click();
  await other.getByText('¡Reserva confirmada!').waitFor();
  // One for each neighbour: the double press above made no second booking, and the refused attempt
  // left none.
  assert.equal(bookingsOf(space).length, 2);
});

test('a booking whose answer got lost is found, not made twice', async () => {
  const space = newSpace('Estudio');
  const page = await choose('resident', 'Estudio', '11');
  // Only one request is affected: the booking is stored, its answer is lost, and the check that
  // follows gets through and finds it.
  app.server.faults.set({ mode: 'lost', path: '/reservations', times: 1 });
  await button(page, 'Confirmar reserva').click();
  await page.getByText('¡Reserva confirmada!').waitFor();
  assert.equal(bookingsOf(space).length, 1);
});

test('a booking nobody heard of is told before the next one is made, though the app was started anew', async () => {
  // Three steps: an attempt whose outcome the page can't learn, a reload, and a wish for another
  // day and hour, before which the page must report the first.
  const space = newSpace('Azotea');
  const page = await choose('resident', 'Azotea', '11');
  app.server.faults.set({ mode: 'lost', path: '/reservations' }); // the check afterwards is lost, too
  await button(page, 'Confirmar reserva').click();
  await button(page, 'Entendido').click();
  app.server.faults.set({ mode: 'none' });

  await page.reload();
  await page.getByRole('radio', { name: 'Azotea' }).click();
  await page.getByLabel(/^Fecha de la reserva/).fill(app.server.clock.day(2));
  await button(page, /^10.*Libre$/).click();
  await button(page, 'Confirmar reserva').click();
  // The first attempt was for `day(1)`, which is this Thursday; the one being made now is for
  // `day(2)`.
  await page.getByText('Tu primer intento sí llegó: Azotea, jue 14 ene').waitFor();
  // Declining sends nothing, so the count stays at one, and the choice stays in place to be
  // confirmed again below.
  await answer(page, 'No enviar');
  assert.equal(bookingsOf(space).length, 1);

  await button(page, 'Confirmar reserva').click();
  await answer(page, 'Enviar también');
  await page.getByText('¡Reserva confirmada!').waitFor();
  assert.equal(bookingsOf(space).length, 2);
});

test('on a long day the slots after the first one chosen stay in sight', async () => {
  const page = await choose('resident', 'Cancha de tenis');
  const first = button(page, /^11:00.*Libre$/);
  await first.click({ trial: true }); // the page has finished opening
  await first.click();
  // Choosing 11:00 may change the page's layout; the next slot, 11:30, must still lie wholly
  // between these heights.
  await comesBetween(60, button(page, /^11:30.*Libre$/), 740);
});

test('who taps a time before a package is chosen is led to what comes first', async () => {
  const page = await app.open({ as: 'owner', path: '/reservas/nueva', letters: 1.6 });
  await page.getByRole('radio', { name: /^Salón de fiestas/ }).click();
  await page.getByLabel(/^Fecha de la reserva/).fill(app.server.clock.day(20));
  // Only describes the field; it is looked up when `comesBetween` needs it, after the notice is
  // closed.
  const people = page.getByLabel(/^¿Cuántas personas van/);
  await button(page, /^03:00 p.*Libre$/).click();
  await button(page, 'Entendido').click();
  await comesBetween(60, people, 740);
});
