import AsyncStorage from '@react-native-async-storage/async-storage';

/** Android can't read back an entry of more than 2 MB, and a character takes up to 3 bytes. */
const PART_LENGTH = 500_000;
/** An entry that begins with this holds the names of the parts into which a long text was split. */
const SPLIT = '\u0001split:';

const partsOf = (entry: string | null): string[] =>
  entry?.startsWith(SPLIT) ? (JSON.parse(entry.slice(SPLIT.length)) as string[]) : [];

function split(key: string, value: string) {
  // New names each time: whoever reads meanwhile never gets half of the old text and half of the new.
  const stamp = `${Date.now()}${Math.random()}`;
  const parts: [string, string][] = [];
  for (let start = 0; start < value.length;) {
    let end = start + PART_LENGTH;
    const last = value.charCodeAt(end - 1);
    if (last >= 0xd800 && last < 0xdc00) end -= 1; // never in the middle of an emoji
    parts.push([`${key}#${stamp}.${parts.length}`, value.slice(start, end)]);
    start = end;
  }
  return parts;
}

/** The device's key-value store, for texts of any length. */
export const storage = {
  async get(key: string): Promise<string | null> {
    const entry = await AsyncStorage.getItem(key);
    const names = partsOf(entry);
    if (!names.length) return entry;
    const texts = (await AsyncStorage.multiGet(names)).map(([, text]) => text);
    if (!texts.includes(null)) return texts.join('');
    const replaced = (await AsyncStorage.getItem(key)) !== entry;
    return replaced ? storage.get(key) : null;
  },

  async set(key: string, value: string): Promise<void> {
    const former = partsOf(await AsyncStorage.getItem(key));
    const parts = value.length > PART_LENGTH ? split(key, value) : [];
    const names = parts.map(([name]) => name);
    try {
      if (parts.length) await AsyncStorage.multiSet(parts);
      await AsyncStorage.setItem(key, parts.length ? SPLIT + JSON.stringify(names) : value);
    } catch (error) {
      // No room: the former text stays, and nothing of the new one is left behind.
      if (parts.length) await AsyncStorage.multiRemove(names);
      throw error;
    }
    if (former.length) await AsyncStorage.multiRemove(former);
  },

  async remove(key: string): Promise<void> {
    await AsyncStorage.multiRemove([key, ...partsOf(await AsyncStorage.getItem(key))]);
  },
};
