/** @jest-environment node */
import type { CalendarItem } from '@/api/calendar';
import { startServer, type LocalServer } from '../../app';
import { DAY, HOUR } from '../../domain';
import { noticeTable } from '../../notices';
import { datesIn } from './detect';

let server: LocalServer;
// A new server for each test keeps entries and clock changes from leaking into the next one. The
// dates below depend on this fixed today, March 11.
beforeEach(async () => void (server = await startServer({ clock: '2026-03-11T12:00:00-05:00' })));
afterEach(() => server.close());

const itemsFor = async (person: Parameters<LocalServer['as']>[0]): Promise<CalendarItem[]> =>
  (await server.as(person).get('/calendar')).items;
const drill = { type: 'EVENTO', title: 'Simulacro', date: '2026-03-20', time: '10:00', description: '' };

test('those who run the building write its calendar, and everybody reads it from today on', async () => {
  const admin = server.as('admin');
  await expect(server.as('director').post('/calendar', drill)).rejects.toMatchObject({ status: 403 });
  await expect(admin.post('/calendar', { ...drill, time: '25:00' })).rejects.toMatchObject({ status: 400 });
  // Sent as 2 and 48, answered as 48 and 2: the earliest reminder comes first.
  const { item } = await admin.post('/calendar', { ...drill, reminderOffsetsHours: [2, 48] });
  expect(item).toMatchObject({ kind: 'EVENTO', editable: true, reminderOffsetsHours: [48, 2] });

  const seen = await itemsFor('resident');
  expect(seen).toContainEqual(expect.objectContaining({ id: item.id, title: 'Simulacro', editable: false }));
  // Compares text: an instant that begins with "2026-03-11" is longer than the bare key and so
  // counts as greater. Works that began earlier pass by their `endDate`.
  expect(seen.every(({ date, endDate }) => (endDate ?? date) >= '2026-03-11')).toBe(true);

  // Works that last some days keep their length when they are moved.
  const works = seen.find(({ title }) => title === 'Pintura de la torre B')!;
  // The sample runs from March 10 to 13, three days from start to end, so a start on the 20th must
  // give an end on the 23rd although the request doesn't name it.
  await admin.patch(`/calendar/${works.id}`, { date: '2026-03-20' });
  expect((await itemsFor('guard')).find(({ id }) => id === works.id)?.endDate).toMatch('2026-03-23');

  await admin.delete(`/calendar/${item.id}`);
  await admin.delete(`/calendar/${item.id}`); // its answer got lost
  expect((await itemsFor('resident')).some(({ id }) => id === item.id)).toBe(false);
});

test('nothing new is written for a past day, where nobody would see it', async () => {
  const admin = server.as('admin');
  const before = await itemsFor('admin');
  const past = { status: 400, data: { code: 'PAST_DATE' } };
  await expect(admin.post('/calendar', { ...drill, date: '2026-03-10' })).rejects.toMatchObject(past);
  // The first entry is valid by itself. It is there to prove that one past day refuses the whole
  // batch, which the comparison with `before` then confirms.
  const entries = [drill, { ...drill, date: '2026-03-10' }];
  await expect(admin.post('/calendar/bulk', { sourceRef: 'Aviso', entries })).rejects.toMatchObject(past);
  expect(await itemsFor('admin')).toEqual(before);

  const works = before.find(({ title }) => title === 'Pintura de la torre B')!; // since yesterday
  const at = `/calendar/${works.id}`;
  // March 10 is past but is already the start of these works, so sending it along with a new title
  // is accepted. Moving the start to another past day is not.
  await admin.patch(at, { title: 'Pintura', date: '2026-03-10' });
  await expect(admin.patch(at, { date: '2026-03-09' })).rejects.toMatchObject(past);
  // Today is the first day allowed.
  await admin.post('/calendar', { ...drill, date: '2026-03-11' });
});

