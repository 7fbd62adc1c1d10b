/*
 * Checks how long texts are split, read, replaced and removed, by looking past `storage` at the
 * entries that AsyncStorage really holds. Single calls are mocked to bring about a race and a full
 * device.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { storage } from './storage';

/**
 * Each emoji is two UTF-16 units and four bytes in UTF-8: 1,400,001 units, 2,800,001 bytes.
 */
const long = '😀'.repeat(700_000) + 'x';

test('a text longer than the device can read back comes back whole, emoji included', async () => {
  // The leading "x" shifts the emoji by one unit, so that a cut at 500,000 would fall inside one;
  // the first part must end at 499,999.
  await storage.set('queue', `x${long}`);
  const entries = await AsyncStorage.multiGet(await AsyncStorage.getAllKeys());
  expect(Math.max(...entries.map(([, text]) => Buffer.byteLength(text!)))).toBeLessThan(2_000_000);
  // The device keeps UTF-8, in which half an emoji is none.
  expect(entries.every(([, text]) => Buffer.from(text!).toString() === text)).toBe(true);
  expect((await storage.get('queue')) === `x${long}`).toBe(true);
});

test('what was split leaves nothing behind when it is replaced or removed', async () => {
  await storage.set('queue', long);
  await storage.set('queue', 'short');
  expect(await storage.get('queue')).toBe('short');
  expect(await AsyncStorage.getAllKeys()).toEqual(['queue']);
  await storage.set('queue', long);
  await storage.remove('queue');
  expect(await storage.get('queue')).toBeNull();
  expect(await AsyncStorage.getAllKeys()).toEqual([]);
});

test('a text replaced while it is read comes back as the new one', async () => {
  await storage.set('queue', long);
  // Reads the entry with `multiGet`, then replaces the text before handing out the old entry,
  // whose parts are gone by then.
  jest.mocked(AsyncStorage.getItem).mockImplementationOnce(async (key) => {
    const [[, former]] = await AsyncStorage.multiGet([key]);
    await storage.set(key, `new${long}`);
    return former;
  });
  expect((await storage.get('queue')) === `new${long}`).toBe(true);
});

test('a text that finds no room leaves the former one as it was, and nothing behind', async () => {
  await storage.set('queue', 'former');
  // Stores the first part only and then fails, so there is something to clean up.
  jest.mocked(AsyncStorage.multiSet).mockImplementationOnce(async ([[name, text]]) => {
    await AsyncStorage.setItem(name, text);
    throw new Error('The device is full');
  });
  await expect(storage.set('queue', long)).rejects.toThrow('full');
  expect(await storage.get('queue')).toBe('former');
  expect(await AsyncStorage.getAllKeys()).toEqual(['queue']);
});
