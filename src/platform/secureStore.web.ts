/** A browser has no credential store: what is secret lasts as long as the tab, and no other tab sees it. */
const kept = openTabStorage();

/** Where the browser's settings forbid storage, the secrets last until the page is reloaded. */
function openTabStorage(): Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> {
  try {
    return sessionStorage;
  } catch {
    const values = new Map<string, string>();
    return {
      getItem: (key) => values.get(key) ?? null,
      setItem: (key, value) => void values.set(key, value),
      removeItem: (key) => void values.delete(key),
    };
  }
}

export const secureStore = {
  get: async (key: string): Promise<string | null> => kept.getItem(key),
  set: async (key: string, value: string): Promise<void> => kept.setItem(key, value),
  remove: async (key: string): Promise<void> => kept.removeItem(key),
  isSurelyEmpty: (key: string): boolean => kept.getItem(key) === null,
};
