/** @jest-environment node */
import type { GymRoutine } from '@/api/gym';
import { startServer, type LocalServer } from '../../app';
import { drawing, type DemoPerson } from '../../demo';
import { MINUTE } from '../../domain';
import { planFor } from './compose';

/**
 * Started anew for each test, since the tests add machines and routines and move the clock.
 */
let server: LocalServer;
beforeEach(async () => void (server = await startServer()));
afterEach(() => server.close());

const routinesOf = async (person: DemoPerson): Promise<GymRoutine[]> =>
  (await server.as(person).get('/gym/routines')).routines;
/**
 * The picture is the same for each name, so only the name can decide what is recognised.
 */
const photo = (name: string) => new File([new Uint8Array(drawing([9, 9, 9], [], 3))], name, { type: 'image/png' });

test('machines come with their photos and names, and the names of photos tell some of them', async () => {
  // The second round sends a single name that begins with a bracket and must arrive as it is, not
  // parsed as a list.
  for (const names of [['Remo', 'Caminadora'], ['[Pesa] rusa']]) {
    const form = new FormData();
    for (const name of names) {
      form.append('names', name);
      form.append('photos', photo('IMG_1.png'));
    }
    await server.as('admin').post('/gym/equipment', form);
  }
  const { equipment } = await server.as('admin').get('/gym/equipment');
  // The new machines follow those of the demo, in the order in which they were sent.
  expect(equipment.slice(-3)).toMatchObject([{ name: 'Remo' }, { name: 'Caminadora' }, { name: '[Pesa] rusa' }]);
  await expect(server.as('owner').delete(`/gym/equipment/${equipment[0]._id}`)).rejects.toMatchObject({ status: 403 });

  const detect = async (name: string) => {
    const one = new FormData();
    one.append('photo', photo(name));
    return (await server.as('admin').post('/gym/equipment/detect', one)).name;
  };
  // Accent, capital and the extra word don't get in the way; a name without any known word gives
  // an empty answer.
  expect(await detect('Elíptica nueva.png')).toBe('Elíptica');
  expect(await detect('IMG_2031.png')).toBe('');
});

test('routines are made in the background, and residents see them once they are published', async () => {
  // With the system's time held still, only server.clock.move brings routines closer to being
  // ready.
  const time = jest.spyOn(Date, 'now').mockReturnValue(Date.now()); // they become ready by the clock
  const before = await routinesOf('admin');
  const published = await routinesOf('resident');
  expect(published.map(({ status }) => status)).toEqual(published.map(() => 'PUBLISHED'));
  expect(published.length).toBeLessThan(before.length);

  const admin = server.as('admin');
  expect(await admin.post('/gym/routines/generate', {})).toEqual({ total: 15 });
  // Nothing is added yet: the first routine is ready after two seconds.
  expect(await routinesOf('admin')).toHaveLength(before.length);
  // Ten seconds at two seconds each: five routines are ready, and ten of the fifteen remain.
  server.clock.move(MINUTE / 6);
  expect(await admin.post('/gym/routines/generate', {})).toEqual({ total: 10 }); // still at it
  server.clock.move(MINUTE);
  // Compares times as well as identities, because a generated routine may overwrite a draft that
  // was there before. Identities alone would miss those.
  const known = new Map(before.map(({ _id, updatedAt }) => [_id, updatedAt]));
  const fresh = (await routinesOf('admin')).filter(({ _id, updatedAt }) => known.get(_id) !== updatedAt);
  expect(fresh).toHaveLength(15);
  expect(fresh.every(({ status, steps = [] }) => status === 'DRAFT' && steps.length)).toBe(true);

  const { routine } = await admin.patch(`/gym/routines/${fresh[0]._id}`, { status: 'PUBLISHED' });
  expect(routine.updatedAt >= fresh[0].updatedAt!).toBe(true);
  expect(await routinesOf('resident')).toContainEqual(routine);
  // A resident gets "not found" for a draft, the same answer as for a routine that doesn't exist.
  await expect(server.as('resident').get(`/gym/routines/${fresh[1]._id}`)).rejects.toMatchObject({ status: 404 });
  await expect(server.as('board').post('/gym/routines/generate', {})).rejects.toMatchObject({ status: 403 });
  time.mockRestore();
});

// Each row lists only the fields that matter to it. The first has both an aim and a level, and the
// aim decides the group; in the second, the people win over the level.
test.each([
  ['Piernas para principiantes, 30 min', { group: 'OBJETIVO', level: 'Principiante', aims: ['piernas'], minutes: 30 }],
  ['algo suave para adultos mayores', { group: 'POBLACION', title: 'Algo suave para adultos mayores' }],
  ['Algo intenso', { group: 'NIVEL', level: 'Avanzado' }],
  ['Una de 15 minutos', { group: 'TIEMPO', minutes: 15 }],
  [', con pesas', { title: 'Con pesas' }],
  ['Sorpréndeme', { group: 'OBJETIVO', level: 'Intermedio' }],
])('"%s" becomes a routine that residents can find', (description, plan) => {
  expect(planFor(description)).toMatchObject(plan);
});