test('each entry sends its reminders once, at its own hours or the building’s; an empty list sends none', async () => {
  // A list stands for the entry's own hours, `null` for the building's, and an empty list for no
  // reminder.
  const entry = (title: string, reminderOffsetsHours: number[] | null) =>
    server.as('admin').post('/calendar', { ...drill, title, reminderOffsetsHours });
  await entry('Propio', [48]);
  await entry('Usual', null);
  await entry('Callado', []);
  const resident = server.store.people.find(({ email }) => email.startsWith('resident'))!;
  // The title is the part of the message before the first dot sign. The filter leaves out
  // reminders of the sample entries, which may fall due as the clock moves.
  const told = () =>
    server.store
      .table(noticeTable)
      .where(({ userId, type }) => userId === resident._id && type === 'CALENDAR_REMINDER')
      .map(({ message }) => message.split(' · ')[0])
      .filter((title) => ['Propio', 'Usual', 'Callado'].includes(title));
  // The drill is on March 20 at 10:00, so 48 hours before is March 18 at 10:00, thirty seconds
  // ago.
  server.clock.set('2026-03-18T10:00:30-05:00');
  expect(told()).toEqual(['Propio']);
  server.clock.move(DAY);
  server.clock.move(HOUR);
  // It is now March 19, 11:00:30. The building's hours have come due for the second entry, and the
  // first still appears once.
  expect(told()).toEqual(['Propio', 'Usual']);
});

test('a notice is searched for the days still to come', () => {
  const find = (text: string) =>
    datesIn(text, '2026-03-11').map(({ type, title, date, time }) => [type, title, date, time]);
  // Both sentences name March 13 and merge into one entry: the title is the first line, the hour
  // comes from the second, and "arreglan" makes it maintenance.
  expect(find('Sin agua el 13/3\nEl viernes 13 arreglan la bomba, a las 2:30 p. m.')).toEqual([
    ['MANTENIMIENTO', 'Sin agua el 13/3', '2026-03-13', '14:30'],
  ]);
  expect(find('Limpieza de tanques\nSerá el viernes 13 de marzo, a las 2:30 p.m. Gracias.')).toEqual([
    ['MANTENIMIENTO', 'Limpieza de tanques', '2026-03-13', '14:30'],
  ]);
  // With several days, each takes its own sentence as title. January 2 is already past this year,
  // so it moves to 2027, while a past day with its year written and the impossible 31/2 are
  // dropped.
  expect(
    find('Fechas\nAsamblea el 5/4 a las 19:00. Fiesta el 2 de enero. Antes, el 1/3/2026 o el 31/2, nada.'),
  ).toEqual([
    ['EVENTO', 'Asamblea el 5/4 a las 19:00.', '2026-04-05', '19:00'],
    ['EVENTO', 'Fiesta el 2 de enero.', '2027-01-02', undefined],
  ]);
  // Today is a Wednesday.
  const days = (text: string) => datesIn(text, '2026-03-11').map(({ date }) => date);
  // The 8 before "a. m." is an hour and not a day, so that Friday is simply the next one, the
  // 13th.
  expect(days('El miércoles 18 no habrá agua, y el viernes 8 a. m. tampoco.')).toEqual(['2026-03-18', '2026-03-13']);
  // A bare weekday is looked for from tomorrow on, so "el miércoles" on a Wednesday means the
  // 18th. "Por la mañana" is a time of day and adds nothing.
  expect(days('Mañana, el SABADO, el domingo 15 de marzo y el miércoles. Por la mañana.')).toEqual([
    '2026-03-12',
    '2026-03-14',
    '2026-03-15',
    '2026-03-18',
  ]);
  // The bare Friday alone would be the 13th. It takes the 27th from the sentence that gives the
  // full date.
  expect(days('Sin agua el viernes\nNo habrá agua el viernes 27 de marzo.')).toEqual(['2026-03-27']);
  // "los lunes" is a habit and not a date, and no Tuesday the 18th falls within the 60 days
  // searched.
  expect(days('Hay clases los lunes; el martes 18 no existe pronto.')).toEqual([]);
});
