import * as SecureStore from 'expo-secure-store';

/** The credential store takes letters, digits, ".", "-" and "_" in its names only. */
const nameOf = (key: string) => key.replace(/[^\w.-]/g, '_');

/** For secrets: encrypted by the device. */
export const secureStore = {
  get: (key: string): Promise<string | null> => SecureStore.getItemAsync(nameOf(key)),
  set: (key: string, value: string): Promise<void> => SecureStore.setItemAsync(nameOf(key), value),
  remove: (key: string): Promise<void> => SecureStore.deleteItemAsync(nameOf(key)),
  /** True where it is known at once that nothing is stored; phones have to read first. */
  isSurelyEmpty: (_key: string): boolean => false,
};
