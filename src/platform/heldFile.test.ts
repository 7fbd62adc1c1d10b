/*
 * Checks in Node, through its registry of object URLs, which files `holdFile` still holds.
 */
import { Blob, resolveObjectURL } from 'node:buffer';
import { URL } from 'node:url';
import { holdFile } from './heldFile';

test('a page gives the memory of its oldest photos back, and keeps all of a long form', () => {
  Object.assign(globalThis, { URL }); // a browser's, in which files have addresses
  const photos = Array.from({ length: 300 }, (_, at) => holdFile(new Blob([`${at}`]) as globalThis.Blob));
  // From the 201st file on, each new one revokes the oldest: 300 files cost the first 100.
  expect(photos.slice(0, 100).some((address) => resolveObjectURL(address))).toBe(false);
  expect(photos.slice(-100).every((address) => resolveObjectURL(address))).toBe(true);
});
