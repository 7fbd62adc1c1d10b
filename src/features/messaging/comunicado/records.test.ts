/*
 * Checks how a letterhead kept under the one shared key passes to the first building that reads
 * it, and which drafts count as having content. The shared record is put straight into `storage`,
 * then read through `letterheads`.
 */
import { storage } from '@/platform/storage';
import { draftHasContent, letterheads } from './records';

test('each building has its own letterhead; one from before belongs to the first that is opened', async () => {
  await storage.set('comunicado_config_v1', JSON.stringify({ building: 'PH Uno', place: 'Colón' }));
  expect(await letterheads.read('one')).toMatchObject({ building: 'PH Uno', place: 'Colón' });
  expect(await letterheads.read('two')).toBeNull();
  await letterheads.write('two', {
    building: 'PH Dos',
    company: '',
    place: '',
    buildingLogo: null,
    companyLogo: null,
  });
  expect(await letterheads.read('one')).toMatchObject({ building: 'PH Uno' });
});

test('a letterhead from before is kept where the device has no room for it twice', async () => {
  await storage.set('comunicado_config_v1', JSON.stringify({ building: 'PH Uno' }));
  // The first write fails, so `replace` removes the shared record and writes again, which
  // succeeds. The second read then finds the record under the building's own key, which shows that
  // nothing was lost on the way.
  jest.spyOn(storage, 'set').mockRejectedValueOnce(new Error('The device is full'));
  expect(await letterheads.read('three')).toMatchObject({ building: 'PH Uno' });
  expect(await letterheads.read('three')).toMatchObject({ building: 'PH Uno' });
});

test.each([
  ['nothing', null, false],
  ['blanks', { rawText: '  ', hasResult: false }, false],
  ['rough notes', { rawText: 'Sin agua' }, true],
  ['a worded notice whose notes were cleared', { rawText: '', hasResult: true }, true],
])('%s as a draft', async (_, draft, isOffered) => {
  expect(draftHasContent(draft)).toBe(isOffered);
});
