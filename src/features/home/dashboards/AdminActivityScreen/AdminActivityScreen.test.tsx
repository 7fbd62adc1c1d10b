/*
 * Tests the activity journal on two levels. The first three tests open the whole screen through
 * `openScreen` and work it by its Spanish labels, covering the filter, the shortened week and an
 * empty answer. The last two call the helpers of `journal` directly with small handmade entries.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { activityTable } from '../../../../../server/domains/adminActivity/activities';
import { openScreen } from '../../../../../tests/openScreen';
import { adminActivityAPI, type JournalItem } from '@/api/adminActivity';
import { panamaDateKey } from '@/i18n/format';
import { byDay, METRIC_FILTERS, shiftKey, whatOf, whoOf } from './journal';

/**
 * Noon in Panama, which is five hours behind UTC all year, so the fixed time is far from midnight
 * on either side of the day.
 */
const clock = `${panamaDateKey()}T12:00:00-05:00`;

test('a number filters the entries below it, and the filter outlives a move to another day', async () => {
  await openScreen('AdminActivity', { as: 'admin', clock });
  // The label joins the tile's name and its value; a tile with the value 0 would have no press
  // handler.
  await fireEvent.press(await screen.findByLabelText('Usuarios aprobados: 1'));
  screen.getByText('Mostrando: Usuarios aprobados');
  screen.getByText('Karina Añino');
  expect(screen.queryByText('Proveedor agregado')).toBeNull();

  // Moving changes the day but leaves the filter set, so an approval shows up here and the
  // protocol entry only after the filter is cleared.
  await fireEvent.press(screen.getByLabelText('Día anterior'));
  await screen.findByText('Itzel Vergara');
  expect(screen.queryByText('Karina Añino')).toBeNull();
  await fireEvent.press(screen.getByText('Quitar filtro'));
  screen.getByText('Protocolo agregado');
});

test('a long week shows its first ten entries until the rest is asked for', async () => {
  await openScreen('AdminActivity', {
    as: 'board',
    clock,
    // Twelve entries are two more than the preview of ten, enough to make the week long.
    before: ({ store, building, people }) =>
      Array.from({ length: 12 }, (_, at) =>
        store.table(activityTable).add({
          propertyId: building._id,
          actorId: people.admin._id,
          type: 'PROVIDER_ADDED',
          meta: { name: `Proveedor ${at}` },
        }),
      ),
  });
  await fireEvent.press(await screen.findByText('Semana'));
  // Any number is accepted, since the button counts all entries of the week, not just the twelve
  // added here.
  const more = await screen.findByText(/^Ver todo \(\d+\)$/);
  const entries = () => screen.getAllByText(/^Proveedor \d+$/).length;
  expect(entries()).toBe(10);
  await fireEvent.press(more);
  expect(entries()).toBe(12);
  // Moving resets `showsAll`, so the button to shorten the list must be gone.
  await fireEvent.press(screen.getByLabelText('Semana anterior'));
  expect(screen.queryByText('Ver menos')).toBeNull();
});

test('an answer without anything is a day without activity', async () => {
  // Without `total` the screen falls to its empty state, and the date bar counts 0.
  jest.spyOn(adminActivityAPI, 'getJournal').mockResolvedValue({} as never);
  await openScreen('AdminActivity', { as: 'admin' });
  await screen.findByText('Sin actividad registrada este período');
  screen.getByText('0 actividades');
});

/**
 * The type doubles as the id, and `createdAt` may stay empty where a test doesn't group by day.
 */
const item = (type: string, meta?: JournalItem['meta'], createdAt = '') => ({ id: type, type, meta, createdAt });
/**
 * Returns the key itself, so expectations name translation keys instead of texts.
 */
const t = (key: string) => key;

test('an entry says what it is about and whom it concerns', () => {
  const fine = item('EXPEDIENTE_CREATED', { expedienteType: 'MULTA', title: 'Ruido', unit: '5B' });
  expect([whatOf(fine, t), whoOf(fine)]).toEqual(['metric.expMultas: Ruido', '5B']);
  expect([METRIC_FILTERS.expMultas(fine), METRIC_FILTERS.expLlamados(fine)]).toEqual([true, false]);
  // Without `meta` a case counts as a llamado and has no title to add.
  expect(whatOf(item('EXPEDIENTE_CREATED'), t)).toBe('metric.expLlamados');

  // The title is there to be ignored: a reservation is described by its space alone.
  const booking = item('RESERVATION_APPROVED', { reserver: 'Ana', unit: '5B', title: 'no', space: 'Salón' });
  expect([whatOf(booking, t), whoOf(booking)]).toEqual(['Salón', 'Ana · 5B']);
  expect([whatOf(item('PROVIDER_ADDED', { title: '', name: 'Gas' }), t), whoOf(item('X'))]).toEqual(['Gas', '']);
});

test('days roll over months and years, and an evening belongs to its day in Panama', () => {
  expect([shiftKey('2026-03-01', -1), shiftKey('2026-12-28', 7)]).toEqual(['2026-02-28', '2027-01-04']);
  // 04:30 UTC is 23:30 of the day before in Panama, hence the key of 9 March.
  const evening = item('A', undefined, '2026-03-10T04:30:00Z');
  const morning = item('B', undefined, '2026-03-10T13:00:00Z');
  expect(byDay([morning, evening]).map(({ key }) => key)).toEqual(['2026-03-10', '2026-03-09']);
});
