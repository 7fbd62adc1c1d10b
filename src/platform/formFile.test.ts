/*
 * Runs the browser's `formFile` in Node, whose own object URLs show which files are still held.
 */
import { Blob, File, resolveObjectURL } from 'node:buffer';
import { URL } from 'node:url';
import { formFile } from './formFile.web';

test('a page that stays open gives back the memory of old photos, but of none that is still to be sent', async () => {
  // Looks the address up in Node's registry, so sending a revoked one would fail.
  const fetch = async (uri: string) => ({ blob: async () => resolveObjectURL(uri) });
  Object.assign(globalThis, { URL, File, fetch }); // a browser's, in which files have addresses
  const take = (at: number) => URL.createObjectURL(new Blob([`${at}`]));
  const waiting = take(0);
  const photos = Array.from({ length: 300 }, (_, at) => take(at));
  for (const uri of photos)
    expect((await formFile({ uri, name: 'a.jpg', type: 'image/jpeg' })).size).toBeGreaterThan(0);
  // Of 300 sent, the newest 200 stay: photos 0 to 99 are revoked.
  expect(photos.slice(0, 100).some((uri) => resolveObjectURL(uri))).toBe(false);
  expect([waiting, ...photos.slice(-100)].every((uri) => resolveObjectURL(uri))).toBe(true);
});
