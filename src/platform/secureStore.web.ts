/** A browser has no credential store: what is secret lasts as long as the tab, and no other tab sees it. */
export const secureStore = {
  get: async (key: string): Promise<string | null> => sessionStorage.getItem(key),
  set: async (key: string, value: string): Promise<void> => sessionStorage.setItem(key, value),
  remove: async (key: string): Promise<void> => sessionStorage.removeItem(key),
  isSurelyEmpty(key: string): boolean {
    try {
      return sessionStorage.getItem(key) === null;
    } catch {
      return false; // storage is blocked: `get` says so
    }
  },
};
